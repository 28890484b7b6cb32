namespace Korvex.Quendel.Core;

/// <summary>A FIFO lock for async code on the main thread: <c>using (await theLock.Lock()) { ... }</c>. Not reentrant.</summary>
public sealed class AsyncLock : IDisposable
{
    private readonly SemaphoreSlim _semaphore = new(1, 1);

    public async Task<AsyncLock> Lock()
    {
        await _semaphore.WaitAsync();
        return this;
    }

    /// <summary>Releases the lock; it remains usable.</summary>
    public void Dispose() => _semaphore.Release();
}
