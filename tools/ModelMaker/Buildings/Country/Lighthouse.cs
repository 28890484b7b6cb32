/*
 * Builds a lighthouse: a stone foot, a tapering tower of coloured rings, the lantern on top and a
 * hut beside it. The tower starts at 0.7 and is Height tall, and the rings, the windows and the
 * lantern's place all rely on that. BuildLantern runs inside a Place scope, so its heights count
 * from the tower's top at 13.7.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Red and white rings, a gallery and a lantern, with the keeper's hut at the foot.</summary>
public static class Lighthouse
{
    private const int Sides = 14, Rings = 5;
    private const float Height = 13, FootRadius = 2.5f, TopRadius = 1.6f;
    private static readonly Body _hut = new(Width: 4.6f, Depth: 4, Height: 3);

    public static void Build(Workbench bench)
    {
        bench.Turned(Sides, Palette.Stone, new(FootRadius + 0.9f, -1.2f), new(FootRadius + 0.7f, 0.7f), new(FootRadius, 0.8f));
        for (var i = 0; i < Rings; i++)
        {
            // The cast keeps the division from being done in integers, which would make from 0 for
            // all rings. Ring 1 runs from 0.2 to 0.4: heights 3.3 to 5.9, radii 2.32 to 2.14.
            float from = (float)i / Rings, to = (i + 1f) / Rings;
            bench.Turned(
                Sides, i % 2 == 0 ? bench.Paint.Wall : bench.Paint.Accent,
                new(float.Lerp(FootRadius, TopRadius, from), 0.7f + from * Height), new(float.Lerp(FootRadius, TopRadius, to), 0.7f + to * Height));
        }
        using (bench.OnWall(0, FootRadius - 0.05f))
            bench.Door(0, 1.2f, 2.2f, canopy: false, threshold: 0.7f);
        foreach (var (yaw, y) in new[] { (0, 5.6f), (-70, 7.6f), (0, 10), (120, 6), (180, 9) })
            using (bench.OnWall(yaw, float.Lerp(FootRadius, TopRadius, (y - 0.2f) / Height) - 0.02f))
                bench.Window(0, y, 0.8f, 1.2f, columns: 1);
        using (bench.Place(0, 0.7f + Height, 0))
            BuildLantern(bench);
        using (bench.Place(3.6f, 0, 1.4f))
        {
            bench.Walls(_hut);
            bench.GableRoof(_hut, 2.4f, 0.4f, 0.5f);
            using (bench.OnWall(Side.Front, _hut))
                bench.Window(0.3f, 1.1f, 1.5f, 1.3f, WindowStyle.FlowerBox);
            bench.FillWithWindows(_hut, 1, 0, Side.Right, Side.Back);
        }
    }

    private static void BuildLantern(Workbench bench)
    {
        const int Posts = 8;
        // The profile ends at radius 0, which closes the gallery floor.
        bench.Turned(Sides, Palette.Trim, new(TopRadius, -0.4f), new(TopRadius + 0.7f, 0), new(TopRadius + 0.7f, 0.2f), new(0, 0.21f));
        // The last railing asks for point 8, which OnGallery wraps to point 0, closing the ring.
        for (var i = 0; i < Posts; i++)
            bench.Railing(OnGallery(i), OnGallery(i + 1), Palette.Iron);
        using (bench.MadeOf(Surface.Glass, 0.4f, 0.5f))
            bench.Turned(8, "#CFE8E4", new(1.05f, 0.2f), new(1.05f, 2.1f));
        // The light is a shell 0.02 outside the glass, since the glass would otherwise cover it.
        using (bench.MadeOf(Surface.Glow, 0.6f))
            bench.Turned(8, "#FFE7A0", new(1.07f, 0.9f), new(1.07f, 1.5f));
        bench.RoundRoof(10, new(1, 2.05f), new(1.4f, 2.1f), new(1, 2.8f), new(0.2f, 3.4f), new(0, 3.9f));
        bench.Ball(new(0, 4, 0), new(0.18f), Palette.Gold);

        static Vector3 OnGallery(int i)
        {
            var (sin, cos) = MathF.SinCos(i % Posts * MathF.Tau / Posts);
            return new(cos * (TopRadius + 0.6f), 0.2f, sin * (TopRadius + 0.6f));
        }
    }
}
