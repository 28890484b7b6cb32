using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.Startup;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// The scene objects of the whole run: cameras, the root of the interface, the start-up screen and the restart warning. They
/// are its children, because only so do they outlive the scenes of the areas.
/// </summary>
public sealed class ApplicationObjectDependencies : ContextDependencies, IContextCameraStackComponentProvider
{
    [Authored] private bool _developerMode;
    [Authored] private Camera _uiCamera = null!;
    [Authored] private Camera _fallbackCamera = null!;
    [Authored] private Transform _uiRoot = null!;
    [Authored] private CameraStackInfo[] _cameraStackComponents = [];
    [Authored] private StartupController _startupController = null!;
    [Authored] private SoftResetWarning _softResetWarning = null!;
    [Authored] private InternetConnectivityListener _internetConnectivityListener = null!;

    public bool DeveloperMode => _developerMode;

    public Camera UiCamera => _uiCamera;

    /// <summary>Looks at the scene where an area has no camera of its own.</summary>
    public Camera FallbackCamera => _fallbackCamera;

    public Transform UiRoot => _uiRoot;

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;

    public StartupController StartupController => _startupController;

    public SoftResetWarning SoftResetWarning => _softResetWarning;

    /// <summary>Destroyed when the application stands.</summary>
    public InternetConnectivityListener InternetConnectivityListener => _internetConnectivityListener;
}
