namespace Korvex.Vantor.Utilities;

/// <summary>Leaves some elements out of a list, again and again without new memory.</summary>
public sealed class ExclusionCalculator<T>
{
    private readonly HashSet<T> _set = [];
    private readonly List<T> _resultList = [];

    /// <summary>The result holds until the next call.</summary>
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
