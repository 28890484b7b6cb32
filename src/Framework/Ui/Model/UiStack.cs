namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>A stack of open states or elements, lowest first.</summary>
public abstract class UiStack<TItem>
    where TItem : class
{
    private readonly List<TItem> _items = [];

    public int Count => _items.Count;

    /// <summary>Null when the index is out of range.</summary>
    public TItem? Item(int index) => index >= 0 && index < Count ? _items[index] : null;

    /// <summary>The topmost one of a class.</summary>
    public T? Get<T>()
        where T : class
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            if (_items[i] is T wanted) return wanted;
        }

        return null;
    }

    public void Add(TItem item) => _items.Add(item);

    public void Insert(TItem item, int index) => _items.Insert(index, item);

    public void RemoveRange(int index, int count) => _items.RemoveRange(index, count);

    public bool Remove(TItem item) => _items.Remove(item);
}
