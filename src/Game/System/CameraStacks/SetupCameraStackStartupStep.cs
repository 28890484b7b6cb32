/*
 * Hands the cameras from its constructor to the base step unchanged, so no scene object has to be
 * found this early.
 */
using Korvex.Vantor.Global.CameraStack;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Stacks the cameras of the start-up screen.</summary>
public sealed class SetupCameraStackStartupStep(LoadingStepInitParams initParams, CameraStackInfo[] cameraStackComponents)
    : SetupCameraStackStep([ApplicationSteps.UiSystem, ApplicationSteps.Logger], initParams)
{
    protected override IEnumerable<CameraStackInfo> GetCameraStackComponents() => cameraStackComponents;
}
