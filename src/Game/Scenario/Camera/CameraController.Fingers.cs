/*
 * Turns touches and gestures into new target values for the camera rig; OnUpdate later moves the
 * transforms to them. OnFingerDown takes over the rig's present position, rotation and zoom, moves
 * and gestures shift the targets, and OnFingerUp adds inertia. Between these calls
 * _recordedMovements holds the latest movement by type, and while it has entries the rig follows
 * its targets without damping. The middle mouse button runs through the same three finger methods,
 * and glides share the zoom and tilt helpers.
 */
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Cameras;

/// <summary>Touch and gesture handling of the building camera.</summary>
public sealed partial class CameraController
{
    // A pure twist still changes the finger distance slightly; ignore that as zoom.
    private const float MinZoomDelta = 0.00001f;

    /// <summary>
    /// At 30 frames per second FramesPerStep is 0.5, at 120 it is 2. Its floor of 0.001 s keeps a
    /// tiny frame time from inflating the inertia beyond a factor of about 16.7.
    /// </summary>
    private const float StepsPerSecond = 60f;

    /// <summary>
    /// Converts per-frame movement to per-step movement. Looseness is measured in fixed steps, so inertia is independent of
    /// the frame rate.
    /// </summary>
    private static float FramesPerStep => 1f / (StepsPerSecond * MathF.Max(Time.Delta, 0.001f));

    public void ResetListener()
    {
    }

    public InputEventResult HandleInputEvent(InputEvent inputEvent)
    {
        switch (inputEvent.EventType)
        {
            case InputEventType.FingerDown:
                OnFingerDown();
                return InputEventResult.Consumed;
            case InputEventType.FingerUp:
                OnFingerUp();
                return InputEventResult.Consumed;
            case InputEventType.FingerMove:
                return OnFingerMove(inputEvent);
            default:
                return InputEventResult.NotConsumed;
        }
    }

    public void OnTwist(float angle)
    {
        if (_switch is not null) return;
        var config = _globalCameraConfig;
        Turn(config.RotateSpeed * angle);
        if (_isRotationLimitEnabled)
        {
            var turned = Vectors.SignedAngle(_startLook, LookFromPivot(), Vectors.Up);
            // The overshoot to undo: with limits of -30 and 30, a turn of 35 gives -5, and one
            // within the limits gives 0.
            var back = Math.Clamp(turned, config.RotationMin, config.RotationMax) - turned;
            if (back != 0f) Turn(back);
        }

        var step = angle * FramesPerStep;
        // Slower twists leave no new entry, so by themselves they add no inertia and the rig
        // follows them with damping.
        if (MathF.Abs(step) > config.TwistDegreeAngleThreshold + 1f)
            _recordedMovements[CameraMovementType.Rotate] = config.RotateSpeed * step;
    }

    public void OnPinch(float value)
    {
        if (_switch is not null) return;
        var (zoom, tilt) = (_targetScale.Z, TiltOf(_targetRotation));
        // The zoom scales the camera's distance, so with a positive ZoomSpeed a positive value
        // moves the camera closer.
        _targetScale.Z = ClampZoom(zoom - _globalCameraConfig.ZoomSpeed * value);
        if (MathF.Abs(_targetScale.Z - zoom) > MinZoomDelta)
            _recordedMovements[CameraMovementType.Zoom] = (_targetScale.Z - zoom) * FramesPerStep;
        if (Environment.IsScenarioEditor) return;
        SetCameraTiltValue(TiltFromZoom());
        // Has to follow SetCameraTiltValue, which sets this entry to 0.
        _recordedMovements[CameraMovementType.Tilt] = (TiltOf(_targetRotation) - tilt) * FramesPerStep;
    }

    /// <summary>Manual tilt is for developers only; for players the tilt follows the zoom.</summary>
    public void OnParallelSwipe(Vector2 delta)
    {
        if (_switch is not null || !Environment.IsScenarioEditor) return;
        var before = TiltOf(_targetRotation);
        Tilt(-(delta.Y * _globalCameraConfig.TiltSpeed));
        // Measured after clamping, so a swipe against a tilt limit records 0 and leaves no
        // inertia.
        _recordedMovements[CameraMovementType.Tilt] = (TiltOf(_targetRotation) - before) * FramesPerStep;
    }

    private static float TiltOf(Quaternion rotation) => Rotations.ToEuler(rotation).X;

    // A touch stops the camera where it is.
    private void OnFingerDown()
    {
        if (!IsBuilding) return;
        // Must come before the targets are overwritten, because HasPlayerMoved compares those
        // targets with the end of the last glide.
        var hasMoved = HasPlayerMoved();
        _parentPosition = _buildCameraParent.LocalPosition;
        _parentRotation = _buildCameraParent.LocalRotation;
        _targetScale = _buildCameraTarget.LocalScale;
        StopGlide(hasMoved);
    }

    private InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!IsBuilding) return InputEventResult.Consumed;
        if (!TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out _) ||
            !TouchUtils.RayCastScreenToGroundPosition(inputEvent.PrevScreenPosition, RaycastCamera, out var previousGround) ||
            _switch is not null)
        {
            return InputEventResult.NotConsumed;
        }

        // Intersect with a plane at the grabbed height: the terrain hit would jump at the edge of a hill.
        var (eye, direction) = RaycastCamera.ScreenRay(inputEvent.ScreenPosition);
        // Scales the ray to reach the grabbed height: from an eye at 50 with direction.Y of -0.8,
        // a height of 10 is (10 - 50) / -0.8 = 50 along the ray.
        var ground = eye + direction * ((previousGround.Y - eye.Y) / direction.Y);

        var config = _globalCameraConfig;
        // The share of the tilt range, which picks the pan speed from the curve: 40 degrees
        // between 30 and 70 gives 0.25.
        var tilt = (TiltOf(_buildCameraTarget.LocalRotation) - config.TiltMin) / (config.TiltMax - config.TiltMin);
        var speed = Floats.Lerp(config.PanSpeedMin, config.PanSpeedMax, config.PanSpeedCurve.Evaluate(tilt));
        // Previous minus current, so the land follows the finger; the zero Y keeps the focus at
        // its height.
        var way = (previousGround - ground) with { Y = 0f };
        _lastMovementVector = way * FramesPerStep;
        _recordedMovements[CameraMovementType.Pan] = speed;
        _parentPosition = ClampIntoBounds(_parentPosition + way * speed);
        return InputEventResult.Consumed;
    }

    private void OnFingerUp()
    {
        if (!IsBuilding) return;
        var config = _globalCameraConfig;
        // Continues the pan past the release: 0.5 m per step at speed 1 with a looseness of 10
        // moves the target 5 m on. Damping then carries the rig there.
        if (_recordedMovements.TryGetValue(CameraMovementType.Pan, out var pan))
            _parentPosition = ClampIntoBounds(_parentPosition + _lastMovementVector * (pan * config.PanLooseness));
        // Zoom inertia takes precedence: a gesture that recorded both zoom and rotation glides on
        // in zoom alone.
        if (_recordedMovements.TryGetValue(CameraMovementType.Zoom, out var zoom))
            _targetScale.Z = ClampZoom(_targetScale.Z + zoom * config.ZoomLooseness);
        else if (_recordedMovements.TryGetValue(CameraMovementType.Rotate, out var turn))
            Turn(turn * config.RotateLooseness);
        if (_recordedMovements.TryGetValue(CameraMovementType.Tilt, out var tilt)) Tilt(tilt * config.TiltLooseness);
        _lastMovementVector = Vector3.Zero;
        // Emptying the records is what switches OnUpdate from direct placement to damping.
        _recordedMovements.Clear();
    }

    private void Turn(float degrees) =>
        _parentRotation = Quaternion.Normalize(_parentRotation * Rotations.Around(Vectors.Up, degrees));

    private void Tilt(float degrees) => _targetRotation = ClampTilt(_targetRotation * Rotations.Euler(degrees, 0f, 0f));

    /// <summary>Applies the tilt immediately and resets its inertia.</summary>
    private void SetCameraTiltValue(float degrees)
    {
        _targetRotation = ClampTilt(Rotations.Euler(degrees, 0f, 0f));
        _recordedMovements[CameraMovementType.Tilt] = 0f;
    }

    /// <summary>
    /// Rebuilds the rotation from its X angle alone, so yaw and roll cannot build up in the tilt
    /// target.
    /// </summary>
    private Quaternion ClampTilt(Quaternion rotation) =>
        Rotations.Euler(Math.Clamp(TiltOf(rotation), _globalCameraConfig.TiltMin, _globalCameraConfig.TiltMax), 0f, 0f);

    private float ClampZoom(float zoom) => Math.Clamp(zoom, _globalCameraConfig.ZoomMin, _globalCameraConfig.ZoomMax);

    private float TiltFromZoom()
    {
        var config = _globalCameraConfig;
        // Maps the zoom range linearly onto the tilt range: a zoom of 0.6 between 0.2 and 1 is
        // half way, so tilts from 30 to 70 give 50.
        return config.TiltMin + (_targetScale.Z - config.ZoomMin) / (config.ZoomMax - config.ZoomMin) * (config.TiltMax - config.TiltMin);
    }
}
