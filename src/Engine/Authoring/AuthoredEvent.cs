namespace Korvex.Engine;

/// <summary>
/// An event of a component that content can bind to methods. Authored calls run first, in authored order, then the
/// listeners added in code. Both may change while it runs; an exception ends only that listener's call.
/// </summary>
public abstract class AuthoredEventBase
{
    private readonly List<EventCall> _calls = [];

    /// <summary>The calls written in the content.</summary>
    public List<EventCall> Calls => _calls;

    protected void InvokeCalls(object? value)
    {
        for (var i = 0; i < _calls.Count; i++)
        {
            try
            {
                _calls[i].Invoke(value);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, _calls[i].Target);
            }
        }
    }
}

/// <inheritdoc/>
public sealed class AuthoredEvent : AuthoredEventBase
{
    [NotAuthored] private Action[] _listeners = [];

    public void AddListener(Action listener) => _listeners = [.. _listeners, listener];

    public void RemoveListener(Action listener) => _listeners = Listeners.Without(_listeners, listener);

    /// <summary>Leaves the authored calls alone.</summary>
    public void RemoveAllListeners() => _listeners = [];

    public void Invoke()
    {
        InvokeCalls(null);
        foreach (var listener in _listeners)
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }
}

/// <inheritdoc/>
public sealed class AuthoredEvent<T> : AuthoredEventBase
{
    [NotAuthored] private Action<T>[] _listeners = [];

    public void AddListener(Action<T> listener) => _listeners = [.. _listeners, listener];

    public void RemoveListener(Action<T> listener) => _listeners = Listeners.Without(_listeners, listener);

    /// <summary>Leaves the authored calls alone.</summary>
    public void RemoveAllListeners() => _listeners = [];

    public void Invoke(T value)
    {
        if (Calls.Count > 0) InvokeCalls(value);
        foreach (var listener in _listeners)
        {
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }
}

file static class Listeners
{
    /// <summary>Without the last one that equals the given; a running event keeps its old array.</summary>
    public static T[] Without<T>(T[] listeners, T listener) where T : Delegate
    {
        var index = Array.LastIndexOf(listeners, listener);
        return index < 0 ? listeners : [.. listeners[..index], .. listeners[(index + 1)..]];
    }
}
