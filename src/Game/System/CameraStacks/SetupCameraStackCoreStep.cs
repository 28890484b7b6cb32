using Korvex.Engine;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.Global.Hack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Stacks the cameras of a scenario and those of the whole run.</summary>
public sealed class SetupCameraStackCoreStep(LoadingStepInitParams initParams) : SetupCameraStackStep([CoreSteps.LoadScene], initParams)
{
    protected override IEnumerable<CameraStackInfo> GetCameraStackComponents() =>
    [
        .. Find.First<ApplicationObjectDependencies>()!.CameraStackComponents,
        .. Find.First<HackScenarioReferenceHolder>()?.CameraStackComponents ?? [],
    ];
}
