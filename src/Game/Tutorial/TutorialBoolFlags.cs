namespace Korvex.Vantor.Global.Tutorial;

/// <summary>What the tutorial changes in the rest of the game while it runs.</summary>
[Flags]
public enum TutorialBoolFlags
{
    None = 0,
    PracticeChallenge = 1,
    PracticeChallengeTopPanel = 2,
    BuildView = 4,
    RequirementsMet = 8,
    SubmissionNameFinished = 16,
    SubmissionRewardsAccepted = 32,
    MockInventory = 64,
    GotoVoting = 128,
    InVotingTutorialSession = 256,
    SelectChallenge = 512,
    GotoHome = 1024,
    HasStructureOrTagRequirements = 2048,
    GotoChallengeTutorial = 4096,
    StructureBuildToolActive = 8192,

    // Maintained by the PlayerObserver. Hints depend on these states rather than on a sequence of events, so they fit whatever
    // the player did.
    ScenarioShown = 1 << 14,
    MainMenuShown = 1 << 15,
    HomeTabShown = 1 << 16,
    VotingTabShown = 1 << 17,
    VotingSessionShown = 1 << 18,
    ChallengeDetailsShown = 1 << 19,
    RoadChosen = 1 << 20,
    BrushChosen = 1 << 21,
    BulldozerChosen = 1 << 22,
    StructureShelfOpen = 1 << 23,

    /// <summary>A road is being drawn, or waits to be confirmed.</summary>
    RoadDrafted = 1 << 24,

    /// <summary>The backend failed to deliver a challenge or designs to vote on, or has none.</summary>
    VotingUnavailable = 1 << 25,

    /// <summary>Set by a step: the submitted picture gives way to the tutorial's popups.</summary>
    SubmissionPictureHidden = 1 << 26,
}

/// <summary>Lists the single flags of a set.</summary>
public static class TutorialFlagExtensions
{
    private static readonly TutorialBoolFlags[] _all = Enum.GetValues<TutorialBoolFlags>();

    /// <summary>The single flags that are set, in ascending order.</summary>
    public static IEnumerable<TutorialBoolFlags> Split(this TutorialBoolFlags flags) => _all.Where(flag => (flags & flag) != 0);
}
