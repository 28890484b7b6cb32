namespace Nimbral.ClientAPI.Handler;

/// <summary>Lets code subscribe to every response of a type, regardless of the request.</summary>
public interface IGlobalResponseHandler : IDisposable
{
    /// <summary>The handler is called on worker threads, possibly concurrently, lowest order first.</summary>
    void Subscribe<T>(Action<T> handler, int order);

    void Unsubscribe<T>(Action<T> handler);

    void NotifyHandlers<T>(T response);
}
