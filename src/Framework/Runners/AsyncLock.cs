namespace Korvex.Quendel.Core;

/// <summary>
/// Lets asynchronous sections of the main thread run one at a time, in the order in which they asked:
/// <c>using (await theLock.Lock()) { ... }</c>. A holder must not ask again before it has let go.
/// </summary>
public sealed class AsyncLock : IDisposable
{
    private readonly SemaphoreSlim _semaphore = new(1, 1);

    public async Task<AsyncLock> Lock()
    {
        await _semaphore.WaitAsync();
        return this;
    }

    /// <summary>Gives the lock back; it can be taken again.</summary>
    public void Dispose() => _semaphore.Release();
}
