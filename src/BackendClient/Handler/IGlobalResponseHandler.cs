namespace Nimbral.ClientAPI.Handler;

/// <summary>Lets code see every answer of a kind, whichever request it belongs to.</summary>
public interface IGlobalResponseHandler : IDisposable
{
    /// <summary>The handler is called on worker threads, several at once, lowest order first.</summary>
    void Subscribe<T>(Action<T> handler, int order);

    void Unsubscribe<T>(Action<T> handler);

    void NotifyHandlers<T>(T response);
}
