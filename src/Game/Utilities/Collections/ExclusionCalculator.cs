namespace Korvex.Vantor.Utilities;

/// <summary>Filters elements out of a list, reusing its buffers to avoid allocations.</summary>
public sealed class ExclusionCalculator<T>
{
    private readonly HashSet<T> _set = [];
    private readonly List<T> _resultList = [];

    /// <summary>The result is valid until the next call.</summary>
    public List<T> Exclude(List<T> source, List<T> toExclude)
    {
        _set.Clear();
        _resultList.Clear();
        foreach (var item in toExclude) _set.Add(item);
        foreach (var item in source)
            if (!_set.Contains(item)) _resultList.Add(item);
        return _resultList;
    }
}
