/*
 * Gathers the cameras that the base step stacks: first those of the application's dependencies
 * object, then those listed by the scenario's holder.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.Global.Hack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Stacks the cameras of a scenario and those of the whole run.</summary>
public class SetupCameraStackCoreStep(LoadingStepInitParams initParams, TaskID? prerequisite = null)
    : SetupCameraStackStep([prerequisite ?? CoreSteps.LoadScene], initParams)
{
    /// <summary>
    /// A scene without a HackScenarioReferenceHolder adds no cameras, while
    /// ApplicationObjectDependencies must exist.
    /// </summary>
    protected override IEnumerable<CameraStackInfo> GetCameraStackComponents() =>
    [
        .. Find.First<ApplicationObjectDependencies>()!.CameraStackComponents,
        .. Find.First<HackScenarioReferenceHolder>()?.CameraStackComponents ?? [],
    ];
}
