namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Ignores all events and flags, for programs without a tutorial.</summary>
public sealed class NullTutorialService : ITutorialService
{
    public void FireTutorialEvent(TutorialEvent tutorialEvent)
    {
    }

    public Task EnsureTutorialOverlayAsync() => Task.CompletedTask;

    public void AddFlag(TutorialBoolFlags toAdd)
    {
    }

    public void RemoveFlag(TutorialBoolFlags toRemove)
    {
    }
}
