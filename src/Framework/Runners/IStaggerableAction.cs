namespace Korvex.Quendel.Core;

/// <summary>Work in small units for the <see cref="StaggeredExecutor"/>.</summary>
public interface IStaggerableAction
{
    /// <summary>Estimated duration of the next execution.</summary>
    float ExpectedExecutionTimeInMs { get; }

    bool IsFinished { get; }

    /// <summary>Does one unit of the work.</summary>
    void Execute();

    /// <summary>Receives the duration of the last execution.</summary>
    void TrackExecutionTime(float timeInMs);
}
