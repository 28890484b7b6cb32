using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Walls, their trim, and a local coordinate system for each side.</summary>
public static class Masonry
{
    // The base reaches below the ground, so that a house on a slope has no gap under it.
    private const float BaseDepth = 1.2f;

    /// <summary>Scope with the wall's local coordinates: x along it, y up, -z away from it.</summary>
    public static BuilderScope OnWall(this Workbench bench, Side side, Body body) => bench.OnWall((float)side, body.Reach(side));

    public static BuilderScope OnWall(this Workbench bench, float yaw, float reach) => bench.Place(
        Matrix4x4.CreateTranslation(0, 0, -reach) * Matrix4x4.CreateRotationY(float.DegreesToRadians(yaw)));

    /// <summary>Walls on a stone base, with pale corner stones.</summary>
    public static void Walls(this Workbench bench, Body body, float plinth = 0.55f, bool corners = true, Color? wall = null)
    {
        bench.Box(new(0, -BaseDepth, 0), new(body.Width + 0.3f, plinth + BaseDepth, body.Depth + 0.3f), Palette.Stone, 0.1f);
        bench.Box(new(0, plinth - 0.1f, 0), new(body.Width, body.Height - plinth + 0.1f, body.Depth), wall ?? bench.Paint.Wall);
        if (!corners) return;
        const float Inset = 0.13f, Size = 0.42f;
        for (var x = -1; x <= 1; x += 2)
            for (var z = -1; z <= 1; z += 2)
                bench.Box(
                    new(x * (body.Width / 2 - Inset), plinth - 0.05f, z * (body.Depth / 2 - Inset)),
                    new(Size, body.Height - plinth, Size), Palette.Trim);
    }

    /// <summary>A pale band round the whole body, its lower edge at that height.</summary>
    public static void Band(this Workbench bench, Body body, float y, float thickness = 0.28f, float overhang = 0.13f) =>
        bench.Box(new(0, y, 0), new(body.Width + overhang * 2, thickness, body.Depth + overhang * 2), Palette.Trim, 0.07f);

    /// <summary>Dark beams over a plastered wall: posts at equal distances, rails below and above, a brace at each end.</summary>
    public static void Timbers(this Workbench bench, float width, float y, float height, int fields, Color timber)
    {
        const float Thickness = 0.24f;
        var depth = new Vector3(0, 0, -0.05f);
        for (var i = 0; i <= fields; i++)
            bench.Box(new(-width / 2 + i * width / fields, y, -0.05f), new(Thickness, height, 0.16f), timber);
        foreach (var rail in new[] { y, y + height - Thickness })
            bench.Box(new(0, rail, -0.06f), new(width + Thickness, Thickness, 0.18f), timber);
        for (var end = -1; end <= 1; end += 2)
            bench.Beam(
                new Vector3(end * width / 2, y + height * 0.95f, 0) + depth,
                new Vector3(end * (width / 2 - width / fields), y + height * 0.05f, 0) + depth, 0.16f, Thickness, timber);
    }
}
