/*
 * Each method adds boxes, balls and faces to the workbench it is given and keeps nothing between
 * calls. A straight piece fills z from 0 to PieceLength and brings no posts, so a fence alternates
 * pieces with the matching post. The picket and meadow pieces, near and far, share Rails; only the
 * near picket piece adds boards, through Picket. A box is placed by the middle of its base, so
 * posts and plinths that start at y -0.3 reach below the ground.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>
/// Fences come as posts, which stand on their origin, and as straight pieces, which run from their origin 2 m along +z and
/// may be stretched that way. "Far" pieces are for the distance.
/// </summary>
public static class Fences
{
    public const float PieceLength = 2;

    private static readonly Color _meadowWood = "#F6E9D3";

    public static void PicketPiece(Workbench bench)
    {
        // The half step puts pickets at z 0.25, 0.75, 1.25 and 1.75, so their spacing of 0.5 runs
        // on across a joint and none lands on a post.
        const int Pickets = 4;
        Rails(bench, 0.4f, 0.42f, 0.07f, 0.12f);
        for (var i = 0; i < Pickets; i++)
            Picket(bench, (i + 0.5f) * PieceLength / Pickets);
    }

    public static void PicketPieceFar(Workbench bench) => Rails(bench, 0.38f, 0.46f, 0.09f, 0.26f);

    public static void PicketPost(Workbench bench)
    {
        bench.Box(new(0, -0.3f, 0), new(0.24f, 1.6f, 0.24f), Palette.Trim);
        bench.Ball(new(0, 1.36f, 0), new(0.15f), Palette.Trim, 0);
    }

    /// <summary>Two rails, for meadows.</summary>
    public static void RailPiece(Workbench bench) => Rails(bench, 0.55f, 0.5f, 0.12f, 0.2f);

    public static void RailPost(Workbench bench) => bench.Box(new(0, -0.3f, 0), new(0.34f, 1.75f, 0.34f), _meadowWood, 0.07f);

    public static void RailPostFar(Workbench bench) => bench.Box(new(0, -0.3f, 0), new(0.32f, 1.75f, 0.32f), _meadowWood, 0);

    public static void IronPiece(Workbench bench)
    {
        const int Bars = 6;
        bench.Box(new(0, -0.3f, PieceLength / 2), new(0.34f, 0.6f, PieceLength), Palette.Stone, 0.04f);
        for (var rail = 0; rail < 2; rail++)
            bench.Box(new(0, 0.5f + rail * 0.75f, PieceLength / 2), new(0.07f, 0.08f, PieceLength), Palette.Iron);
        for (var i = 0; i < Bars; i++)
            bench.Box(new(0, 0.3f, (i + 0.5f) * PieceLength / Bars), new(0.06f, 1.2f, 0.06f), Palette.Iron);
    }

    public static void IronPost(Workbench bench)
    {
        bench.Box(new(0, -0.3f, 0), new(0.46f, 1.9f, 0.46f), Palette.Stone, 0.06f);
        bench.Ball(new(0, 1.75f, 0), new(0.22f), Palette.Stone * 1.06f);
    }

    private static void Rails(Workbench bench, float lowest, float distance, float width, float height)
    {
        // The lower rail has its middle at lowest: 0.4 with height 0.12 spans 0.34 to 0.46. Width
        // also picks the colour, so a picket rail made wider than 0.1 would turn to meadow wood.
        for (var i = 0; i < 2; i++)
            bench.Box(
                new(0, lowest - height / 2 + i * distance, PieceLength / 2), new(width, height, PieceLength),
                width > 0.1f ? _meadowWood : Palette.Trim);
    }

    private static void Picket(Workbench bench, float z)
    {
        const float HalfWidth = 0.1f, HalfDepth = 0.05f, Shoulder = 1, Tip = 1.16f;
        bench.Box(new(0, 0.08f, z), new(HalfDepth * 2, Shoulder - 0.08f, HalfWidth * 2), Palette.Trim);
        for (var side = -1; side <= 1; side += 2)
        {
            var x = side * HalfDepth;
            bench.Triangle(new(x, Shoulder, z - HalfWidth), new(x, Shoulder, z + HalfWidth), new(x, Tip, z), new(side, 0, 0), Palette.Trim);
            // The normal is the slope's direction turned by a right angle: 0.1 up and 0.16
            // sideways, for a slope that rises 0.16 over 0.1.
            bench.Quad(
                new(-HalfDepth, Shoulder, z + side * HalfWidth), new(HalfDepth, Shoulder, z + side * HalfWidth), new(HalfDepth, Tip, z),
                new(-HalfDepth, Tip, z),
                Vector3.Normalize(new(0, HalfWidth, side * (Tip - Shoulder))), Palette.Trim);
        }
    }
}
