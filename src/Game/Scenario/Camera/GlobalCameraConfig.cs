using Korvex.Engine.Assets;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Cameras.Config;

/// <summary>
/// Tuning of the building camera and gestures. Friction is how fast the camera reaches its target; looseness is how many
/// steps of movement carry on as inertia after release.
/// </summary>
public sealed class GlobalCameraConfig : DataAsset
{
    [Authored] private float _structureEditViewZoomValue = 0.85f;
    [Authored] private float _focusDuration = 0.15f;
    [Authored] private Curve _focusOnStructureCurve = Curve.EaseInOut();

    /// <summary>Raised when the asset is edited at run time.</summary>
    public Action? ValueChanged { get; set; }

    /// <summary>Maximum angle from vertical, in degrees, for a parallel swipe.</summary>
    [field: Authored] public float VerticalSwipeAngleThreshold { get; private set; } = 45f;

    /// <summary>Maximum angle between the two fingers' directions in a parallel swipe.</summary>
    [field: Authored] public float ParallelAngleThreshold { get; private set; } = 20f;

    /// <summary>Minimum rotation, in degrees per frame, for a twist. Inertia needs one degree more.</summary>
    [field: Authored] public float TwistDegreeAngleThreshold { get; private set; }

    /// <summary>The twist threshold during a pinch. Fingers nearly always pinch, so this is the effective one.</summary>
    [field: Authored] public float TwistSwapAngleThreshold { get; private set; }

    /// <summary>Minimum scale ratio for a pinch. At 1 or above, zooming out is impossible.</summary>
    [field: Authored] public float PinchScaleThreshold { get; private set; } = 0.5f;

    /// <summary>The pinch threshold during a twist.</summary>
    [field: Authored] public float PinchSwapThreshold { get; private set; } = 0.5f;

    /// <summary>Seconds.</summary>
    [field: Authored] public float LongTouchThreshold { get; private set; } = 1.5f;

    /// <summary>Movement in centimetres after which a touch is neither a tap nor a long touch.</summary>
    [field: Authored] public float TouchTapDistanceThreshold { get; private set; } = 0.2f;

    /// <summary>Seconds.</summary>
    [field: Authored] public float TapThreshold { get; private set; } = 0.5f;

    /// <summary>Distance from the camera to its focus point, before zoom.</summary>
    [field: Authored] public float CameraDistance { get; private set; }

    /// <summary>Height of the focus point above the ground.</summary>
    [field: Authored] public float TargetHeight { get; private set; }

    [field: Authored] public float PanFriction { get; private set; }

    [field: Authored] public float PanLooseness { get; private set; }

    /// <summary>1 keeps the ground under the finger.</summary>
    [field: Authored] public float PanSpeedMax { get; private set; } = 1f;

    /// <inheritdoc cref="PanSpeedMax"/>
    [field: Authored] public float PanSpeedMin { get; private set; } = 1f;

    /// <summary>Blends from minimum to maximum pan speed over the tilt range.</summary>
    [field: Authored] public Curve PanSpeedCurve { get; private set; } = Curve.Rise();

    [field: Authored] public float ZoomFriction { get; private set; }

    [field: Authored] public float ZoomLooseness { get; private set; }

    /// <summary>Zoom per pixel of pinch.</summary>
    [field: Authored] public float ZoomSpeed { get; private set; }

    [field: Authored] public float ZoomMin { get; private set; } = 0.5f;

    [field: Authored] public float ZoomMax { get; private set; } = 1.5f;

    [field: Authored] public float TiltFriction { get; private set; }

    [field: Authored] public float TiltLooseness { get; private set; }

    [field: Authored] public float TiltSpeed { get; private set; }

    /// <summary>Degrees, when the camera is nearest.</summary>
    [field: Authored] public float TiltMin { get; private set; } = 30f;

    /// <summary>Degrees, when the camera is farthest.</summary>
    [field: Authored] public float TiltMax { get; private set; } = 60f;

    [field: Authored] public float RotateFriction { get; private set; }

    [field: Authored] public float RotateLooseness { get; private set; }

    /// <summary>Rotation per degree of twist; each finger reports the twist separately.</summary>
    [field: Authored] public float RotateSpeed { get; private set; }

    [field: Authored] public float RotationMin { get; private set; } = -180f;

    [field: Authored] public float RotationMax { get; private set; } = 180f;

    /// <summary>Duration of a view transition, in seconds.</summary>
    [field: Authored] public float ModeSwitchDuration { get; private set; }

    [field: Authored] public Curve ModeSwitchPositionCurve { get; private set; } = Curve.EaseInOut();

    [field: Authored] public Curve ModeSwitchRotationCurve { get; private set; } = Curve.EaseInOut();

    /// <summary>Zoom level when focusing on a selected structure.</summary>
    public float StructureEditViewZoomValue => _structureEditViewZoomValue;

    public float FocusDuration => _focusDuration;

    public Curve FocusOnStructureCurve => _focusOnStructureCurve;

    /// <summary>Whether a touch that has moved by these pixels is still a tap or a long touch: the hand may tremble.</summary>
    public bool IsTremor(Vector2 pixels) => ScreenSizeUtils.PixelToCm(pixels).Length() <= TouchTapDistanceThreshold;

    protected override void OnChanged() => ValueChanged?.Invoke();
}
