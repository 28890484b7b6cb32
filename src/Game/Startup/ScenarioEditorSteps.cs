/*
 * Holds step ids for the scenario editor, each created once from its property's own name, for use
 * as a step's identity and in prerequisite lists.
 */
using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup;

/// <summary>The steps specific to the scenario editor.</summary>
public static class ScenarioEditorSteps
{
    public static TaskID SetupData { get; } = new StepId(nameof(SetupData));

    public static TaskID PreloadPropConfigsStep { get; } = new StepId(nameof(PreloadPropConfigsStep));

    public static TaskID Screen { get; } = new StepId(nameof(Screen));

    public static TaskID SetupExport { get; } = new StepId(nameof(SetupExport));
}
