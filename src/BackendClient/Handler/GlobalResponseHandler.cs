/*
 * Keeps a list of handlers per subscribed type and calls those that match a response. Subscribe
 * and Unsubscribe swap in a new immutable list, while Notify walks the list it fetched, so a
 * change made during a dispatch takes effect for that type from the next one. Order ranks handlers
 * within one type only.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;

namespace Nimbral.ClientAPI.Handler;

/// <summary>
/// Dispatches a response to the subscribers of its interfaces, then of its class and base classes. Subscriber lists are
/// copy-on-write, so subscribing is safe during a dispatch on another thread.
/// </summary>
public sealed class GlobalResponseHandler : IGlobalResponseHandler
{
    private readonly ConcurrentDictionary<Type, ImmutableList<ActionOrder>> _subscriptions = new();

    public void Subscribe<T>(Action<T> handler, int order)
    {
        // The original delegate is kept beside the casting wrapper because Unsubscribe compares
        // against it; the wrapper is a new object that the caller never sees.
        var subscription = new ActionOrder(order, handler, response => handler((T)response));
        // The factories may run more than once under contention, so they only build lists. Adding
        // order 5 to a list holding 10 gives 5, 10; equal orders have no promised sequence.
        _subscriptions.AddOrUpdate(
            typeof(T),
            _ => [subscription],
            (_, list) => list.Add(subscription).Sort((a, b) => a.Order.CompareTo(b.Order)));
    }

    public void Unsubscribe<T>(Action<T> handler)
    {
        // TryUpdate fails if another thread replaced the list since it was read, and the loop then
        // retries with the newer one. It ends without change when the type has no entry.
        while (_subscriptions.TryGetValue(typeof(T), out var list))
        {
            if (_subscriptions.TryUpdate(typeof(T), list.RemoveAll(entry => entry.Action.Equals(handler)), list))
                return;
        }
    }

    /// <summary>
    /// Matching uses the compile-time type T, not the object's runtime type. For an Error, the
    /// class walk visits Error, Exception and then object.
    /// </summary>
    public void NotifyHandlers<T>(T response)
    {
        foreach (var implemented in typeof(T).GetInterfaces())
            Notify(implemented, response!);

        for (var type = typeof(T); type is not null; type = type.BaseType)
            Notify(type, response!);
    }

    public void Dispose() => _subscriptions.Clear();

    private void Notify(Type type, object response)
    {
        if (!_subscriptions.TryGetValue(type, out var list)) return;

        // A handler that throws ends the dispatch, and the exception reaches the caller of
        // NotifyHandlers.
        foreach (var subscription in list)
            subscription.Call(response);
    }

    private sealed record ActionOrder(int Order, Delegate Action, Action<object> Call);
}
