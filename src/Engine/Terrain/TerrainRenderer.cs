/*
 * Draws a tile's authored heights as 4 by 4 patches, each with one mesh per level of detail. Show
 * registers all of these with DrawnWorld and subscribes to the data; Hide undoes both, and every
 * rebuild goes through it first. The meshes get their geometry from Fill, through their Generator.
 * When the heights change, the meshes are only marked, while their draw entries stay.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// Draws the terrain tile on the same object. The tile is split into patches with levels of detail; skirts hide the cracks
/// between patches of different levels.
/// </summary>
public sealed class TerrainRenderer : Component
{
    private const int Patches = 4;
    /// <summary>
    /// 256 / 4 = 64 cells, which the step of each level must divide: a step of 8 leaves 8 quads
    /// along a side.
    /// </summary>
    private const int CellsPerPatch = TerrainData.Cells / Patches;
    private const float SkirtPerCell = 0.4f;

    /// <summary>Each level halves the grid resolution.</summary>
    private static readonly DetailLevels _levels = new(350, 800, 1800, float.PositiveInfinity);

    [Authored] private Material? _material;
    private readonly List<(int Id, Mesh Mesh)> _shown = [];
    private TerrainData? _data;

    /// <summary>The slice of the global terrain arrays from which the shader takes heights and normals; null draws the authored ones.</summary>
    public int? Slice
    {
        get;
        set
        {
            // The slice is baked into the property block and the patch bounds, so a tile on
            // display has to be built again. While hidden, the value just waits for the next Show.
            field = value;
            if (_data is not null) Show(_data);
        }
    }

    protected override void OnEnabled()
    {
        if (GetComponent<TerrainCollider>() is { Data: { } data }) Show(data);
        else EngineLog.Warning("There is no ground to draw on this object.", this);
    }

    protected override void OnDisabled() => Hide();

    /// <summary>Call after the tile's data was replaced.</summary>
    public void Refresh()
    {
        // Hides first, so that nothing of the old data stays on display if the collider has none
        // now. OnEnabled then asks the collider for its data again.
        Hide();
        if (IsActiveAndEnabled) OnEnabled();
    }

    private void Show(TerrainData data)
    {
        // Without this, a second Show would subscribe twice and leave the earlier patches drawn.
        Hide();
        _data = data;
        data.Changed += MarkChanged;
        var material = IsMissing(_material) ? new Material(StandardShaders.Get("Terrain")) : _material;
        var tile = new PropertyBlock();
        tile.SetVector("_TileArea", new Vector4(Transform.Position.X, Transform.Position.Z, data.Size.X, data.Size.Y));
        // -1 tells the shader that there is no slice.
        tile.SetInt("_TileSlice", Slice ?? -1);
        for (var row = 0; row < Patches; row++)
            for (var column = 0; column < Patches; column++)
                ShowPatch(data, material, tile, column * CellsPerPatch, row * CellsPerPatch);
    }

    private void ShowPatch(TerrainData data, Material material, PropertyBlock tile, int column, int row)
    {
        var bounds = BoundsOf(data, column, row);
        // With a slice the shader takes its heights from elsewhere, so the authored maximum says
        // nothing about the top; the tile's full height is used instead.
        if (Slice is not null) bounds = bounds with { Max = bounds.Max with { Y = data.Size.Y } };
        // Bounds are relative to the tile, but the center for choosing the level is in world
        // space. The levels of a patch share it, so they are judged by the same distance.
        var center = bounds.Center + Transform.Position;
        for (var level = 0; level < _levels.Distances.Count; level++)
        {
            // Declared inside the loop, so each generator captures its own step: 1, 2, 4 and so
            // on.
            var step = 1 << level;
            var mesh = new Mesh { Name = "Ground", Bounds = bounds, Parts = [[]], Generator = m => Fill(m, data, column, row, step) };
            var kind = new DrawKind(mesh, 0, material, tile, Owner.Layer, CastsShadow: level == 0);
            _shown.Add((DrawnWorld.Current.Add(kind, Matrix4x4.CreateTranslation(Transform.Position),
                new DetailRange(_levels, 1 << level, center)), mesh));
        }
    }

    private void Hide()
    {
        // Unsubscribes while _data still names the old tile data; clearing it makes a repeated
        // Hide harmless.
        if (_data is not null) _data.Changed -= MarkChanged;
        _data = null;
        foreach (var (id, mesh) in _shown)
        {
            // The draw entry goes before the mesh that it refers to.
            DrawnWorld.Current.Remove(id);
            DestroyNow(mesh);
        }

        _shown.Clear();
    }

    private void MarkChanged()
    {
        foreach (var (_, mesh) in _shown) mesh.MarkChanged();
    }

    private static Bounds BoundsOf(TerrainData data, int column, int row)
    {
        var (low, high) = (float.MaxValue, float.MinValue);
        // Includes the far border, whose vertices the next patch shares.
        for (var z = row; z <= row + CellsPerPatch; z++)
            for (var x = column; x <= column + CellsPerPatch; x++)
            {
                low = MathF.Min(low, data.Heights[x, z]);
                high = MathF.Max(high, data.Heights[x, z]);
            }

        var (first, last) = (data.Heights.PointAt(column, row), data.Heights.PointAt(column + CellsPerPatch, row + CellsPerPatch));
        // Skirts hang below the lowest height, hence the larger margin there. Even a flat patch
        // gets bounds 5 high.
        return new Bounds(first with { Y = low - 4 }, last with { Y = high + 1 });
    }

    /// <summary>Builds a patch with the same triangulation as height lookups and raycasts.</summary>
    private static void Fill(Mesh mesh, TerrainData data, int column, int row, int step)
    {
        var side = CellsPerPatch / step;
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var triangles = new List<int>();
        for (var z = 0; z <= side; z++)
            for (var x = 0; x <= side; x++)
            {
                positions.Add(data.Heights.PointAt(column + x * step, row + z * step));
                normals.Add(data.Heights.NormalAt(column + x * step, row + z * step));
            }

        for (var z = 0; z < side; z++)
            for (var x = 0; x < side; x++)
            {
                // a is the vertex at (x, z) and b the one at (x, z + 1). With side 8, x 2 and z 1
                // they are 11 and 20, giving triangles 11, 20, 21 and 11, 21, 12. The diagonal
                // from a to b + 1 must stay as it is to match height lookups.
                var (a, b) = (z * (side + 1) + x, (z + 1) * (side + 1) + x);
                triangles.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }

        // Taken before any skirt is added, as it separates surface vertices from skirt vertices
        // below.
        var surfaceCount = positions.Count;
        // Grows with the step, as coarser edges can stray further from their neighbours: cells of
        // 1 at step 8 get skirts 3.2 deep.
        var depth = data.Heights.CellSize * step * SkirtPerCell;
        for (var i = 0; i < side; i++)
        {
            // In order: the first row, the last row, the first column and the last column.
            AddSkirt(i, i + 1);
            AddSkirt(side * (side + 1) + i, side * (side + 1) + i + 1);
            AddSkirt(i * (side + 1), (i + 1) * (side + 1));
            AddSkirt(i * (side + 1) + side, (i + 1) * (side + 1) + side);
        }

        (mesh.Positions, mesh.Normals, mesh.Parts) = ([.. positions], [.. normals], [[.. triangles]]);

        // Marks the skirt vertices with their depth, for shaders that replace the heights.
        mesh.Uv1 = [.. Enumerable.Range(0, positions.Count).Select(i => new Vector2(i < surfaceCount ? 0 : depth, 0))];

        void AddSkirt(int from, int to)
        {
            // Read before the append, so it is the index of the first new vertex. The normals are
            // copied from the edge, so that the skirt is shaded like the ground above it.
            var below = positions.Count;
            positions.AddRange([positions[from] - Vector3.UnitY * depth, positions[to] - Vector3.UnitY * depth]);
            normals.AddRange([normals[from], normals[to]]);
            triangles.AddRange([from, to, below + 1, from, below + 1, below]);
        }
    }
}
