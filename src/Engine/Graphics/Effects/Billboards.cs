using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Helpers for billboards: every effect draws instances of one shared quad.</summary>
internal static class Billboards
{
    private static readonly HostValue<Mesh> _quad = new(static () => new Mesh
    {
        Name = "Square",
        Positions = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        Uv0 = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Parts = [[0, 1, 2, 0, 2, 3]],
    });

    public static Mesh Quad => _quad.Value;

    public static Material NewMaterial(Texture? texture, bool isRibbon = false)
    {
        var material = new Material(StandardShaders.Get("Particle")) { Queue = DrawQueue.Transparent, CastsShadow = false };
        material.Values.SetTexture("_MainTex", texture);
        if (texture is null) material.Keywords.Add(isRibbon ? "RIBBON" : "DOT");
        return material;
    }

    /// <summary>The matrix that maps the unit quad to a centre and two edge vectors.</summary>
    public static Matrix4x4 Place(Vector3 center, Vector3 right, Vector3 up) => new(
        right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, 0, 0, 0, 0, center.X, center.Y, center.Z, 1);
}
