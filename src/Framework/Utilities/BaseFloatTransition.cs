using System.Collections;
using Korvex.Engine;

namespace Korvex.Quendel.Core;

/// <summary>Moves one number to a target over time, along an authored curve.</summary>
public abstract class BaseFloatTransition : Component
{
    [Authored]
    private TimingType _timingType = TimingType.Duration;

    /// <summary>Seconds, or units per second.</summary>
    [Authored]
    private float _timingValue = 0;

    [Authored]
    private Curve _animationCurve = Curve.Rise();

    private RoutineHandle? _animationRoutine;

    /// <summary>Whether a transition has a fixed duration or a fixed speed.</summary>
    public enum TimingType
    {
        Duration = 0,
        UnitsPerSecond = 1,
    }

    public abstract float GetValue();

    public abstract void SetValue(float value);

    /// <summary>Starts from the value reached so far when another transition is running.</summary>
    public void TransitionTo(float value)
    {
        StopTransition();
        _animationRoutine = StartRoutine(TransitionRoutine(value));
    }

    public IEnumerator TransitionRoutine(float value)
    {
        PrepareTransition();
        var start = GetValue();
        var way = value - start;
        var total = GetDuration(Math.Abs(way));
        for (var elapsed = 0f; elapsed < total; elapsed += Time.Delta)
        {
            SetValue(start + (_animationCurve.Evaluate(elapsed / total) * way));
            yield return null;
        }

        SetValue(value);
        _animationRoutine = null;
    }

    /// <summary>The value stays where it is.</summary>
    public void StopTransition()
    {
        StopRoutine(_animationRoutine);
        _animationRoutine = null;
    }

    /// <summary>Called once when a transition starts.</summary>
    protected abstract void PrepareTransition();

    protected override void OnDisabled() => StopTransition();

    private float GetDuration(float delta) =>
        _timingType == TimingType.UnitsPerSecond ? delta / _timingValue : _timingValue;
}
