namespace Korvex.Engine.Testing;

/// <summary>Measures heap allocations, for tests of allocation-free code.</summary>
public static class Allocations
{
    private const int Rounds = 3;

    /// <summary>
    /// Returns the minimum bytes allocated over several runs, because the runtime occasionally allocates when it recompiles a hot
    /// method.
    /// </summary>
    public static long Of(Action work)
    {
        var least = long.MaxValue;
        for (var i = 0; i < Rounds; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
