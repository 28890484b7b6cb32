using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core;

/// <summary>The references that the building area needs in addition to its scene.</summary>
public sealed class CoreObjectDependencies : ContextDependencies, IContextCameraStackComponentProvider
{
    [Authored] private CameraStackInfo[] _cameraStackComponents = [];
    [Authored] private CoreSettings _coreSettings = new();

    public static GameArea GameArea => GameArea.Core;

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;

    public CoreSettings CoreSettings => _coreSettings;
}

/// <summary>Debug settings that can be authored on the building area's dependencies. The game does not read them.</summary>
public sealed class CoreSettings
{
    [Authored] private bool _boundsCheck = true;
    [Authored] private string _debugChallengeId = "";

    public bool BoundsCheck => _boundsCheck;

    public string DebugChallengeId => _debugChallengeId;
}
