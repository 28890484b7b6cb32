using System.Runtime.CompilerServices;

namespace Korvex.Engine;

/// <summary>
/// Something the engine finishes later, on the main thread. It can be awaited, yielded in a routine, or followed by
/// its event; whoever waits resumes inside the event.
/// </summary>
public abstract class Operation
{
    private Action? _completed;

    public bool IsDone { get; private set; }

    /// <summary>Why it failed; null while it runs and after success.</summary>
    public Exception? Error { get; private set; }

    /// <summary>A handler added after the end is called at once.</summary>
    public event Action Completed
    {
        add
        {
            if (IsDone) value();
            else _completed += value;
        }
        remove => _completed -= value;
    }

    public Awaiter GetAwaiter() => new(this);

    protected void Complete(Exception? error = null)
    {
        if (IsDone) return;
        IsDone = true;
        Error = error;
        var handlers = _completed;
        _completed = null;
        if (handlers is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    /// <summary>Lets code await the operation; a failed one throws its error there.</summary>
    public readonly struct Awaiter(Operation operation) : INotifyCompletion
    {
        public bool IsCompleted => operation.IsDone;

        public void OnCompleted(Action continuation) => operation.Completed += continuation;

        public void GetResult()
        {
            if (operation.Error is { } error)
                global::System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(error);
        }
    }
}
