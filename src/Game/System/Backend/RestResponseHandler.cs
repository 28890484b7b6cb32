using System.Collections.Concurrent;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>
/// Queues responses from worker threads and handles them on the main thread, one per frame in arrival order. Handlers with
/// a lower order are notified first.
/// </summary>
public abstract class RestResponseHandler<TResponse>(int order) : IUpdateable, IDisposable
{
    private readonly IUpdateProvider _updateProvider = QuendelContainer.Get<IUpdateProvider>();
    private readonly ConcurrentQueue<TResponse> _responses = new();

    public int Order { get; } = order;

    public void Initialize() => _updateProvider.Register(this);

    /// <summary>May be called on any thread.</summary>
    public virtual void Subscription(TResponse response) => _responses.Enqueue(response);

    public void Update()
    {
        if (_responses.TryDequeue(out var response)) Handler(response);
    }

    public void Dispose()
    {
        _updateProvider.Deregister(this);
        GC.SuppressFinalize(this);
    }

    protected abstract void Handler(TResponse response);
}
