namespace Korvex.Engine;

/// <summary>Yield instructions for routines; yielding null waits one frame. Instances are immutable and may be reused.</summary>
public abstract class Wait
{
    /// <summary>After everything is drawn, in the same frame.</summary>
    public static readonly Wait EndOfFrame = new EndOfFrameWait();

    /// <summary>Scaled seconds.</summary>
    public static Wait Seconds(float seconds) => new TimeWait(seconds, false);

    /// <summary>Seconds that ignore the time scale.</summary>
    public static Wait RealSeconds(float seconds) => new TimeWait(seconds, true);

    /// <summary>Polled once per frame, starting with the next frame.</summary>
    public static Wait Until(Func<bool> holds) => new ConditionWait(holds, true);

    internal sealed class EndOfFrameWait : Wait;

    internal sealed class TimeWait(float seconds, bool real) : Wait
    {
        public float Duration => seconds;

        public bool IsReal => real;
    }

    internal sealed class ConditionWait(Func<bool> test, bool wanted) : Wait
    {
        public bool IsDone => test() == wanted;
    }
}
