namespace Korvex.Engine;

/// <summary>
/// An asynchronous engine operation that completes on the main thread. It can be awaited, yielded in a routine or observed
/// through its event; continuations run inside that event.
/// </summary>
public abstract class Operation
{
    private Action? _completed;

    public bool IsDone { get; private set; }

    /// <summary>Why it failed; null while it runs and after success.</summary>
    public Exception? Error { get; private set; }

    /// <summary>A handler added after completion is called immediately.</summary>
    public event Action Completed
    {
        add
        {
            if (IsDone) value();
            else _completed += value;
        }
        remove => _completed -= value;
    }

    public AsyncOperationAwaiter GetAwaiter() => new(this);

    protected void Complete(Exception? error = null)
    {
        if (IsDone) return;
        IsDone = true;
        Error = error;
        var listeners = _completed;
        _completed = null;
        Listeners.Call(listeners);
    }
}
