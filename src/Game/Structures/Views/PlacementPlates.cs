/*
 * Show assigns a mesh for the requested size, building it on first use and caching it until the
 * component is destroyed. Build adds one triangle fan per tile, with vertices computed in tiles
 * and then scaled to a unit square around the origin. Gap, radius and colour are baked in, so
 * changing them does not affect meshes already cached.
 */
namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>Builds one flat, rounded plate per ground tile. The plates fill a unit square; the parent's scale sizes them.</summary>
public sealed class PlacementPlates : Component
{
    private const int CornerSteps = 4;
    private const float MatteSurface = 0f;

    [Authored] private MeshRenderer _renderer = null!;
    [Authored] private Color _color = Color.White;

    /// <summary>In tiles.</summary>
    [Authored] private float _gap = 0.07f;

    /// <summary>In tiles.</summary>
    [Authored] private float _cornerRadius = 0.12f;

    /// <summary>
    /// Width and length are not interchangeable: 2x3 and 3x2 get separate meshes. This component
    /// owns them and destroys them in OnDestroyed.
    /// </summary>
    private readonly Dictionary<(int Width, int Length), Mesh> _meshes = [];

    public void Show(int tileWidth, int tileLength)
    {
        if (!_meshes.TryGetValue((tileWidth, tileLength), out var mesh)) _meshes[(tileWidth, tileLength)] = mesh = Build(tileWidth, tileLength);
        _renderer.Mesh = mesh;
    }

    protected override void OnDestroyed()
    {
        foreach (var mesh in _meshes.Values) Destroy(mesh);
    }

    private Mesh Build(int tileWidth, int tileLength)
    {
        var buffer = new MeshBuffer();
        var tiles = new Vector2(tileWidth, tileLength);
        for (var x = 0; x < tileWidth; x++)
        {
            for (var z = 0; z < tileLength; z++) AddPlate(buffer, new Vector2(x + 0.5f, z + 0.5f), tiles);
        }

        return buffer.ToMesh($"Plates {tileWidth}x{tileLength}");
    }

    private void AddPlate(MeshBuffer buffer, Vector2 center, Vector2 tiles)
    {
        // Four arcs of 5 points each give 20 rim points around one hub vertex.
        const int RimPoints = 4 * (CornerSteps + 1);
        // With the defaults this is 0.5 - 0.035 - 0.12 = 0.345. The arcs then reach 0.465 from the
        // centre, which leaves 0.07 between neighbouring plates.
        var inset = 0.5f - _gap / 2f - _cornerRadius;
        var hub = AddVertex(center);
        for (var corner = 0; corner < 4; corner++)
        {
            // Corners run (+,+), (-,+), (-,-), (+,-), matching the quarter turn that each arc
            // sweeps below.
            var arcCenter = center + inset * new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
            for (var step = 0; step <= CornerSteps; step++)
            {
                // Corner 1 at step 2 gives 1.5 quarter turns, or 135 degrees.
                var (sin, cos) = MathF.SinCos((corner + (float)step / CornerSteps) * MathF.PI / 2f);
                AddVertex(arcCenter + _cornerRadius * new Vector2(cos, sin));
            }
        }

        // The remainder closes the fan: the last triangle joins rim point 19 to rim point 0.
        for (var i = 0; i < RimPoints; i++) buffer.AddTriangle(hub, hub + 1 + i, hub + 1 + (i + 1) % RimPoints);

        int AddVertex(Vector2 inTiles)
        {
            // In a 2x3 mesh the first tile's centre (0.5, 0.5) becomes (-0.25, -0.33).
            var unit = inTiles / tiles - new Vector2(0.5f);
            return buffer.Add(new Vector3(unit.X, 0f, unit.Y), Vectors.Up, _color, MatteSurface);
        }
    }
}
