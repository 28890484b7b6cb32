using System.Runtime.ExceptionServices;

namespace Korvex.Engine;

/// <summary>A parallel for loop. Each iteration may write only to its own data.</summary>
public static class ParallelLoop
{
    // Up to this many cheap iterations, scheduling threads costs more than it saves.
    private const int MaxSerialIterations = 64;

    /// <summary>Calls the body for each index from 0 to count - 1 and waits for all calls.</summary>
    /// <param name="count">The number of iterations.</param>
    /// <param name="body">Receives the index.</param>
    /// <param name="isHeavy">True if iterations are expensive enough to parallelize however few there are.</param>
    public static void Run(int count, Action<int> body, bool isHeavy = false)
    {
        if (count <= MaxSerialIterations && !isHeavy)
        {
            for (var i = 0; i < count; i++)
                body(i);
            return;
        }

        try
        {
            Parallel.For(0, count, body);
        }
        catch (AggregateException exception)
        {
            // The caller sees the same exception as from a plain loop.
            ExceptionDispatchInfo.Throw(exception.InnerExceptions[0]);
        }
    }
}
