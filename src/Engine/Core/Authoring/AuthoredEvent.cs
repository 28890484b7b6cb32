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
    private Action? _listeners;

    public void AddListener(Action listener) => _listeners += listener;

    public void RemoveListener(Action listener) => _listeners -= listener;

    /// <summary>Leaves the authored calls alone.</summary>
    public void RemoveAllListeners() => _listeners = null;

    public void Invoke()
    {
        InvokeCalls(null);
        Listeners.Call(_listeners);
    }
}

/// <inheritdoc/>
public sealed class AuthoredEvent<T> : AuthoredEventBase
{
    private Action<T>? _listeners;

    public void AddListener(Action<T> listener) => _listeners += listener;

    public void RemoveListener(Action<T> listener) => _listeners -= listener;

    /// <summary>Leaves the authored calls alone.</summary>
    public void RemoveAllListeners() => _listeners = null;

    public void Invoke(T value)
    {
        if (Calls.Count > 0) InvokeCalls(value);
        Listeners.Call(_listeners, value);
    }
}
