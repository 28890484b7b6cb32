using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>
/// Collects painted triangles and welds their equal corners. Everything is given in the place and the surface that the
/// enclosing `using` blocks name; the world is left-handed, y up, in metres.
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

    /// <summary>Three for each triangle, clockwise as seen from its front.</summary>
    public IReadOnlyList<int> Indices => _indices;

    public int Triangles => _indices.Count / 3;

    /// <summary>What follows stands there, turned clockwise as seen from above.</summary>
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

    /// <summary>What follows is made of this.</summary>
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

    /// <summary>A triangle whose front is the side to which its normals point.</summary>
    public void Triangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_vertices[b].Position - _vertices[a].Position, _vertices[c].Position - _vertices[a].Position);
        var outward = _vertices[a].Normal + _vertices[b].Normal + _vertices[c].Normal;
        if (Vector3.Dot(face, outward) >= 0)
            OrderedTriangle(a, b, c);
        else
            OrderedTriangle(a, c, b);
    }

    /// <summary>A triangle whose corners are known to run clockwise; the normals may be bent at will.</summary>
    public void OrderedTriangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_vertices[b].Position - _vertices[a].Position, _vertices[c].Position - _vertices[a].Position);
        if (face.LengthSquared() > 1e-10f) _indices.AddRange([a, b, c]);
    }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color color) =>
        Triangle(Corner(a, normal, color), Corner(b, normal, color), Corner(c, normal, color));

    /// <summary>A triangle without thickness that shows from both sides: a blade of grass, a sail.</summary>
    public void Sheet(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color color, Color tip)
    {
        int first = Corner(a, normal, color), second = Corner(b, normal, color), third = Corner(c, normal, tip);
        OrderedTriangle(first, second, third);
        OrderedTriangle(first, third, second);
    }

    /// <summary>Four corners in order round the edge.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color color) =>
        Quad(a, b, c, d, normal, color, color);

    /// <summary>Painted in one colour along the edge from a to b and in another along the edge from c to d.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 normal, Color lower, Color upper) =>
        Quad(Corner(a, normal, lower), Corner(b, normal, lower), Corner(c, normal, upper), Corner(d, normal, upper));

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>Remembers what the box that stands here hides; the point is its middle.</summary>
    public void FillRoom(Vector3 centre, Vector3 half, float bevel) =>
        _solids.Add(SolidBox.Placed(Matrix4x4.CreateTranslation(centre) * _placement, half, bevel));

    /// <summary>Drops the triangles that lie inside a box, such as the backs of window frames: a tenth of a house.</summary>
    /// <param name="onLevelGround">Also drops what lies wholly on or below y = 0.</param>
    public void DropHiddenTriangles(bool onLevelGround = false)
    {
        var hiders = new HashSet<int>[_vertices.Count];
        for (var i = 0; i < hiders.Length; i++)
            hiders[i] = [.. Enumerable.Range(0, _solids.Count).Where(solid => _solids[solid].Contains(_vertices[i].Position))];

        // A box has no hollows: with its three corners inside, the whole triangle is.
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
                Position = Vector3.Transform(vertex.Position, transform), Normal = Vector3.TransformNormal(vertex.Normal, transform),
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
