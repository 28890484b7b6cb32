namespace Korvex.Engine.Ui;

/// <summary>
/// The sizes of a list's items along its axis, independent of any views. Offsets are recomputed only from the first changed item
/// onwards.
/// </summary>
public sealed class ItemSizes
{
    private readonly List<double> _sizes = [];
    private readonly List<double> _starts = [];
    private int _valid;

    public int Count => _sizes.Count;

    public double Spacing { get; internal set; }

    /// <summary>Size of an item; set it between <see cref="BeginChanging"/> and <see cref="EndChanging"/>.</summary>
    public double this[int index]
    {
        get => _sizes[index];
        set
        {
            if (_sizes[index] == value) return;
            _sizes[index] = value;
            _valid = Math.Min(_valid, index + 1);
        }
    }

    /// <summary>From the first item's start to the last one's end.</summary>
    public double Total => Count == 0 ? 0 : StartOf(Count - 1) + _sizes[^1];

    public void BeginChanging(int firstIndex) => _valid = Math.Min(_valid, firstIndex + 1);

    public void EndChanging() => UpdateOffsets(Count - 1);

    public double StartOf(int index)
    {
        UpdateOffsets(index);
        return _starts[index];
    }

    /// <summary>The index of the last item that starts at or before an offset.</summary>
    public int IndexAt(double offset)
    {
        if (Count == 0) return -1;
        UpdateOffsets(Count - 1);
        var found = _starts.BinarySearch(offset);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Count - 1);
    }

    internal void Insert(int index, int count, double size)
    {
        _sizes.InsertRange(index, Enumerable.Repeat(size, count));
        _valid = Math.Min(_valid, index);
    }

    internal void Remove(int index, int count)
    {
        _sizes.RemoveRange(index, count);
        _valid = Math.Min(_valid, index);
    }

    private void UpdateOffsets(int upTo)
    {
        if (upTo < _valid) return;
        if (_starts.Count > _sizes.Count) _starts.RemoveRange(_sizes.Count, _starts.Count - _sizes.Count);
        for (var i = _valid; i <= upTo; i++)
        {
            var start = i == 0 ? 0 : _starts[i - 1] + _sizes[i - 1] + Spacing;
            if (i < _starts.Count) _starts[i] = start;
            else _starts.Add(start);
        }

        _valid = upTo + 1;
    }
}
