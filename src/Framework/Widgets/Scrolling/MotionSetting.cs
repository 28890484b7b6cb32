using Korvex.Engine;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Whether a motion takes a fixed time or moves at a fixed speed.</summary>
public enum TweenTiming
{
    Duration = 0,
    Speed = 1,
}

/// <summary>The cause of a <see cref="SnappingScrollRect"/>'s motion.</summary>
public enum SnapMotionType
{
    None = 0,
    Snap = 1,
    Swipe = 2,
    GoTo = 3,
}

/// <summary>The timing and easing of one kind of motion of a <see cref="SnappingScrollRect"/>.</summary>
public sealed class MotionSetting
{
    [Authored] private TweenTiming _timing;
    [Authored] private Curve? _curve = Curve.Rise();
    [Authored] private float _duration;

    /// <summary>Content units per second.</summary>
    [Authored] private float _speed;

    public Curve? Curve
    {
        get => _curve;
        set => _curve = value;
    }

    /// <summary>The duration in seconds between two normalized positions.</summary>
    public float GetDuration(float start, float end, float totalLength)
    {
        if (_timing == TweenTiming.Duration) return _duration;
        return _speed == 0 ? 0 : MathF.Abs((end - start) * totalLength / _speed);
    }
}
