using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>Adds flat-shaded faces to a mesh, for rock and masonry.</summary>
internal static class Facets
{
    /// <param name="outward">Any direction on the visible side of the face.</param>
    public static void AddFacet(this MeshBuffer target, LandPaint paint, Vector3 outward, Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = NormalOf(a, b, c, outward);
        if (normal == Vector3.Zero) return;
        target.AddTriangle(target.Add(a, normal, paint), target.Add(b, normal, paint), target.Add(c, normal, paint));
    }

    /// <summary>Adds a quad from four corners in perimeter order.</summary>
    public static void AddFacet(this MeshBuffer target, LandPaint paint, Vector3 outward, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var normal = NormalOf(Vector3.Zero, c - a, d - b, outward);
        if (normal == Vector3.Zero) return;
        target.AddQuad(target.Add(a, normal, paint), target.Add(b, normal, paint), target.Add(c, normal, paint), target.Add(d, normal, paint));
    }

    /// <summary>Adds an upright square post without a bottom face, facing a horizontal direction.</summary>
    public static void AddPost(this MeshBuffer target, LandPaint paint, Vector3 foot, Vector3 forward, float width, float height)
    {
        var up = Vectors.Up * height;
        var top = foot + up;
        var (ahead, aside) = (forward * (width / 2), Vector3.Cross(Vectors.Up, forward) * (width / 2));
        target.AddFacet(paint, Vectors.Up, top + ahead + aside, top + ahead - aside, top - ahead - aside, top - ahead + aside);
        for (var side = 0; side < 4; side++)
        {
            target.AddFacet(paint, ahead, foot + ahead - aside, foot + ahead + aside, top + ahead + aside, top + ahead - aside);
            (ahead, aside) = (aside, -ahead);
        }
    }

    /// <summary>Adds a vertex that the grass shader treats as dry, unmown land.</summary>
    public static int Add(this MeshBuffer target, Vector3 position, Vector3 normal, LandPaint paint) =>
        target.Add(position, normal, paint.Color, (float)paint.Material, new Vector2(LandShape.Far, 10f));

    public static Vector3 NormalOf(Vector3 a, Vector3 b, Vector3 c, Vector3 outward)
    {
        var normal = Vectors.Normalize(Vector3.Cross(b - a, c - a));
        return Vector3.Dot(normal, outward) < 0f ? -normal : normal;
    }

    public static float Between(this Random random, float min, float max) => Floats.Lerp(min, max, random.NextSingle());
}
