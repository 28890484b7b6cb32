using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Stacks the cameras of the main menu, which has none of its own.</summary>
public sealed class SetupCameraStackMetaStep(LoadingStepInitParams initParams) : SetupCameraStackStep([ApplicationSteps.UiGameArea], initParams)
{
    protected override IEnumerable<CameraStackInfo> GetCameraStackComponents() =>
        Find.First<ApplicationObjectDependencies>()?.CameraStackComponents
        ?? throw new InvalidOperationException($"There is no {nameof(ApplicationObjectDependencies)} in the loaded scenes.");
}
