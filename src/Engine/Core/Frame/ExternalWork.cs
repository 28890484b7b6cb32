using System.Runtime.CompilerServices;

namespace Korvex.Engine;

/// <summary>
/// Counts pending web requests, file reads and background tasks. While any is pending, a test's simulated clock must not outrun
/// real time, or timeouts would fire before the result could arrive.
/// </summary>
public static class ExternalWork
{
    private static volatile StrongBox<int> _pending = new();

    public static bool IsPending => Volatile.Read(ref _pending.Value) > 0;

    /// <summary>Dispose the token when the work completes.</summary>
    public static Token Begin() => new(1);

    /// <summary>
    /// For tests that deliberately stall one pending operation: until the token is disposed, time runs as if it had completed.
    /// </summary>
    public static Token HoldBack() => new(-1);

    public static async Task<T> Track<T>(Task<T> work)
    {
        using var token = Begin();
        return await work.ConfigureAwait(false);
    }

    /// <summary>Runs work on the thread pool. It counts as pending immediately, even while it is still queued.</summary>
    public static Task<T> Run<T>(Func<Task<T>> work) => Track(Task.Run(work));

    /// <inheritdoc cref="Run{T}"/>
    public static async Task Run(Func<Task> work)
    {
        using var token = Begin();
        await Task.Run(work).ConfigureAwait(false);
    }

    /// <summary>
    /// Forgets all pending work. Work that resumes on the main thread never completes once its host is disposed, and would otherwise
    /// count as pending in every later test of the process.
    /// </summary>
    internal static void Reset() => _pending = new StrongBox<int>();

    /// <summary>Contributes to the count until disposed.</summary>
    public sealed class Token : IDisposable
    {
        private readonly StrongBox<int> _counter = _pending;
        private int _count;

        internal Token(int count)
        {
            _count = count;
            Interlocked.Add(ref _counter.Value, count);
        }

        public void Dispose() => Interlocked.Add(ref _counter.Value, -Interlocked.Exchange(ref _count, 0));
    }
}
