/*
 * Owns the camera rig, its target values and the step that brings the two together in every frame.
 * OnCreated picks the config, which Init and RegisterReferences need; Init then places the cameras
 * from the challenge, subscribes to notifications and shows the current view. Touches, the middle
 * button and glides write the target fields, and OnUpdate copies them to the transforms or
 * approaches them with damping, depending on whether _recordedMovements has entries. A running
 * view switch suspends that placement. OnDestroyed undoes the subscriptions and releases the
 * screenshot texture.
 */
using Korvex.Engine.Terrain;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.ViewReference;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Cameras;

/// <summary>
/// Controls a scenario's cameras. The building camera sits on a rig: a ground pivot for pan and rotation, a child target
/// for tilt whose z scale is the zoom, and the camera behind that. Input moves target values; the rig follows them
/// immediately during a touch, and with damping afterwards.
/// </summary>
public sealed partial class CameraController : Component, ICameraController, IController
{
    // Minimum height above the ground, in metres.
    private const float MinHeight = 8f;

    private static readonly ILogger _logger = LoggerProvider.Get<CameraController>();

    /// <summary>
    /// Latest movement by type, used as inertia when the finger lifts. Pan holds a speed factor,
    /// the others a change per fixed step. Its count also matters: even an entry of 0 makes
    /// OnUpdate place the rig directly.
    /// </summary>
    private readonly Dictionary<CameraMovementType, float> _recordedMovements = [];

    [Authored] private Transform _buildCameraParent = null!;
    [Authored] private Transform _buildCameraTarget = null!;
    [Authored] private Transform _buildCameraTransform = null!;
    [Authored] private Transform _dioramaCameraTransform = null!;
    [Authored] private Camera _screenshotCamera = null!;

    // Ratings compare the pictures' detail between neighbouring pixels, so HousePlayer has to take its pictures anew after a change.
    [Authored] private int _screenshotWidth = 1280;
    [Authored] private int _screenshotHeight = 960;

    [Authored] private GlobalCameraConfig _globalGameCameraConfig = null!;
    [Authored] private GlobalCameraConfig _globalScenarioEditorCameraConfig = null!;
    [Authored] private bool _isRotationLimitEnabled;

    /// <summary>Null in scenes that are only looked at.</summary>
    [Inject(Optional = true)] private ICameraService? _cameraService;

    /// <summary>
    /// Set once in OnCreated, so Init and OnDestroyed add and remove their handler on the same
    /// instance.
    /// </summary>
    private GlobalCameraConfig _globalCameraConfig = null!;
    /// <summary>
    /// Horizontal direction from the pivot to the camera at the start pose; OnTwist measures the
    /// rotation limits from it.
    /// </summary>
    private Vector3 _startLook;
    private CameraDataReader? _cameraDataReader;
    private AreaBoundsAdapter? _areaBoundsAdapter;
    private Action? _unsubscribeNotifications;
    /// <summary>
    /// This and the next three fields are the goal of the rig, in local coordinates. They can be
    /// ahead of the transforms while damping runs.
    /// </summary>
    private Vector3 _parentPosition;
    private Quaternion _parentRotation = Quaternion.Identity;
    /// <summary>
    /// Z is the zoom: with a CameraDistance of 100, a scale of 0.5 puts the camera 50 from its
    /// target.
    /// </summary>
    private Vector3 _targetScale = Vector3.One;
    private Quaternion _targetRotation = Quaternion.Identity;
    /// <summary>
    /// Ground movement of the last drag per fixed step, before the pan speed is applied.
    /// </summary>
    private Vector3 _lastMovementVector;
    private Camera? _raycastCameraCache;
    private Camera? _fallbackCamera;

    public InputTypes ListensTo => InputTypes.World | InputTypes.MultiFinger;

    public InputListenerType InputListenerType => InputListenerType.CameraController;

    /// <summary>
    /// Null when the challenge has none; the cameras then keep their authored poses. The editor replaces it, because each save creates
    /// a new one.
    /// </summary>
    public ChallengeSetupSettings? ChallengeSetupSettings { get; internal set; }

    /// <summary>
    /// Reads the placed rig, not the targets, so it includes the progress of damping.
    /// </summary>
    public BuildCameraPose BuildPose => new(_buildCameraParent.Position, _buildCameraParent.Forward, _buildCameraTarget.LocalScale.Z);

    private Camera RaycastCamera => _raycastCameraCache ??= _buildCameraTransform.GetComponent<Camera>()!;

    /// <summary>
    /// False until Init has fetched the reader, so finger handlers leave the targets alone before
    /// then.
    /// </summary>
    private bool IsBuilding => _cameraDataReader?.GetCameraViewMode() == CameraViewMode.Build;

    /// <summary>Places the cameras for a challenge and shows the current view.</summary>
    public void Init(ChallengeSetupSettings? challengeSetupSettings, Camera? fallbackCamera)
    {
        (ChallengeSetupSettings, _fallbackCamera) = (challengeSetupSettings, fallbackCamera);
        _cameraDataReader = DataReaders.Cache.Get<CameraDataReader>();
        _areaBoundsAdapter = DataReaders.Cache.Find<AreaBoundsAdapter>();
        var bus = NotificationBuses.Core;
        // The three subscriptions share one delegate, which OnDestroyed invokes to end them.
        bus.Subscribe<CameraViewModeChangedNotification>(OnViewModeChanged, ref _unsubscribeNotifications);
        bus.Subscribe<HighlightedStructureSelectedNotification>(OnHighlightedStructureSelected, ref _unsubscribeNotifications);
        bus.Subscribe<StructureCardClosedNotification>(OnStructureCardClosed, ref _unsubscribeNotifications);
        _globalCameraConfig.ValueChanged += OnConfigChanged;
        // Has to precede ShowView, which places the rig itself just for smooth switches to the
        // building view.
        SetCameraTransformsFromChallenge();
        ShowView(isSmooth: false);
    }

    public void RegisterReferences(ViewReferenceContainer viewReferenceContainer)
    {
        viewReferenceContainer.SetRaycastCamera(RaycastCamera);
        viewReferenceContainer.SetBuildCamera(_buildCameraTransform.GetComponent<Camera>()!);
        viewReferenceContainer.SetDioramaCamera(_dioramaCameraTransform.GetComponent<Camera>()!);
        // Created on the first call and kept on later ones, so views that hold the texture stay
        // valid; OnDestroyed destroys it.
        _screenshotCamera.Target ??= new RenderTexture(_screenshotWidth, _screenshotHeight, depthBits: 0) { IsOpaque = true };
        viewReferenceContainer.SetScreenshotCamera(_screenshotCamera);
        viewReferenceContainer.SetGlobalCameraConfig(_globalCameraConfig);
    }

    /// <summary>Saves the building camera's current pose as the challenge's start pose.</summary>
    public void SaveBuildCamera()
    {
        if (ChallengeSetupSettings is not { ChallengeCameraSetup: var setup }) return;
        // The Y of this vector stores the world's Z; SetCameraTransformsFromChallenge and
        // ReturnToStart unpack it the same way.
        setup.BuildCameraPosition = new Vector2(_buildCameraParent.Position.X, _buildCameraParent.Position.Z);
        setup.BuildCameraOrientation = _buildCameraParent.LocalEuler.Y;
        setup.BuildCameraTilt = _buildCameraTarget.Euler.X;
        setup.BuildCameraZoomFactor = _buildCameraTarget.LocalScale.Z;
    }

    /// <summary>Saves the diorama camera's current pose as the challenge's start pose.</summary>
    public void SaveDioramaCamera()
    {
        if (ChallengeSetupSettings is not { ChallengeCameraSetup: var setup }) return;
        setup.DioramaCameraPosition = _dioramaCameraTransform.Position;
        setup.DioramaCameraRotationEuler = _dioramaCameraTransform.Euler;
    }

    protected override void OnCreated() =>
        _globalCameraConfig = Environment.IsScenarioEditor ? _globalScenarioEditorCameraConfig : _globalGameCameraConfig;

    protected override void OnUpdate()
    {
        // Runs before the switch check, so releasing the button during a transition still ends the
        // drag.
        PanWithMiddleButton();
        // A transition captured its end pose when it began; moving the rig meanwhile would make
        // the camera jump at the end.
        if (_switch is not null) return;
        GiveViewBack();
        // Entries mean that a gesture, a glide or a fresh start pose set the targets. Copying them
        // keeps the land under the finger, where damping would lag behind.
        if (_recordedMovements.Count > 0)
        {
            _buildCameraParent.LocalPosition = _parentPosition;
            _buildCameraParent.LocalRotation = _parentRotation;
            _buildCameraTarget.LocalScale = _targetScale;
            _buildCameraTarget.LocalRotation = _targetRotation;
        }
        else
        {
            ApplyDamping(Time.Delta);
        }

        if (!IsBuilding) return;
        // Needs the rig in its place for this frame, since it measures the ground below the
        // camera's new position.
        KeepAboveTerrain();
        _cameraService?.SetForward(_buildCameraTransform.Forward);
    }

    protected override void OnDestroyed()
    {
        // ShowView turns the fallback camera off in the building view, so it is turned on again
        // before this controller goes.
        if (!IsMissing(_fallbackCamera)) _fallbackCamera.Owner.SetActive(true);
        DestroyNow(_screenshotCamera?.Target);
        _globalCameraConfig.ValueChanged -= OnConfigChanged;
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    private void ApplyDamping(float seconds)
    {
        var config = _globalCameraConfig;
        // Moves by a share of the remaining gap: 0.02 s with a friction of 5 covers a tenth. The
        // intermediate point is clamped too, since a straight line between two points inside a
        // concave area can leave it.
        _buildCameraParent.LocalPosition =
            ClampIntoBounds(Vectors.Lerp(_buildCameraParent.LocalPosition, _parentPosition, seconds * config.PanFriction));
        _buildCameraParent.LocalRotation =
            Rotations.Slerp(_buildCameraParent.LocalRotation, _parentRotation, seconds * config.RotateFriction);
        _buildCameraTarget.LocalScale = Vectors.Lerp(_buildCameraTarget.LocalScale, _targetScale, seconds * config.ZoomFriction);
        _buildCameraTarget.LocalRotation =
            Rotations.Slerp(_buildCameraTarget.LocalRotation, _targetRotation, seconds * config.TiltFriction);
    }

    /// <summary>Keeps the camera above terrain that is higher than its normal altitude.</summary>
    private void KeepAboveTerrain()
    {
        // Restores the normal height before measuring; otherwise an earlier lift would count as
        // altitude and stay after the hill has passed.
        _buildCameraTarget.LocalPosition = new Vector3(0f, _globalCameraConfig.TargetHeight, 0f);
        var eye = _buildCameraTransform.Position;
        // With ground at 40 and the eye at 45, 40 + 8 - 45 lifts the target by 3; a negative
        // result means enough clearance.
        var lack = Ground.HeightAt(eye) + MinHeight - eye.Y;
        if (lack > 0f) _buildCameraTarget.LocalPosition += new Vector3(0f, lack, 0f);
    }

    private void SetCameraTransformsFromChallenge()
    {
        if (ChallengeSetupSettings is { ChallengeCameraSetup: var setup })
        {
            _buildCameraParent.LocalPosition = new Vector3(setup.BuildCameraPosition.X, 0f, setup.BuildCameraPosition.Y);
            _buildCameraParent.LocalRotation = Rotations.Euler(0f, setup.BuildCameraOrientation, 0f);
            _buildCameraTarget.LocalRotation = Rotations.Euler(setup.BuildCameraTilt, 0f, 0f);
            _buildCameraTarget.LocalScale = new Vector3(1f, 1f, setup.BuildCameraZoomFactor);
            _dioramaCameraTransform.SetPositionAndRotation(
                setup.DioramaCameraPosition, Rotations.Euler(setup.DioramaCameraRotationEuler));
        }

        // Sets the camera's offset from the rig first, because LookFromPivot derives the start
        // direction from it.
        OnConfigChanged();
        _startLook = LookFromPivot();
        // Takes the placed pose as the target, or the rig would drift back to the previous one.
        _parentPosition = _buildCameraParent.LocalPosition;
        _parentRotation = _buildCameraParent.LocalRotation;
        _targetScale = _buildCameraTarget.LocalScale;
        // The target tilt comes from the zoom, so the tilt loaded above lasts until OnUpdate next
        // applies the targets. The entry recorded here makes that a direct placement.
        SetCameraTiltValue(TiltFromZoom());
    }

    private void OnConfigChanged()
    {
        _buildCameraTarget.LocalPosition = new Vector3(0f, _globalCameraConfig.TargetHeight, 0f);
        // The offset lies along the target's z axis, which is why scaling that axis zooms.
        _buildCameraTransform.LocalPosition = new Vector3(0f, 0f, -_globalCameraConfig.CameraDistance);
    }

    private Vector3 LookFromPivot() =>
        Vectors.Normalize((_buildCameraTransform.Position - _buildCameraParent.Position) with { Y = 0f });

    /// <summary>
    /// Returns the point unchanged without an adapter, with the camera check off or inside the
    /// area; otherwise it returns the adapter's closest position.
    /// </summary>
    private Vector3 ClampIntoBounds(Vector3 localPosition)
    {
        var position = Transform.Point(localPosition);
        return _areaBoundsAdapter is null || !_areaBoundsAdapter.IsBoundCheckEnabled(AreaBoundsType.Camera) ||
               _areaBoundsAdapter.IsInBounds2D(position, AreaBoundsType.Camera)
            ? position
            : _areaBoundsAdapter.GetClosestPosition(position, AreaBoundsType.Camera);
    }
}
