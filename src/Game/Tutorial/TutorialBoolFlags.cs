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
}
