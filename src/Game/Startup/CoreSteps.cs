/*
 * Holds the ids by which loading steps name themselves and their prerequisites. A step passes its
 * own id and a list of others to the BaseLoadingStep constructor, and that list, not the order of
 * declaration here, states what it depends on. The ids do no work themselves; they also turn up in
 * the log lines of BaseLoadingStep and in the title of the error popup.
 */
using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup;

/// <summary>The steps of the building area and of the scenario editor.</summary>
public static class CoreSteps
{
    /// <summary>
    /// The initializer runs once, so each read returns the same instance; an expression body would
    /// create a new StepId on each read. Because nameof supplies the text, renaming the property
    /// also changes the name given to the id, here "LoadScene".
    /// </summary>
    public static TaskID LoadScene { get; } = new StepId(nameof(LoadScene));

    public static TaskID WaitForAssetLoading { get; } = new StepId(nameof(WaitForAssetLoading));

    public static TaskID ScenarioUi { get; } = new StepId(nameof(ScenarioUi));

    public static TaskID ConstructionData { get; } = new StepId(nameof(ConstructionData));

    public static TaskID SideEffectsContainer { get; } = new StepId(nameof(SideEffectsContainer));

    public static TaskID AreaBounds { get; } = new StepId(nameof(AreaBounds));

    public static TaskID AreaFlags { get; } = new StepId(nameof(AreaFlags));

    public static TaskID Placement { get; } = new StepId(nameof(Placement));

    public static TaskID Road { get; } = new StepId(nameof(Road));

    public static TaskID SetupChallengePersistence { get; } = new StepId(nameof(SetupChallengePersistence));

    public static TaskID ChallengeRequirement { get; } = new StepId(nameof(ChallengeRequirement));

    public static TaskID Structure { get; } = new StepId(nameof(Structure));

    public static TaskID ScenarioSubmission { get; } = new StepId(nameof(ScenarioSubmission));

    public static TaskID Brush { get; } = new StepId(nameof(Brush));

    public static TaskID NatureBrush { get; } = new StepId(nameof(NatureBrush));

    public static TaskID StructureBrush { get; } = new StepId(nameof(StructureBrush));

    public static TaskID Camera { get; } = new StepId(nameof(Camera));

    public static TaskID BuildAreaCreation { get; } = new StepId(nameof(BuildAreaCreation));

    public static TaskID Input { get; } = new StepId(nameof(Input));

    public static TaskID CreateMapTerrain { get; } = new StepId(nameof(CreateMapTerrain));

    public static TaskID SpawnScenarioAssets { get; } = new StepId(nameof(SpawnScenarioAssets));

    public static TaskID SetupEnvironment { get; } = new StepId(nameof(SetupEnvironment));

    public static TaskID ViewReferences { get; } = new StepId(nameof(ViewReferences));

    public static TaskID BuildTools { get; } = new StepId(nameof(BuildTools));

    public static TaskID Bulldozing { get; } = new StepId(nameof(Bulldozing));

    /// <summary>
    /// Separate from Placement: a step that needs both has to list both as prerequisites.
    /// </summary>
    public static TaskID PlacementSource { get; } = new StepId(nameof(PlacementSource));
}
