using System.Collections.Concurrent;

namespace Korvex.Engine;

/// <summary>The main thread's synchronization context. Any thread may post; the queue is pumped twice per frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> _queue = new();
    private readonly int _thread = global::System.Environment.CurrentManagedThreadId;
    private volatile bool _isClosed;

    public bool IsCurrent => global::System.Environment.CurrentManagedThreadId == _thread;

    public override void Post(SendOrPostCallback d, object? state)
    {
        _queue.Enqueue((d, state));
        if (_isClosed) _queue.Clear();
    }

    public void Post(Action call) => Post(static state => ((Action)state!)(), call);

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (IsCurrent)
        {
            d(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Post(_ =>
        {
            try
            {
                d(state);
            }
            finally
            {
                done.Set();
            }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>
    /// Drops queued and future callbacks. Libraries may keep this context for the life of the process, and its queue would keep the
    /// closed game alive.
    /// </summary>
    internal void Close()
    {
        _isClosed = true;
        _queue.Clear();
    }

    /// <summary>Runs the callbacks queued so far; callbacks that they post wait for the next call.</summary>
    internal void Pump()
    {
        for (var left = _queue.Count; left > 0 && _queue.TryDequeue(out var entry); left--)
        {
            try
            {
                entry.Call(entry.State);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
