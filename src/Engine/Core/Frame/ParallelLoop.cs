using System.Runtime.ExceptionServices;

namespace Korvex.Engine;

/// <summary>Spreads work over the processor's cores. Each index may write only to its own place.</summary>
public static class ParallelLoop
{
    // Waking other threads costs more than this many small steps.
    private const int SmallLoop = 64;

    /// <summary>Calls the body for 0 up to the count and returns when all calls have ended.</summary>
    /// <param name="count">How many calls.</param>
    /// <param name="body">Gets the call's index.</param>
    /// <param name="isHeavy">Each call is worth a thread of its own, however few they are.</param>
    public static void Run(int count, Action<int> body, bool isHeavy = false)
    {
        if (count <= SmallLoop && !isHeavy)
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
