using Korvex.Vantor.Global.CameraStack;

namespace Korvex.Vantor.Global.Hack;

/// <summary>Lists the cameras of a scenario's scene.</summary>
public sealed class HackScenarioReferenceHolder : Component, IContextCameraStackComponentProvider
{
    [Authored] private CameraStackInfo[] _cameraStackComponents = [];

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;
}
