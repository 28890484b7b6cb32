/*
 * Builds a sphere by starting from the twelve corners of an icosahedron, finding its 20 faces by
 * distance, and splitting each face into four as often as asked. New points are pushed out to
 * radius 1. The three levels are made once and shared by all callers through WithDivisions.
 */
using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>A unit sphere of evenly sized triangles; the base of all blob shapes.</summary>
public sealed class Icosphere
{
    /// <summary>
    /// The index is the number of divisions, so a value outside 0 to 2 throws.
    /// </summary>
    private static readonly Icosphere[] _levels = [new(0), new(1), new(2)];

    private readonly List<Vector3> _points = [];

    private Icosphere(int divisions)
    {
        const float Golden = 1.618034f;
        foreach (var side in new[] { -1f, 1f })
        {
            AddPoints(new(-1, side * Golden, 0), new(1, side * Golden, 0));
            AddPoints(new(0, -1, side * Golden), new(0, 1, side * Golden));
            AddPoints(new(side * Golden, 0, -1), new(side * Golden, 0, 1));
        }
        // Needs all twelve points in place, as it finds faces by comparing them.
        Corners = FacesOf(_points);
        for (var i = 0; i < divisions; i++)
            Corners = Divide(Corners);
    }

    public IReadOnlyList<Vector3> Points => _points;

    /// <summary>Three indices for each triangle, clockwise as seen from outside.</summary>
    public IReadOnlyList<int> Corners { get; }

    /// <summary>20 triangles at 0 divisions, four times as many with each further one, up to 2.</summary>
    public static Icosphere WithDivisions(int divisions) => _levels[divisions];

    private void AddPoints(params ReadOnlySpan<Vector3> points)
    {
        foreach (var point in points)
            _points.Add(Vector3.Normalize(point));
    }

    // The twelve points form a face wherever three of them are neighbours.
    private static List<int> FacesOf(List<Vector3> points)
    {
        // Neighbours on the unit icosahedron are about 1.051 apart and the next nearest points
        // about 1.701, so this limit separates them.
        const float NeighbourDistance = 1.06f;
        var corners = new List<int>();
        for (var a = 0; a < points.Count; a++)
            for (var b = a + 1; b < points.Count; b++)
                for (var c = b + 1; c < points.Count; c++)
                {
                    var near = Vector3.Distance(points[a], points[b]) < NeighbourDistance
                        && Vector3.Distance(points[b], points[c]) < NeighbourDistance
                        && Vector3.Distance(points[a], points[c]) < NeighbourDistance;
                    if (!near) continue;
                    // The cross product tells which way the triangle faces; swapping two corners
                    // turns an inward one around.
                    var outward = Vector3.Dot(Vector3.Cross(points[b] - points[a], points[c] - points[a]), points[a]) > 0;
                    corners.AddRange(outward ? [a, b, c] : [a, c, b]);
                }
        return corners;
    }

    private List<int> Divide(IReadOnlyList<int> corners)
    {
        // Two triangles share each edge, so its middle is remembered and reused; otherwise points
        // would be doubled.
        var middles = new Dictionary<(int, int), int>();
        var finer = new List<int>(corners.Count * 4);
        for (var i = 0; i < corners.Count; i += 3)
        {
            int a = corners[i], b = corners[i + 1], c = corners[i + 2];
            int ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
            // Three corner triangles and the central one, all wound like their parent.
            finer.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
        }
        return finer;

        int Middle(int a, int b)
        {
            // Neighbouring triangles run along the edge in opposite directions, so the key is
            // sorted.
            var edge = a < b ? (a, b) : (b, a);
            if (!middles.TryGetValue(edge, out var middle))
            {
                middles[edge] = middle = _points.Count;
                _points.Add(Vector3.Normalize(_points[a] + _points[b]));
            }
            return middle;
        }
    }
}
