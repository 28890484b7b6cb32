/*
 * Builds a carousel in two layers: a fixed stone base on the workbench passed in, and a ride on
 * the separate workbench that AddMovingPart returns. Build draws the base and hands the second
 * bench to BuildRide, which adds the platform, the centre column, the horses and the roof. The
 * constants for radius, floor and height are shared by these steps, so the pieces keep meeting
 * when one of them changes.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Horses under a striped roof. The "Ride" is a moving part that rotates about y.</summary>
public static class Carousel
{
    /// <summary>
    /// Fields is even so that the two roof colours still alternate where the ring closes. With six
    /// horses, three coats and two lifts, no two horses share both coat and lift.
    /// </summary>
    private const int Horses = 6, Fields = 12;
    private const float Radius = 3.4f, Floor = 0.55f, Height = 3.3f;

    public static void Build(Workbench bench)
    {
        bench.Turned(Fields, Palette.Stone, new(Radius + 0.5f, -0.6f), new(Radius + 0.5f, 0.3f), new(Radius + 0.4f, 0.35f));
        bench.Disc(new(0, 0.35f, 0), Radius + 0.4f, Fields, "#E8D6BD");
        // Only what is drawn on the returned bench belongs to the part, so anything that should
        // turn has to go through BuildRide.
        BuildRide(bench.AddMovingPart("Ride", Vector3.Zero));
    }

    private static void BuildRide(Workbench bench)
    {
        bench.Turned(Fields, bench.Paint.Accent, new(Radius, 0.35f), new(Radius, Floor));
        bench.Disc(new(0, Floor, 0), Radius, Fields, Palette.Planks);
        bench.Turned(10, Palette.Trim, new(0.8f, Floor), new(0.7f, Floor + Height));
        Color[] coats = [Palette.Chalk, "#D9A273", "#B7C7D6"];
        // The outer frame turns by 60 degrees per horse; the inner one moves 2.5 out from the axis
        // and turns by 90, so the horse's long z axis lies along the ring.
        for (var i = 0; i < Horses; i++)
            using (bench.Place(0, Floor, 0, i * 360f / Horses))
            using (bench.Place(0, 0, Radius - 0.9f, 90))
                Horse(bench, coats[i % coats.Length], i % 2 * 0.35f);
        Roof(bench);
    }

    private static void Horse(Workbench bench, Color coat, float lift)
    {
        // Drawn before the lifted frame opens, so the pole keeps its place while the horse moves
        // up or down on it.
        bench.Box(Vector3.Zero, new(0.09f, Height, 0.09f), Palette.Gold);
        using (bench.Place(0, 0.5f + lift, 0))
        {
            bench.Box(new(0, 0.4f, 0), new(0.42f, 0.46f, 1.1f), coat, 0.14f);
            bench.Beam(new(0, 0.7f, 0.42f), new(0, 1.3f, 0.75f), 0.26f, 0.3f, coat);
            bench.Box(new(0, 1.1f, 0.9f), new(0.24f, 0.26f, 0.5f), coat);
            bench.Box(new(0, 0.84f, -0.05f), new(0.46f, 0.1f, 0.5f), bench.Paint.Accent);
            foreach (var (x, z, reach) in new[] { (-0.14f, 0.4f, 0.3f), (0.14f, 0.4f, 0.1f), (-0.14f, -0.4f, -0.1f), (0.14f, -0.4f, -0.3f) })
                bench.Beam(new(x, 0.45f, z), new(x, 0, z + reach), 0.13f, 0.13f, coat * 0.94f);
        }
    }

    private static void Roof(Workbench bench)
    {
        const float Rise = 1.9f, Valance = 0.5f;
        var top = new Vector3(0, Floor + Height + Rise, 0);
        for (var i = 0; i < Fields; i++)
        {
            var (a, b) = (OnRim(i), OnRim(i + 1));
            var outward = Vector3.Normalize((a + b) with { Y = 0 });
            // A roof line runs Radius out and Rise down; Rise outward plus Radius up is
            // perpendicular to it, which gives the normal.
            var slope = Vector3.Normalize(outward * Rise + Vector3.UnitY * Radius);
            var cloth = i % 2 == 0 ? bench.Paint.Accent : Palette.Trim;
            var drop = new Vector3(0, -Valance, 0);
            bench.Triangle(a, b, top, slope, cloth);
            // The same triangle with the opposite normal and a darker cloth forms the underside;
            // the valance below is doubled in the same way.
            bench.Triangle(a, b, top, -slope, cloth * 0.8f);
            bench.Quad(a, b, b + drop, a + drop, outward, i % 2 == 0 ? Palette.Gold : cloth);
            bench.Quad(a, b, b + drop, a + drop, -outward, cloth * 0.8f);
        }
        bench.Ball(top, new(0.26f), Palette.Gold);

        static Vector3 OnRim(int i)
        {
            // The remainder makes corner 12 the same point as corner 0, so the last field closes
            // on the first without a rounding gap.
            var (sin, cos) = MathF.SinCos(i % Fields * MathF.Tau / Fields);
            return new(cos * (Radius + 0.3f), Floor + Height, sin * (Radius + 0.3f));
        }
    }
}
