using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Gives a vertex its place on a rail: how far along it, from 0 to 1, and how many metres to its right.</summary>
public delegate Vector2 RailMapping(Vector3 position, float progress);

/// <summary>
/// Collects the flat pieces of a junction and finishes them for the node shader: it ties strips to their
/// <see cref="JunctionRail"/> and raises kerbs, sidewalks and grass above the asphalt.
/// </summary>
/// <param name="roads">The road type of each arm.</param>
public sealed class JunctionMesh(float boundsDistance, params RoadConfig[] roads)
{
    private const int NoRail = -1;
    private const int CrossingRail = -2;
    private const float LeastArea = 1e-5f;
    private const float UvTolerance = 1e-4f;

    // Arms that meet at 30 degrees, the sharpest angle allowed, end this many widened half widths from the centre.
    private const float LongestArm = 4.2f;

    private readonly List<(int FirstBuilder, int Rail, RailMapping? Mapping)> _sections = [(0, NoRail, null)];
    private readonly List<Vertex> _vertices = [];
    private readonly List<int> _triangles = [];
    private readonly List<int> _raisedTriangles = [];

    public MeshDataCollector Collector { get; } = new(boundsDistance);

    private VisualRoadTexture Atlas => roads[0].Atlas;

    /// <summary>The index of the arm that has the full weight.</summary>
    public static int ArmOf(Vector4 weight) => (int)Vector4.Dot(weight, new Vector4(0, 1, 2, 3));

    /// <summary>The strips submitted next follow the rail from this arm to the next one.</summary>
    public void BeginRail(int arm, RailMapping mapping) => _sections.Add((Collector.Builders.Count, arm, mapping));

    /// <summary>The bars submitted next follow their arm and disappear where it hides its zebra crossing.</summary>
    public void BeginCrossing() => _sections.Add((Collector.Builders.Count, CrossingRail, null));

    public void EndRail() => _sections.Add((Collector.Builders.Count, NoRail, null));

    public Mesh Build(string name)
    {
        var mesh = Collector.GetMesh(name);
        var firstVertex = 0;
        var firstIndex = 0;
        for (var builder = 0; builder < Collector.Builders.Count; builder++)
        {
            var (vertices, triangles) = Collector.Builders[builder].GetVertexCount();
            var (_, rail, mapping) = _sections.FindLast(section => section.FirstBuilder <= builder);
            AddPiece(ReadVertices(mesh, firstVertex, vertices, rail, mapping), mesh.Parts[0].AsSpan(firstIndex, 3 * triangles), firstVertex);
            firstVertex += vertices;
            firstIndex += 3 * triangles;
        }

        AddWalls();
        mesh.Positions = [.. _vertices.Select(static vertex => vertex.Position)];
        mesh.Normals = [.. _vertices.Select(static _ => Vectors.Up)];
        mesh.Colors = [.. _vertices.Select(static vertex => vertex.Weights)];
        mesh.Uv0 = [.. _vertices.Select(static vertex => vertex.Uv)];
        mesh.Uv1 = [.. _vertices.Select(static vertex => vertex.OnRail)];
        mesh.Uv2 = [.. _vertices.Select(static vertex => new Vector2(vertex.Rail, 0f))];
        mesh.Parts = [[.. _triangles, .. _raisedTriangles]];
        mesh.Bounds = GetBounds(mesh.Bounds);
        return mesh;
    }

    private static bool IsWithin(float u, Vector2 range) =>
        u >= MathF.Min(range.X, range.Y) - UvTolerance && u <= MathF.Max(range.X, range.Y) + UvTolerance;

    private Vertex[] ReadVertices(Mesh mesh, int first, int count, int rail, RailMapping? mapping)
    {
        var vertices = new Vertex[count];
        for (var i = first; i < first + count; i++)
        {
            var progress = Collector.Progress[i];
            var onRail = mapping is null || progress < 0f ? new Vector2(MeshDataCollector.NoProgress, 0f) : mapping(mesh.Positions[i], progress);
            vertices[i - first] = new Vertex(mesh.Positions[i], mesh.Uv0[i], mesh.Colors[i], onRail, rail);
        }

        return vertices;
    }

    // A piece's atlas band identifies its surface type.
    private void AddPiece(Vertex[] vertices, ReadOnlySpan<int> indices, int indexBase)
    {
        var u = vertices[0].Uv.X;
        if (IsWithin(u, Atlas.SidewalkUv) || IsWithin(u, Atlas.DarkGrassUv) || IsWithin(u, Atlas.BrightGrassUv))
        {
            Add(_raisedTriangles, Array.ConvertAll(vertices, vertex => Raise(vertex, 0f)), indices, indexBase);
            return;
        }

        Add(_triangles, vertices, indices, indexBase);
        if (IsWithin(u, Atlas.AsphaltSideUv)) Add(_raisedTriangles, CreateKerb(vertices), indices, indexBase);
    }

    /// <summary>A narrower, raised copy of a side strip along the edge that has the first value of its band.</summary>
    private Vertex[] CreateKerb(Vertex[] strip)
    {
        var kerb = new Vertex[strip.Length];
        var edgeSide = MathF.Abs(strip[0].Uv.X - Atlas.AsphaltSideUv.X) < UvTolerance ? 0 : 1;
        for (var row = 0; row < strip.Length; row += 2)
        {
            var edge = strip[row + edgeSide];
            var inner = strip[row + 1 - edgeSide];
            var share = Blend(edge.Weights, static atlas => atlas.KerbWidth) / BuildNodeMesh.AsphaltSideWidth;
            inner = inner with
            {
                Position = Vector3.Lerp(edge.Position, inner.Position, share),
                OnRail = edge.OnRail with { Y = Floats.Lerp(edge.OnRail.Y, inner.OnRail.Y, share) },
            };
            kerb[row + edgeSide] = Raise(edge with { Uv = edge.Uv with { X = Atlas.KerbUv.X } }, RoadCrossSection.KerbLip);
            kerb[row + 1 - edgeSide] = Raise(inner with { Uv = inner.Uv with { X = Atlas.KerbUv.Y } }, RoadCrossSection.KerbLip);
        }

        return kerb;
    }

    // A cap keeps half of its overlay offset: enough to cover the sidewalk it lies on, and still below the kerb.
    private Vertex Raise(Vertex vertex, float lip)
    {
        var height = vertex.Position.Y * 0.5f + Blend(vertex.Weights, static atlas => atlas.KerbHeight) + lip;
        return vertex with { Position = vertex.Position with { Y = height } };
    }

    private float Blend(Vector4 weights, Func<VisualRoadTexture, float> measure)
    {
        var sum = 0f;
        for (var arm = 0; arm < roads.Length; arm++) sum += weights[arm] * measure(roads[arm].Atlas);
        return sum;
    }

    private void Add(List<int> target, Vertex[] vertices, ReadOnlySpan<int> indices, int indexBase)
    {
        var shift = _vertices.Count - indexBase;
        _vertices.AddRange(vertices);
        for (var i = 0; i < indices.Length; i += 3)
        {
            ReadOnlySpan<int> triangle = [indices[i] + shift, indices[i + 1] + shift, indices[i + 2] + shift];

            // A cap's last segment wraps back along its diameter. It has no area, but would get a wall across the road.
            var origin = _vertices[triangle[0]].Position;
            var area = Vector3.Cross(_vertices[triangle[1]].Position - origin, _vertices[triangle[2]].Position - origin).Y;
            if (vertices[0].Rail >= 0 || MathF.Abs(area) > LeastArea) target.AddRange(triangle);
        }
    }

    /// <summary>Closes the outline of every raised piece down to the ground.</summary>
    private void AddWalls()
    {
        var edges = new List<(int From, int To)>();
        for (var i = 0; i < _raisedTriangles.Count; i++) edges.Add((_raisedTriangles[i], _raisedTriangles[i % 3 == 2 ? i - 2 : i + 1]));

        var known = edges.ToHashSet();
        var feet = new Dictionary<int, int>();
        foreach (var (from, to) in edges)
        {
            if (!known.Contains((to, from))) _triangles.AddRange(to, from, Foot(from), to, Foot(from), Foot(to));
        }

        int Foot(int top)
        {
            if (feet.TryGetValue(top, out var foot)) return foot;
            _vertices.Add(_vertices[top] with { Position = _vertices[top].Position with { Y = -RoadCrossSection.Lift } });
            return feet[top] = _vertices.Count - 1;
        }
    }

    // The shader stretches arms far beyond the reference layout, and culling must not drop a junction that is still in view.
    private Bounds GetBounds(Bounds reference)
    {
        var halfWidth = roads.Max(static road => road.HalfVisualWidth);
        var reach = (halfWidth + BuildNodeMesh.ExtraRadius) * (roads.Length == 1 ? 1f : LongestArm);
        return reference.Union(Bounds.Around(Vector3.Zero, new Vector3(2 * reach, 1f, 2 * reach)));
    }

    /// <param name="OnRail">See <see cref="RailMapping"/>. A negative x leaves the vertex to the arm matrices.</param>
    /// <param name="Rail">The rail of the vertex's piece; negative for one without.</param>
    private readonly record struct Vertex(Vector3 Position, Vector2 Uv, Vector4 Weights, Vector2 OnRail, int Rail);
}
