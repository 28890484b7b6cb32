using System.Numerics;

namespace Korvex.Engine;

/// <summary>Collects painted triangles; equal corners are kept once.</summary>
public sealed class GroundMesh
{
    private readonly Dictionary<Corner, int> _known = [];
    private readonly List<Corner> _corners = [];
    private readonly List<int> _indices = [];

    /// <summary>What follows is made of this.</summary>
    public Surface Surface { get; set; }

    /// <summary>Two values that some surfaces read, such as the distance to the water.</summary>
    public Vector2 Details { get; set; }

    public int Add(Vector3 position, Vector3 normal, Color color) => Add(position, normal, color, Details);

    public int Add(Vector3 position, Vector3 normal, Color color, Vector2 details)
    {
        var corner = new Corner(position, normal, Vector4.Clamp(color.ToVector(), Vector4.Zero, Vector4.One), Surface, details);
        if (_known.TryGetValue(corner, out var index)) return index;
        _corners.Add(corner);
        return _known[corner] = _corners.Count - 1;
    }

    /// <summary>Its front is the side to which the corners' normals point.</summary>
    public void Triangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_corners[b].Position - _corners[a].Position, _corners[c].Position - _corners[a].Position);
        if (face.LengthSquared() < 1e-12f) return;
        var outward = _corners[a].Normal + _corners[b].Normal + _corners[c].Normal;
        if (Vector3.Dot(face, outward) >= 0) _indices.AddRange([a, b, c]);
        else _indices.AddRange([a, c, b]);
    }

    /// <summary>Four corners in order round the edge.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    public Mesh ToMesh(string name) => new()
    {
        Name = name,
        Positions = [.. _corners.Select(static c => c.Position)],
        Normals = [.. _corners.Select(static c => c.Normal)],
        Colors = [.. _corners.Select(static c => c.Color)],
        Uv0 = [.. _corners.Select(static c => new Vector2((int)c.Surface, 0))],
        Uv1 = [.. _corners.Select(static c => c.Details)],
        Parts = [[.. _indices]],
    };

    private readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector4 Color, Surface Surface, Vector2 Details);
}
