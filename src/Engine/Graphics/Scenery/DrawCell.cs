using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>The things of one kind that stand on one square of the ground. They are seen or passed over together.</summary>
internal sealed class DrawCell
{
    private Matrix4x4[] _placements = new Matrix4x4[4];
    private Vector4[] _tints = new Vector4[4];
    private int[] _ids = new int[4];
    private DetailRange?[]? _details;
    private Bounds _bounds;
    private Bounds _meshBounds;
    private bool _boundsAreOld;

    public int Count { get; private set; }

    public ReadOnlySpan<Matrix4x4> Placements => _placements.AsSpan(0, Count);

    public ReadOnlySpan<Vector4> Tints => _tints.AsSpan(0, Count);

    public ReadOnlySpan<int> Ids => _ids.AsSpan(0, Count);

    /// <summary>Null when everything here shows at any distance.</summary>
    public ReadOnlySpan<DetailRange?> Details => _details is null ? default : _details.AsSpan(0, Count);

    public Bounds BoundsFor(in Bounds mesh)
    {
        // A mesh may be changed in place.
        if (!_boundsAreOld && _meshBounds == mesh) return _bounds;
        _boundsAreOld = false;
        _meshBounds = mesh;
        _bounds = mesh.Transformed(_placements[0]);
        for (var i = 1; i < Count; i++) _bounds = _bounds.Union(mesh.Transformed(_placements[i]));
        return _bounds;
    }

    public int Add(int id, in Matrix4x4 placement, Vector4 tint, DetailRange? detail)
    {
        if (Count == _ids.Length)
        {
            var room = Count * 2;
            Array.Resize(ref _placements, room);
            Array.Resize(ref _tints, room);
            Array.Resize(ref _ids, room);
            if (_details is not null) Array.Resize(ref _details, room);
        }

        var slot = Count++;
        (_placements[slot], _tints[slot], _ids[slot]) = (placement, tint, id);
        SetDetail(slot, detail);
        _boundsAreOld = true;
        return slot;
    }

    /// <summary>The last one takes the freed place.</summary>
    /// <returns>The id of the one that moved, -1 if none did.</returns>
    public int RemoveAt(int slot)
    {
        var last = --Count;
        _boundsAreOld = true;
        if (slot == last)
        {
            if (_details is not null) _details[last] = null;
            return -1;
        }

        (_placements[slot], _tints[slot], _ids[slot]) = (_placements[last], _tints[last], _ids[last]);
        if (_details is not null) (_details[slot], _details[last]) = (_details[last], null);
        return _ids[slot];
    }

    public void Place(int slot, in Matrix4x4 placement)
    {
        _placements[slot] = placement;
        _boundsAreOld = true;
    }

    public void Tint(int slot, Vector4 tint) => _tints[slot] = tint;

    public void SetDetail(int slot, DetailRange? detail)
    {
        if (detail is null && _details is null) return;
        _details ??= new DetailRange?[_ids.Length];
        _details[slot] = detail;
    }
}
