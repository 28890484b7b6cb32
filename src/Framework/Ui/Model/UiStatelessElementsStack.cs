namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Elements that are shown on their own, above all states; lowest first.</summary>
public sealed class UiStatelessElementsStack
{
    private readonly List<UiElement> _elements = [];

    public int Count => _elements.Count;

    /// <summary>Null beyond either end.</summary>
    public UiElement? Item(int index) => index >= 0 && index < Count ? _elements[index] : null;

    /// <summary>The topmost one of a class.</summary>
    public T? Get<T>()
        where T : class
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            if (_elements[i] is T wanted) return wanted;
        }

        return null;
    }

    public void Add(UiElement element) => _elements.Add(element);

    public void Insert(UiElement element, int index) => _elements.Insert(index, element);

    public void RemoveRange(int index, int count) => _elements.RemoveRange(index, count);

    public bool Remove(UiElement element) => _elements.Remove(element);
}
