using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Finds a few points that enclose a mesh more tightly than its box, above all when both are turned: the sails of a mill fill half of it.
/// </summary>
internal static class MeshOutline
{
    /// <summary>Larger meshes are houses in the player's hand, which fill their boxes.</summary>
    private const int MaxVertices = 6000;

    /// <summary>Covers what lies between two neighbouring directions.</summary>
    private const float Margin = 1.025f;

    private static readonly Vector3[] _directions = CreateDirections();

    public static Vector3[] Of(Mesh mesh)
    {
        var (box, positions) = (mesh.Bounds, mesh.Positions);
        if (positions.Length is 0 or > MaxVertices || !IsBoxOf(positions, box)) return [.. Enumerable.Range(0, 8).Select(box.Corner)];
        var outermost = new HashSet<Vector3>();
        foreach (var direction in _directions)
        {
            var (farthest, distance) = (positions[0], float.MinValue);
            foreach (var position in positions)
            {
                var reach = Vector3.Dot(position, direction);
                if (reach > distance) (farthest, distance) = (position, reach);
            }

            outermost.Add(farthest);
        }

        return [.. outermost.Select(point => box.Center + (point - box.Center) * Margin)];
    }

    /// <summary>Explicit bounds enclose what a shader does with the vertices.</summary>
    private static bool IsBoxOf(Vector3[] positions, in Bounds box)
    {
        var (min, max) = (positions[0], positions[0]);
        foreach (var position in positions) (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
        var tolerance = box.Size.Length() * (Margin - 1);
        return Vector3.Distance(min, box.Min) < tolerance && Vector3.Distance(max, box.Max) < tolerance;
    }

    /// <summary>From the middle of a cube to the points of a grid on its faces.</summary>
    private static Vector3[] CreateDirections()
    {
        var directions = new List<Vector3>();
        for (var x = -2; x <= 2; x++)
            for (var y = -2; y <= 2; y++)
                for (var z = -2; z <= 2; z++)
                    if (Math.Max(Math.Abs(x), Math.Max(Math.Abs(y), Math.Abs(z))) == 2) directions.Add(Vector3.Normalize(new Vector3(x, y, z)));
        return [.. directions];
    }
}
