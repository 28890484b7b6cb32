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
    public static Token Begin()
    {
        Interlocked.Increment(ref _open);
        return new Token();
    }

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

    /// <summary>One open piece of work.</summary>
    public sealed class Token : IDisposable
    {
        private int _closed;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref _closed, 1) == 0) Interlocked.Decrement(ref _open);
        }
    }
}
