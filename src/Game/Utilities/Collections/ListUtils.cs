namespace Korvex.Vantor.Utilities;

/// <summary>The average of numbers, and an exact capacity for lists that are kept. Not used by the game.</summary>
public static class ListUtils
{
    /// <summary>0 for null; NaN for an empty list.</summary>
    public static double CalculateAverage(List<double>? targetList)
    {
        if (targetList is null) return 0;
        var sum = 0.0;
        foreach (var value in targetList) sum += value;
        return sum / targetList.Count;
    }

    /// <summary>Grows to exactly this capacity, unlike the list's own method, which may allocate more.</summary>
    public static void EnsureCapacity<T>(List<T> list, int capacity)
    {
        if (list.Capacity < capacity) list.Capacity = capacity;
    }
}
