using Korvex.Vantor.Global.CameraStack;

namespace Korvex.Vantor.Global.Hack;

/// <summary>Tells <c>SetupCameraStackCoreStep</c> which cameras of a scenario's scene it stacks.</summary>
public sealed class HackScenarioReferenceHolder : Component, IContextCameraStackComponentProvider
{
    [Authored] private CameraStackInfo[] _cameraStackComponents = [];

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;
}
