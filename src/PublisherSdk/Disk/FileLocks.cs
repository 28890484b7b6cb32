using System.Collections.Concurrent;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>One lock per absolute path, so that operations on a file never overlap. The locks are not re-entrant.</summary>
    public sealed class FileLocks
    {
        private readonly ConcurrentDictionary<string, SemaphoreSlim> _locks = new();

        public SemaphoreSlim FetchLock(string absolutePath) => _locks.GetOrAdd(absolutePath, _ => new SemaphoreSlim(1, 1));

        /// <summary>
        /// Runs a transfer on the thread pool while holding the path's lock. If the release were a main-thread continuation,
        /// a blocking file operation on that thread would wait for it forever.
        /// </summary>
        public Task<T> RunLocked<T>(string absolutePath, Func<Task<T>> operation) => Task.Run(async () =>
        {
            var pathLock = FetchLock(absolutePath);
            await pathLock.WaitAsync();
            try
            {
                return await operation();
            }
            finally
            {
                pathLock.Release();
            }
        });
    }
}
