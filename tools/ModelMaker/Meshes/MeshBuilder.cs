using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>
/// Collects vertex-coloured triangles and welds identical vertices. Geometry uses the transform and surface of the enclosing
/// `using` scopes. Coordinates are left-handed, y up, in metres.
/// </summary>
public class MeshBuilder
{
    private readonly Dictionary<Vertex, int> _known = [];
    private readonly List<Vertex> _vertices = [];
    private readonly List<int> _indices = [];
    private readonly List<SolidBox> _solids = [];
    private Matrix4x4 _placement = Matrix4x4.Identity;
    private Surface _surface;
    private Vector2 _details;

    public IReadOnlyList<Vertex> Vertices => _vertices;

    /// <summary>Three indices per triangle, clockwise as seen from the front.</summary>
    public IReadOnlyList<int> Indices => _indices;

    public int Triangles => _indices.Count / 3;

    /// <summary>Scope that translates geometry and rotates it clockwise as seen from above.</summary>
    public BuilderScope Place(float x, float y, float z, float yaw = 0, float scale = 1) => Place(
        Matrix4x4.CreateScale(scale)
        * Matrix4x4.CreateRotationY(float.DegreesToRadians(yaw))
        * Matrix4x4.CreateTranslation(x, y, z));

    public BuilderScope Place(Matrix4x4 local)
    {
        var scope = new BuilderScope(this, _placement, _surface, _details);
        _placement = local * _placement;
        return scope;
    }

    /// <summary>Scope that sets the surface type.</summary>
    public BuilderScope MadeOf(Surface surface, float detail = 0, float secondDetail = 0)
    {
        var scope = new BuilderScope(this, _placement, _surface, _details);
        _surface = surface;
        _details = new Vector2(detail, secondDetail);
        return scope;
    }

    public int Corner(Vector3 position, Vector3 normal, Color color)
    {
        return Weld(Vertex.Rounded(
            Vector3.Transform(position, _placement),
            Vector3.Normalize(Vector3.TransformNormal(normal, _placement)),
            color, _surface, _details));
    }

    /// <summary>A triangle whose winding is chosen to match its normals.</summary>
    public void Triangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_vertices[b].Position - _vertices[a].Position, _vertices[c].Position - _vertices[a].Position);
        var outward = _vertices[a].Normal + _vertices[b].Normal + _vertices[c].Normal;
        if (Vector3.Dot(face, outward) >= 0)
            OrderedTriangle(a, b, c);
        else
            OrderedTriangle(a, c, b);
    }

    /// <summary>A triangle that is already wound clockwise; its normals may point anywhere.</summary>
    public void OrderedTriangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_vertices[b].Position - _vertices[a].Position, _vertices[c].Position - _vertices[a].Position);
        if (face.LengthSquared() > 1e-10f) _indices.AddRange([a, b, c]);
    }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color color) =>
        Triangle(Corner(a, normal, color), Corner(b, normal, color), Corner(c, normal, color));

    /// <summary>A two-sided triangle, for a blade of grass or a sail.</summary>
    public void Sheet(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color color, Color tip)
    {
        int first = Corner(a, normal, color), second = Corner(b, normal, color), third = Corner(c, normal, tip);
        OrderedTriangle(first, second, third);
        OrderedTriangle(first, third, second);
    }

    /// <summary>A quad; the vertices are in order around its edge.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color color) =>
        Quad(a, b, c, d, normal, color, color);

    /// <summary>A quad with one colour along the edge a-b and another along c-d.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color lower, Color upper) =>
        Quad(Corner(a, normal, lower), Corner(b, normal, lower), Corner(c, normal, upper), Corner(d, normal, upper));

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>Registers a box, given by its centre, as an occluder for hidden-triangle removal.</summary>
    public void FillRoom(Vector3 centre, Vector3 half, float bevel) =>
        _solids.Add(SolidBox.Placed(Matrix4x4.CreateTranslation(centre) * _placement, half, bevel));

    /// <summary>Removes triangles inside an occluder box, such as the backs of window frames: about a tenth of a house.</summary>
    /// <param name="onLevelGround">Also removes triangles entirely at or below y = 0.</param>
    public void DropHiddenTriangles(bool onLevelGround = false)
    {
        var hiders = new HashSet<int>[_vertices.Count];
        for (var i = 0; i < hiders.Length; i++)
            hiders[i] = [.. Enumerable.Range(0, _solids.Count).Where(solid => _solids[solid].Contains(_vertices[i].Position))];

        // A box is convex: if all three vertices are inside, so is the triangle.
        var seen = _indices.Chunk(3).Where(corners =>
            !hiders[corners[0]].Any(solid => hiders[corners[1]].Contains(solid) && hiders[corners[2]].Contains(solid)));
        if (onLevelGround) seen = seen.Where(corners => corners.Any(corner => _vertices[corner].Position.Y > 0.001f));
        var (oldIndices, oldVertices) = (seen.SelectMany(corners => corners).ToArray(), _vertices.ToArray());
        _indices.Clear();
        _vertices.Clear();
        _known.Clear();
        foreach (var index in oldIndices)
            _indices.Add(Weld(oldVertices[index]));
    }

    /// <summary>Moves the finished mesh by a rigid transform.</summary>
    public void TransformVertices(Matrix4x4 transform)
    {
        _known.Clear();
        for (var i = 0; i < _vertices.Count; i++)
        {
            var vertex = _vertices[i];
            _vertices[i] = vertex with
            {
                Position = Vector3.Transform(vertex.Position, transform),
                Normal = Vector3.TransformNormal(vertex.Normal, transform),
            };
        }
    }

    private int Weld(Vertex vertex)
    {
        if (!_known.TryGetValue(vertex, out var index))
        {
            _known[vertex] = index = _vertices.Count;
            _vertices.Add(vertex);
        }
        return index;
    }

    internal void Restore(Matrix4x4 placement, Surface surface, Vector2 details) =>
        (_placement, _surface, _details) = (placement, surface, details);
}
