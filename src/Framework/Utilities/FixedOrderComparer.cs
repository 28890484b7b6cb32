namespace Korvex.Library.Utils;

/// <summary>Sorts by a given list; items that are not in it come last. Not used by the game.</summary>
public sealed class FixedOrderComparer<T> : IComparer<T>
{
    private readonly T[] _fixedOrderItems;

    public FixedOrderComparer(T[] fixedOrderItems) => _fixedOrderItems = fixedOrderItems;

    public int Compare(T? x, T? y) => PositionOf(x).CompareTo(PositionOf(y));

    private int PositionOf(T? item)
    {
        var index = Array.IndexOf(_fixedOrderItems, item);
        return index < 0 ? int.MaxValue : index;
    }
}
