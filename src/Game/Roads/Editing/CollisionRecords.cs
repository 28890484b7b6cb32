using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Roads.Services;

/// <summary>
/// Tracks which pieces of a stroke run over which items. An item stays marked while at least one piece is on it.
/// A piece is named by the point at which it starts.
/// </summary>
internal sealed class CollisionRecords<TId>(Action<TId> mark, Action<TId> unmark)
    where TId : notnull
{
    private readonly Dictionary<PointId, HashSet<TId>> _itemsOfPiece = [];
    private readonly Dictionary<TId, int> _pieceCounts = [];

    public void Record(PointId piece, HashSet<TId> hits)
    {
        foreach (var item in hits) mark(item);
        if (!_itemsOfPiece.TryGetValue(piece, out var known))
        {
            if (hits.Count == 0) return;

            _itemsOfPiece.Add(piece, known = []);
        }

        foreach (var item in known)
        {
            if (hits.Contains(item)) continue;

            known.Remove(item);
            Release(item);
        }

        foreach (var item in hits)
        {
            if (known.Add(item)) _pieceCounts[item] = _pieceCounts.GetValueOrDefault(item) + 1;
        }
    }

    /// <summary>Drops the records of all pieces but the given ones.</summary>
    public void KeepOnly(ReadOnlySpan<PointId> pieces)
    {
        foreach (var (piece, items) in _itemsOfPiece)
        {
            if (pieces.Contains(piece)) continue;

            _itemsOfPiece.Remove(piece);
            foreach (var item in items) Release(item);
        }
    }

    /// <summary>Forgets everything without unmarking; the items may have been destroyed.</summary>
    public void Clear()
    {
        _itemsOfPiece.Clear();
        _pieceCounts.Clear();
    }

    private void Release(TId item)
    {
        if (--_pieceCounts[item] > 0) return;

        _pieceCounts.Remove(item);
        unmark(item);
    }
}
