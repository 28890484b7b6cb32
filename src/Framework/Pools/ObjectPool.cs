/*
 * Tracks objects as free, in a queue, or in use, in a list. Get moves an object to the list,
 * calling the factory only when the queue is empty, and Free moves it back. Disposing clears both,
 * after which Get, Free and Populate throw.
 */
namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>A generic object pool. Free objects are reused in FIFO order.</summary>
public class ObjectPool<T> : IObjectPool<T>
{
    private readonly List<T> _distributedPool = [];

    public ObjectPool(Func<T> factoryMethod) => FactoryMethod = factoryMethod;

    public Func<T> FactoryMethod { get; set; }

    public bool IsDisposed { get; private set; }

    /// <summary>The free objects.</summary>
    protected Queue<T> AvailablePool { get; } = new();

    public virtual T Get()
    {
        ThrowIfDisposed();
        // After Populate(2) on a new pool, three calls in a row use the two queued objects and
        // then one new one.
        return HandOut(AvailablePool.TryDequeue(out var free) ? free : FactoryMethod());
    }

    /// <summary>Returns an instance to the pool; ignores objects that are not in use from this pool.</summary>
    public virtual void Free(T instance)
    {
        ThrowIfDisposed();
        // Remove fails for an object already freed, so a second Free cannot queue it twice and let
        // two callers share it.
        if (_distributedPool.Remove(instance)) AvailablePool.Enqueue(instance);
    }

    public virtual void Populate(int amount)
    {
        ThrowIfDisposed();
        for (var i = 0; i < amount; i++) AvailablePool.Enqueue(FactoryMethod());
    }

    public virtual void Clear()
    {
        AvailablePool.Clear();
        // Objects in use are forgotten too, so a later Free ignores them.
        _distributedPool.Clear();
    }

    public bool Contains(T instance) => _distributedPool.Contains(instance);

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (IsDisposed || !disposing) return;
        IsDisposed = true;
        Clear();
    }

    protected T HandOut(T instance)
    {
        _distributedPool.Add(instance);
        return instance;
    }

    protected void ThrowIfDisposed() => ObjectDisposedException.ThrowIf(IsDisposed, this);
}
