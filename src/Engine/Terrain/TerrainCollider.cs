/*
 * Gives one terrain tile its collision body and answers height queries for it in world
 * coordinates. While enabled, the collider is listed in Ground.Tiles and follows its data's
 * Changed event through MarkMoved. CreateBody makes an empty TerrainBody, and Place then hands it
 * the current data and the tile's corner.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Terrain;

/// <summary>The collider of a terrain tile. The object's position is the tile's corner; rotation and scale are ignored.</summary>
public sealed class TerrainCollider : Collider
{
    [Authored] private TerrainData? _data;

    /// <summary>May be set at run time; null means no terrain.</summary>
    public TerrainData? Data
    {
        get => _data;
        set
        {
            // OnEnabled subscribes to whatever data it finds, so the setter moves the subscription
            // only while running; otherwise the handler could be attached twice.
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

    /// <summary>Gets the height at a point, if the point is within this tile.</summary>
    internal bool TryGetHeight(Vector3 position, out float height)
    {
        height = 0f;
        if (_data == null) return false;

        var corner = Transform.Position;
        var x = position.X - corner.X;
        var z = position.Z - corner.Z;
        // The far edges count as inside too, so a point on a shared edge belongs to both tiles.
        if (x < 0f || z < 0f || x > _data.Size.X || z > _data.Size.Z) return false;

        height = corner.Y + _data.HeightAt(x, z);
        return true;
    }

    /// <inheritdoc cref="Ground.CopyTo"/>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal void CopyTo(HeightGrid grid)
    {
        if (_data == null) return;

        var corner = Transform.Position;
        // Rows and Columns count cells, so the vertices run one further, hence the <=.
        for (var row = 0; row <= grid.Rows; row++)
        {
            // The grid's corner is two-dimensional: its Y is world z.
            var z = grid.Corner.Y + row * grid.CellSize - corner.Z;
            if (z < 0f || z > _data.Size.Z) continue;
            for (var column = 0; column <= grid.Columns; column++)
            {
                var x = grid.Corner.X + column * grid.CellSize - corner.X;
                // Vertices outside this tile keep their value, so several tiles can fill one grid
                // in turn.
                if (x >= 0f && x <= _data.Size.X) grid[column, row] = corner.Y + _data.HeightAt(x, z);
            }
        }
    }

    private protected override ColliderBody CreateBody() => new TerrainBody { Collider = this };

    internal override void Place(ColliderBody body)
    {
        var terrain = (TerrainBody)body;
        terrain.Data = _data;
        terrain.Corner = Transform.Position;
    }
}
