using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Where screens tell the tutorial what the player does.</summary>
public interface ITutorialService : IService
{
    void FireTutorialEvent(TutorialEvent tutorialEvent);

    /// <summary>Completes when the tutorial's overlay is there, or is not needed.</summary>
    Task EnsureTutorialOverlayAsync();

    void AddFlag(TutorialBoolFlags toAdd);

    void RemoveFlag(TutorialBoolFlags toRemove);
}
