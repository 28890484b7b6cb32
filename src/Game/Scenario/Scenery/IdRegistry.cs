namespace Korvex.Utilities.Scenario;

/// <summary>Numbers items from 0 in the order of their first use, so that components can reference them by id.</summary>
internal sealed class IdRegistry<T>
    where T : notnull
{
    private readonly List<T> _items = [];
    private readonly Dictionary<T, int> _ids = [];

    public T this[int id] => _items[id];

    public bool Contains(int id) => id >= 0 && id < _items.Count;

    public int IdOf(T item)
    {
        if (_ids.TryAdd(item, _items.Count)) _items.Add(item);
        return _ids[item];
    }

    public void Clear()
    {
        _items.Clear();
        _ids.Clear();
    }
}
