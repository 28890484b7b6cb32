namespace Korvex.Quendel.Core;

/// <summary>Work in small units for the <see cref="StaggeredExecutor"/>.</summary>
public interface IStaggerableAction
{
    /// <summary>How long the next execution will probably take.</summary>
    float ExpectedExecutionTimeInMs { get; }

    bool IsFinished { get; }

    /// <summary>Does one unit of the work.</summary>
    void Execute();

    /// <summary>Told how long the execution just done took.</summary>
    void TrackExecutionTime(float timeInMs);
}
