using Korvex.Engine;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core;

/// <summary>The references that the building area needs beside its scene.</summary>
public sealed class CoreObjectDependencies : ContextDependencies, IContextCameraStackComponentProvider
{
    [Authored] private CameraStackInfo[] _cameraStackComponents = [];

    public static GameArea GameArea => GameArea.Core;

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;
}
