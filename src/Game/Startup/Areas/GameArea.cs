namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The parts of the game between which the player moves. Exactly one is loaded at a time.</summary>
public enum GameArea
{
    /// <summary>The main menu.</summary>
    Meta = 0,

    /// <summary>The building area.</summary>
    Core = 1,

    /// <summary>A developers' test scene with camera and input.</summary>
    DevelopmentUi = 2,

    ScenarioEditor = 3,

    /// <summary>Any scene, for viewing only.</summary>
    EmptyScene = 4,

    /// <summary>Decides after start-up whether a new player enters the tutorial first.</summary>
    TutorialFork = 5,
}
