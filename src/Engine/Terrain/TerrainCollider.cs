using System.Numerics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Makes the ground of a tile solid. The object stands at the tile's corner; turning and scaling it has no effect.
/// </summary>
public sealed class TerrainCollider : Collider
{
    [Authored] private TerrainData? _data;

    /// <summary>May be set while the program runs; null is no ground.</summary>
    public TerrainData? Data
    {
        get => _data;
        set
        {
            if (_data != null && IsRunning) _data.Changed -= MarkMoved;
            _data = value;
            if (_data != null && IsRunning) _data.Changed += MarkMoved;
            MarkMoved();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_data != null) _data.Changed += MarkMoved;
        Ground.Tiles.Add(this);
    }

    protected override void OnDisabled()
    {
        Ground.Tiles.Remove(this);
        if (_data != null) _data.Changed -= MarkMoved;
        base.OnDisabled();
    }

    /// <summary>Whether the tile lies under a point, and how high it is there.</summary>
    internal bool TryGetHeight(Vector3 position, out float height)
    {
        height = 0f;
        if (_data == null) return false;

        var corner = Transform.Position;
        var x = position.X - corner.X;
        var z = position.Z - corner.Z;
        if (x < 0f || z < 0f || x > _data.Size.X || z > _data.Size.Z) return false;

        height = corner.Y + _data.HeightAt(x, z);
        return true;
    }

    private protected override ColliderBody CreateBody() => new TerrainBody { Collider = this };

    internal override void Place(ColliderBody body)
    {
        var terrain = (TerrainBody)body;
        terrain.Data = _data;
        terrain.Corner = Transform.Position;
    }
}
