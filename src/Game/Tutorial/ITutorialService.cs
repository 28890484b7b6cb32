namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Receives player actions from the screens for the tutorial.</summary>
public interface ITutorialService : IService
{
    void FireTutorialEvent(TutorialEvent tutorialEvent);

    /// <summary>Completes when the tutorial's overlay has loaded, or is not needed.</summary>
    Task EnsureTutorialOverlayAsync();

    void AddFlag(TutorialBoolFlags toAdd);

    void RemoveFlag(TutorialBoolFlags toRemove);
}
