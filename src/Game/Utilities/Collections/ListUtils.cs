namespace Korvex.Vantor.Utilities;

/// <summary>What lists lack.</summary>
public static class ListUtils
{
    /// <summary>0 without a list; not a number for an empty one.</summary>
    public static double CalculateAverage(List<double>? targetList)
    {
        if (targetList is null) return 0;
        var sum = 0.0;
        foreach (var value in targetList) sum += value;
        return sum / targetList.Count;
    }

    /// <summary>Exactly so much room, unlike the list's own method, which may take more.</summary>
    public static void EnsureCapacity<T>(List<T> list, int capacity)
    {
        if (list.Capacity < capacity) list.Capacity = capacity;
    }
}
