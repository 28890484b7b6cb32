namespace Korvex.Quendel.Core;

/// <summary>Work that is done a fixed number of times. Not used by the game.</summary>
public abstract class RepeatableStaggerableAction : IStaggerableAction
{
    private readonly int _totalCount;

    protected RepeatableStaggerableAction(int count)
    {
        _totalCount = count;
        RemainingCount = count;
    }

    /// <summary>The mean of all executions so far.</summary>
    public virtual float ExpectedExecutionTimeInMs { get; private set; }

    public virtual bool IsFinished => RemainingCount < 1;

    /// <summary>Decremented by each execution.</summary>
    protected int RemainingCount { get; set; }

    public abstract void Execute();

    public virtual void TrackExecutionTime(float timeInMs)
    {
        var done = _totalCount - RemainingCount;
        ExpectedExecutionTimeInMs = ((ExpectedExecutionTimeInMs * (done - 1)) + timeInMs) / done;
    }
}
