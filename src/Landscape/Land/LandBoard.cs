/*
 * Builds the rim of the board as a ring of quads around the land's outline. Build places posts
 * along the outline, pushed out by the overhang, and joins each to the next with three strips:
 * flat top, bevel and side. There is no underside, and the top reaches only 4 inwards from the
 * posts.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>Builds the wooden board under a piece of land.</summary>
internal static class LandBoard
{
    private const float Overhang = 1.1f;
    /// <summary>
    /// Measured from the top and including the bevel, so the upright side is 1.25 high.
    /// </summary>
    private const float Thickness = 1.5f;
    private const float Bevel = 0.25f;
    private const float Step = 2f;

    private static readonly LandPaint _wood = new(LandMaterial.Wood, "#D9B589");

    public static void Build(Spline outline, float top, MeshBuffer target)
    {
        // One post per 2 of length, so 101 gives 50; at least three are needed to enclose an area.
        var count = Math.Max((int)(outline.Length / Step), 3);
        for (var i = 0; i < count; i++)
        {
            var (a, outA) = Post(outline, i, count);
            // The remainder leads the last post back to the first, which closes the ring.
            var (b, outB) = Post(outline, (i + 1) % count, count);
            Strip(-4f, top, Vector3.Zero, -Bevel, top, Vector3.Zero);
            Strip(-Bevel, top, Vector3.Zero, 0f, top - Bevel, Vector3.One);
            Strip(0f, top - Bevel, Vector3.One, 0f, top - Thickness, Vector3.One);

            // Adds a strip between two profile points; the side weights blend the normal from up to outward.
            void Strip(float fromOut, float fromHeight, Vector3 fromSide, float toOut, float toHeight, Vector3 toSide) =>
                target.AddQuad(
                    Corner(a, outA, fromOut, fromHeight, fromSide), Corner(b, outB, fromOut, fromHeight, fromSide),
                    Corner(b, outB, toOut, toHeight, toSide), Corner(a, outA, toOut, toHeight, toSide));
        }

        // A side of zero gives an upward normal and one gives an outward normal, so the bevel is
        // shaded as a rounded edge.
        int Corner(Vector3 position, Vector3 outward, float distance, float height, Vector3 side) => target.Add(
            (position + outward * distance) with { Y = height }, outward * side + Vectors.Up * (Vector3.One - side),
            _wood.Color, (float)_wood.Material);
    }

    private static (Vector3 Position, Vector3 Outward) Post(Spline outline, int index, int count)
    {
        var (position, outward) = RoundedPolygon.Sample(outline, index, count);
        return (position + outward * Overhang, outward);
    }
}
