using Korvex.Quendel.Audio.AudioManager.Testing;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.Startup;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Scene objects that live for the whole run: cameras, the UI root, the start-up screen and the restart warning. They are
/// children of this object so that they survive scene changes.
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
    [Authored] private AudioManagerInitializer _audioManagerInitializer = null!;

    public bool DeveloperMode => _developerMode;

    public Camera UiCamera => _uiCamera;

    /// <summary>Renders the scene when an area has no camera of its own.</summary>
    public Camera FallbackCamera => _fallbackCamera;

    public Transform UiRoot => _uiRoot;

    public CameraStackInfo[] CameraStackComponents => _cameraStackComponents;

    public StartupController StartupController => _startupController;

    public AudioManagerInitializer AudioManagerInitializer => _audioManagerInitializer;

    public SoftResetWarning SoftResetWarning => _softResetWarning;

    /// <summary>Destroyed when the application has loaded.</summary>
    public InternetConnectivityListener InternetConnectivityListener => _internetConnectivityListener;
}
