namespace Korvex.Engine;

/// <summary>
/// A component event that content can bind to methods. Authored calls run first, in order, then the listeners added in code. Both
/// may be modified during invocation; an exception aborts only that listener.
/// </summary>
public abstract class AuthoredEventBase
{
    private readonly List<EventCall> _calls = [];

    /// <summary>The calls bound in content files.</summary>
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

    /// <summary>Does not remove the authored calls.</summary>
    public void RemoveAllListeners() => _listeners = null;

    public void Invoke()
    {
        InvokeCalls(null);
        Listeners.Call(_listeners);
    }
}

/// <inheritdoc/>
public class AuthoredEvent<T> : AuthoredEventBase
{
    private Action<T>? _listeners;

    public void AddListener(Action<T> listener) => _listeners += listener;

    /// <summary>Does not remove the authored calls.</summary>
    public void RemoveAllListeners() => _listeners = null;

    public void Invoke(T value)
    {
        if (Calls.Count > 0) InvokeCalls(value);
        Listeners.Call(_listeners, value);
    }
}
