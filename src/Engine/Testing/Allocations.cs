namespace Korvex.Engine.Testing;

/// <summary>Finds work that allocates although it should not.</summary>
public static class Allocations
{
    private const int Rounds = 3;

    /// <summary>
    /// Bytes that the work always allocates. It runs several times, because the runtime itself takes some now and then, when
    /// it compiles a busy method anew.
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
