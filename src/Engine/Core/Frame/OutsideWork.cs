namespace Korvex.Engine;

/// <summary>
/// Counts web requests, file reads and workers that the game waits for. While any is open, a test's frames may not
/// outrun the real clock, or a time limit would strike before the answer had a chance.
/// </summary>
public static class OutsideWork
{
    private static int _open;

    public static bool IsOpen => Volatile.Read(ref _open) > 0;

    /// <summary>Dispose the token when the answer is there.</summary>
    public static Token Begin() => new(1);

    /// <summary>A test keeps one piece of open work waiting on purpose; until it lets go, time runs as if that were done.</summary>
    public static Token HoldBack() => new(-1);

    public static async Task<T> Track<T>(Task<T> work)
    {
        using var token = Begin();
        return await work.ConfigureAwait(false);
    }

    /// <summary>Does the work on another thread. It counts from now on, also while it still waits for a free one.</summary>
    public static Task<T> Run<T>(Func<Task<T>> work) => Track(Task.Run(work));

    /// <inheritdoc cref="Run{T}"/>
    public static async Task Run(Func<Task> work)
    {
        using var token = Begin();
        await Task.Run(work).ConfigureAwait(false);
    }

    /// <summary>Counts until it is disposed.</summary>
    public sealed class Token : IDisposable
    {
        private int _pieces;

        internal Token(int pieces)
        {
            _pieces = pieces;
            Interlocked.Add(ref _open, pieces);
        }

        public void Dispose() => Interlocked.Add(ref _open, -Interlocked.Exchange(ref _pieces, 0));
    }
}
