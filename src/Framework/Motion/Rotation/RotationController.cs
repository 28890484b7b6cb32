/*
 * Turns an object by a small angle on each update instead of setting an absolute rotation, so it
 * builds on the rotation the object already has. StartMotion fixes the axis and enters
 * Accelerating; UpdateMotion then adds the time, adapts to a changed speed, ends a finished ramp
 * and turns the object before the events run. CurrentDuration is the time within the ramp while
 * accelerating or decelerating, but the time within the lap while looping, so entering a phase
 * resets or rescales it. TotalDuration is the length of one lap.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Spins its object about an axis, with a shaped lap and optional ramps for starting and stopping.</summary>
public sealed class RotationController : MotionController
{
    private const float FullTurn = 360;

#pragma warning disable CS0169, IDE0051 // read only by authoring tools
    [Authored] private RotationControllerTemplate? _template;
#pragma warning restore CS0169, IDE0051
    [Authored] private MotionControllerSpace _space = MotionControllerSpace.Local;
    [Authored] private RotationControllerAxis _rotationAxis = RotationControllerAxis.Y;
    [Authored] private Vector3 _customAxis;

    /// <summary>Degrees per second; the sign is the direction.</summary>
    [Authored] private float _speedInAngles;

    /// <summary>Maps the elapsed fraction of a lap to the turned fraction.</summary>
    [Authored] private Curve _rotationCurve = Curve.Rise();
    [Authored] private float _accelerationDuration;
    [Authored] private Curve _accelerationCurve = Curve.Rise();
    [Authored] private float _decelerationDuration;
    [Authored] private Curve _decelerationCurve = Curve.Fall();
    [Authored] private List<RotationControllerEvent> _events = [];

    /// <summary>
    /// Read from the authored axis by StartMotion, so a later change waits for the next start.
    /// While it is zero, Turn does nothing.
    /// </summary>
    private Vector3 _axis;
    private RotationControllerState _currentState;

    /// <summary>The phase of the rotation, including its start and stop ramps.</summary>
    public enum RotationControllerState
    {
        Static = 0,
        Accelerating = 1,
        Looping = 2,
        Decelerating = 3,
    }

    /// <summary>The axis of rotation.</summary>
    public enum RotationControllerAxis
    {
        X = 0,
        Y = 1,
        Z = 2,
        Custom = 3,
    }

    public MotionControllerSpace Space { get => _space; set => _space = value; }

    /// <summary>
    /// A speed of 0 suspends the motion but keeps its state, and stops UpdateMotion before
    /// LapDuration would divide by 0.
    /// </summary>
    public override bool IsPlaying => _currentState != RotationControllerState.Static && _speedInAngles != 0;

    /// <summary>
    /// At 90 or -90 degrees per second a lap takes 4 seconds.
    /// </summary>
    private float LapDuration => FullTurn / Math.Abs(_speedInAngles);

    public override void StartMotion()
    {
        _currentState = RotationControllerState.Accelerating;
        CurrentDuration = 0;
        _axis = GetAxis();
    }

    /// <summary>
    /// Begins a new ramp and lap; the rotation reached so far carries over.
    /// </summary>
    public override void ContinueMotion() => StartMotion();

    public override void StopMotion()
    {
        // The ramp starts at full speed, so it would set a resting object spinning.
        var slowsDown = _decelerationDuration > 0 && _currentState != RotationControllerState.Static;
        CurrentDuration = 0;
        _currentState = slowsDown ? RotationControllerState.Decelerating : RotationControllerState.Static;
    }

    public Vector3 GetAxis() => _rotationAxis switch
    {
        RotationControllerAxis.X => Vectors.Right,
        RotationControllerAxis.Y => Vectors.Up,
        RotationControllerAxis.Z => Vectors.Forward,
        RotationControllerAxis.Custom => Vectors.Normalize(_customAxis),
        _ => Vector3.Zero,
    };

    public override void UpdateMotion(float deltaTime)
    {
        if (!IsPlaying) return;
        CurrentDuration += deltaTime;
        AdaptToSpeed();
        // Has to run before the angle is calculated: with an acceleration time of 0 it switches to
        // Looping at once, so GetRampAngle does not divide by 0.
        EndRampIfDue();
        if (_currentState == RotationControllerState.Static) return;

        Turn(_currentState switch
        {
            RotationControllerState.Accelerating => GetRampAngle(_accelerationCurve, _accelerationDuration, deltaTime),
            RotationControllerState.Decelerating => GetRampAngle(_decelerationCurve, _decelerationDuration, deltaTime),
            _ => AdvanceLap(deltaTime),
        });
        for (var i = 0; i < _events.Count; i++) _events[i].Invoke(Transform);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        if (_speedInAngles != 0) TotalDuration = LapDuration;
    }

    /// <summary>A change of speed keeps the position within the lap and cuts a ramp short.</summary>
    private void AdaptToSpeed()
    {
        if (TotalDuration == LapDuration) return;
        if (TotalDuration > 0)
        {
            // One second into a 4-second lap becomes 0.5 seconds of a 2-second lap, still a
            // quarter. A mere change of sign leaves the lap length equal and returns above.
            CurrentDuration *= LapDuration / TotalDuration;
            _currentState = RotationControllerState.Looping;
        }

        TotalDuration = LapDuration;
    }

    private void EndRampIfDue()
    {
        if (_currentState == RotationControllerState.Accelerating && CurrentDuration >= _accelerationDuration)
        {
            _currentState = RotationControllerState.Looping;
            CurrentDuration = 0;
        }
        else if (_currentState == RotationControllerState.Decelerating && CurrentDuration >= _decelerationDuration)
        {
            _currentState = RotationControllerState.Static;
        }
    }

    /// <summary>
    /// At 90 degrees per second, a curve value of 0.5 and a step of 0.1 seconds give 4.5 degrees.
    /// </summary>
    private float GetRampAngle(Curve curve, float duration, float deltaTime) =>
        _speedInAngles * curve.Evaluate(CurrentDuration / duration) * deltaTime;

    /// <summary>Returns this step's angle, modulo full turns.</summary>
    private float AdvanceLap(float deltaTime)
    {
        CurrentDuration %= TotalDuration;
        // Finds where the step began. In a 4-second lap, a 0.1-second step ending at 0 gives -0.1,
        // corrected to 3.9; a linear curve then yields 0 - 0.975, or -351 degrees, the same
        // orientation as 9. The remainder also covers steps longer than a lap.
        var previous = (CurrentDuration - deltaTime) % TotalDuration;
        if (previous < 0) previous += TotalDuration;
        var turned = _rotationCurve.Evaluate(CurrentDuration / TotalDuration) - _rotationCurve.Evaluate(previous / TotalDuration);
        return Math.Sign(_speedInAngles) * FullTurn * turned;
    }

    private void Turn(float degrees)
    {
        if (_axis == Vector3.Zero) return;
        var turn = Rotations.Around(_axis, degrees);
        // The order of the factors matters: with the turn on the right the axis is the object's
        // own, on the left it is fixed in the world. Normalizing keeps rounding errors from
        // building up over many updates.
        if (_space == MotionControllerSpace.Local) Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * turn);
        else Transform.Rotation = Quaternion.Normalize(turn * Transform.Rotation);
    }
}
