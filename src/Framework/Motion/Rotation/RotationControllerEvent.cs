using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Fires once per lap, when an Euler angle of a spinning object passes a value.</summary>
public sealed class RotationControllerEvent
{
    private readonly string _name = "";
    private readonly MotionControllerSpace _space = MotionControllerSpace.Local;
    private readonly Axis _triggerAxis = Axis.Y;
    private readonly float _triggerAngle;
    private readonly Direction _direction;
    private readonly AuthoredEvent _action = new();

    [NotAuthored] private float _lastAngle;
    [NotAuthored] private bool _triggered;

    /// <summary>The Euler angle that the event watches.</summary>
    public enum Axis
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    /// <summary>The direction of rotation for which the event fires.</summary>
    public enum Direction
    {
        Clockwise = 0,
        CounterClockwise = 1,
    }

    public void Invoke(Transform transform)
    {
        var current = GetCurrentAngle(transform);
        var hasWrapped = !HasPassedAngle(current, _lastAngle);
        _lastAngle = current;
        if (_triggered && !hasWrapped) return;
        _triggered = HasPassedAngle(current, _triggerAngle);
        if (_triggered) _action.Invoke();
    }

    /// <summary>Degrees, 0 to 360.</summary>
    public float GetCurrentAngle(Transform transform)
    {
        var angles = _space == MotionControllerSpace.Local ? transform.LocalEuler : transform.Euler;
        return _triggerAxis is Axis.X or Axis.Y or Axis.Z ? angles[(int)_triggerAxis] : 0;
    }

    public bool HasPassedAngle(float currentAngle, float checkAngle) =>
        _direction == Direction.CounterClockwise ? currentAngle <= checkAngle : currentAngle >= checkAngle;

    public override string ToString() => _name;
}
