using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Cameras.Config;

/// <summary>
/// How the building camera and the player's gestures feel. Friction is how fast the camera reaches its goal, looseness how many
/// of the last steps it runs on after the fingers left.
/// </summary>
public sealed class GlobalCameraConfig : DataAsset
{
    [Authored] private float _structureEditViewZoomValue = 0.85f;
    [Authored] private float _focusDuration = 0.15f;
    [Authored] private Curve _focusOnStructureCurve = Curve.EaseInOut();

    /// <summary>The asset was edited while the game runs.</summary>
    public Action? ValueChanged { get; set; }

    /// <summary>Fingers that move within so many degrees of vertical together swipe in parallel.</summary>
    [field: Authored] public float VerticalSwipeAngleThreshold { get; private set; } = 45f;

    /// <summary>The largest angle between the ways of two fingers that swipe in parallel.</summary>
    [field: Authored] public float ParallelAngleThreshold { get; private set; } = 20f;

    /// <summary>Degrees a frame from which on two fingers twist. One degree more lets the camera turn on afterwards.</summary>
    [field: Authored] public float TwistDegreeAngleThreshold { get; private set; }

    /// <summary>The same while they pinch, which is nearly always: this one decides.</summary>
    [field: Authored] public float TwistSwapAngleThreshold { get; private set; }

    /// <summary>A pinch is any change of spread above this ratio. With 1 or more nobody could zoom out.</summary>
    [field: Authored] public float PinchScaleThreshold { get; private set; } = 0.5f;

    /// <summary>The same while fingers twist.</summary>
    [field: Authored] public float PinchSwapThreshold { get; private set; } = 0.5f;

    /// <summary>Seconds.</summary>
    [field: Authored] public float LongTouchThreshold { get; private set; } = 1.5f;

    /// <summary>Centimetres on the screen after which a touch is neither tap nor long touch.</summary>
    [field: Authored] public float TouchTapDistanceThreshold { get; private set; } = 0.2f;

    /// <summary>Seconds.</summary>
    [field: Authored] public float TapThreshold { get; private set; } = 0.5f;

    /// <summary>From the camera to the point it looks at, before zoom.</summary>
    [field: Authored] public float CameraDistance { get; private set; }

    /// <summary>How high above the ground that point lies.</summary>
    [field: Authored] public float TargetHeight { get; private set; }

    [field: Authored] public float PanFriction { get; private set; }

    [field: Authored] public float PanLooseness { get; private set; }

    /// <summary>1 keeps the ground under the finger.</summary>
    [field: Authored] public float PanSpeedMax { get; private set; } = 1f;

    /// <inheritdoc cref="PanSpeedMax"/>
    [field: Authored] public float PanSpeedMin { get; private set; } = 1f;

    /// <summary>From the lowest speed to the highest over the range of the tilt.</summary>
    [field: Authored] public Curve PanSpeedCurve { get; private set; } = Curve.Rise();

    [field: Authored] public float ZoomFriction { get; private set; }

    [field: Authored] public float ZoomLooseness { get; private set; }

    /// <summary>For each pixel of spread.</summary>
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

    /// <summary>For each degree of a twist, which every finger reports.</summary>
    [field: Authored] public float RotateSpeed { get; private set; }

    [field: Authored] public float RotationMin { get; private set; } = -180f;

    [field: Authored] public float RotationMax { get; private set; } = 180f;

    /// <summary>Seconds from one view to the other.</summary>
    [field: Authored] public float ModeSwitchDuration { get; private set; }

    [field: Authored] public Curve ModeSwitchPositionCurve { get; private set; } = Curve.EaseInOut();

    [field: Authored] public Curve ModeSwitchRotationCurve { get; private set; } = Curve.EaseInOut();

    /// <summary>How near the camera goes to a structure that the player chose.</summary>
    public float StructureEditViewZoomValue => _structureEditViewZoomValue;

    public float FocusDuration => _focusDuration;

    public Curve FocusOnStructureCurve => _focusOnStructureCurve;

    protected override void OnChanged() => ValueChanged?.Invoke();
}
