namespace Korvex.Vantor.Utilities;

/// <summary>Adds many elements to a set.</summary>
public static class HashSetExtensions
{
    /// <summary>True when every item was new.</summary>
    public static bool AddRange<T>(this HashSet<T> source, IEnumerable<T> items)
    {
        var allNew = true;
        foreach (var item in items) allNew &= source.Add(item);
        return allNew;
    }
}
