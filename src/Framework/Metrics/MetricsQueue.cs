/*
 * Guards a plain queue with one lock, so that one thread can add items while another takes them.
 */
namespace Korvex.Library.Metrics;

/// <summary>A thread-safe FIFO queue.</summary>
public sealed class MetricsQueue<T>
    where T : class
{
    private readonly Lock _lock = new();
    private readonly Queue<T> _items = new();

    public int Count
    {
        get
        {
            lock (_lock) return _items.Count;
        }
    }

    public void Enqueue(T item)
    {
        lock (_lock) _items.Enqueue(item);
    }

    /// <summary>Null when the queue is empty.</summary>
    public T? Dequeue()
    {
        lock (_lock) return _items.TryDequeue(out var item) ? item : null;
    }

    /// <summary>
    /// Takes the oldest items in one locked step: with 250 items and a limit of 100 it returns 100
    /// and leaves 150. An empty queue gives an empty array, not null.
    /// </summary>
    public T[] DequeueAll(int maxCount)
    {
        lock (_lock)
        {
            var items = new T[Math.Min(_items.Count, maxCount)];
            for (var i = 0; i < items.Length; i++) items[i] = _items.Dequeue();
            return items;
        }
    }
}
