/*
 * Builds each piece around the origin, with the ground at y 0, by adding simple solids to the
 * given workbench. A box is placed by the middle of its base, and the pairs given to Turned are
 * radius and height along the outline. Place and MadeOf hold until their using ends, so what is
 * drawn inside takes that position or surface. The two lamps share Lantern, while the other pieces
 * stand alone. The flower bed also draws on bench.Random and the planter on bench.Season, so their
 * look depends on the bench.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>Street furniture for pavements and squares.</summary>
public static class Furniture
{
    private const float GlowByDay = 0.25f;
    private static readonly Color _lampLight = "#FFEBB5";

    public static void Lamp(Workbench bench)
    {
        // The pole runs up to 4.1, inside the lantern's foot plate, which spans 4.05 to 4.17; a
        // change of one height needs the other.
        bench.Turned(8, Palette.Iron, new(0.3f, 0), new(0.3f, 0.3f), new(0.12f, 0.45f), new(0.09f, 4.1f));
        Lantern(bench, new(0, 4.05f, 0));
    }

    /// <summary>Two lanterns on arms, for squares.</summary>
    public static void DoubleLamp(Workbench bench)
    {
        bench.Turned(8, Palette.Iron, new(0.34f, 0), new(0.34f, 0.35f), new(0.13f, 0.5f), new(0.1f, 4.3f));
        // The arm spans 4.1 to 4.22, so lanterns set at 4.16 sink into it instead of hovering. The
        // gold ball reaches down to 4.24 and hides the pole's end at 4.3.
        bench.Box(new(0, 4.1f, 0), new(2, 0.12f, 0.12f), Palette.Iron);
        bench.Ball(new(0, 4.4f, 0), new(0.16f), Palette.Gold, 0);
        foreach (var x in new[] { -0.95f, 0.95f })
            Lantern(bench, new(x, 4.16f, 0));
    }

    public static void Bench(Workbench bench)
    {
        for (var i = 0; i < 3; i++)
            bench.Box(new(0, 0.5f, -0.25f + i * 0.24f), new(2.2f, 0.1f, 0.19f), Palette.Wood);
        // The backrest is on the +z side, so whoever sits here looks to -z, as in the bus stop.
        for (var i = 0; i < 2; i++)
            bench.Box(new(0, 0.82f + i * 0.27f, 0.36f), new(2.2f, 0.19f, 0.09f), Palette.Wood);
        foreach (var x in new[] { -0.85f, 0.85f })
        {
            bench.Box(new(x, 0, 0), new(0.12f, 0.5f, 0.6f), Palette.Iron);
            bench.Box(new(x, 0.5f, 0.42f), new(0.12f, 0.75f, 0.1f), Palette.Iron);
        }
    }

    /// <summary>A striped parasol over a round table with three stools.</summary>
    public static void Parasol(Workbench bench)
    {
        // Keep this even: the stripes alternate by index, and with an odd number the last field
        // would have the same colour as the first beside it.
        const int Fields = 8;
        const float Rim = 1.7f, RimHeight = 2.3f, TopHeight = 3.05f;
        bench.Turned(6, Palette.Trim, new(0.07f, 0), new(0.06f, 2.9f));
        var (top, drop) = (new Vector3(0, TopHeight, 0), new Vector3(0, -0.25f, 0));
        for (var i = 0; i < Fields; i++)
        {
            var (a, b) = (OnRim(i), OnRim(i + 1));
            var outward = Vector3.Normalize((a + b) with { Y = 0 });
            // At right angles to a line that climbs from the rim to the top: 1.7 inwards and 0.75
            // up gives a normal of 0.75 outwards and 1.7 up.
            var slope = Vector3.Normalize(outward * (TopHeight - RimHeight) + Vector3.UnitY * Rim);
            var cloth = i % 2 == 0 ? bench.Paint.Accent : Palette.Trim;
            bench.Triangle(a, b, top, slope, cloth);
            // The cloth has no thickness. Each face is therefore drawn a second time with the
            // opposite normal, and darker, to be seen from below and within.
            bench.Triangle(a, b, top, -slope, cloth * 0.8f);
            bench.Quad(a, b, b + drop, a + drop, outward, cloth);
            bench.Quad(a, b, b + drop, a + drop, -outward, cloth * 0.8f);
        }
        bench.Turned(10, Palette.Trim, new(0.5f, 0.85f), new(0.52f, 0.95f), new(0, 0.96f));
        for (var i = 0; i < 3; i++)
        {
            // Steps of 2.1 radians are close to a third of a turn, so the stools stand at about
            // 0.5, 2.6 and 4.7 radians.
            var (sin, cos) = MathF.SinCos(i * 2.1f + 0.5f);
            bench.Box(new(cos * 1.05f, 0, sin * 1.05f), new(0.46f, 0.55f, 0.46f), Palette.Wood, 0.1f);
        }

        static Vector3 OnRim(int i)
        {
            // The remainder makes corner 8 the very same point as corner 0, so the last field
            // closes the ring without a rounding gap.
            var (sin, cos) = MathF.SinCos(i % Fields * MathF.Tau / Fields);
            return new(cos * Rim, RimHeight, sin * Rim);
        }
    }

    public static void Fountain(Workbench bench)
    {
        const float Basin = 2.7f;
        bench.Turned(20, Palette.Stone, new(3.2f, -0.2f), new(3.2f, 0.7f), new(3, 0.85f), new(Basin, 0.85f), new(2.65f, 0.3f));
        // At height 0.6 the basin's inner wall has a radius of about 2.68, so a disc of 2.7 ends
        // within the stone and leaves no slit at the edge.
        using (bench.MadeOf(Surface.Water, -2))
            bench.Disc(new(0, 0.6f, 0), Basin, 20, "#7CC6C9");
        bench.Turned(16, Palette.Stone, new(0.55f, 0), new(0.3f, 0.9f), new(0.3f, 1.7f), new(1.25f, 2), new(1.3f, 2.2f), new(0.9f, 2.12f), new(0, 2.1f));
        // Starts at 2, below the middle of the lower bowl at 2.1, so the joint is hidden; the jet
        // starts inside the upper bowl in the same way.
        bench.Turned(12, Palette.Stone, new(0.2f, 2), new(0.16f, 2.8f), new(0.5f, 3), new(0.4f, 3.08f), new(0, 3.04f));
        using (bench.MadeOf(Surface.Glow, 0.35f))
            bench.Turned(6, "#EAF8F8", new(0.1f, 3), new(0.12f, 3.7f), new(0.02f, 3.9f));
    }

    public static void FlowerBed(Workbench bench)
    {
        const int Columns = 5, Rows = 2;
        Color[] blossoms = ["#F2786B", "#FFD36B", "#F7B0C0", "#FFFFFF", "#B79AD6"];
        bench.Box(new(0, -0.2f, 0), new(2.8f, 0.4f, 1.2f), Palette.Stone, 0.08f, Palette.Earth);
        // The cast cuts the draw down to a whole index. This draw comes before those for
        // brightness, so moving it changes which numbers the blossoms get.
        var first = (int)bench.Random.Between(0, blossoms.Length);
        using (bench.MadeOf(Surface.Blade))
            for (var column = 0; column < Columns; column++)
                for (var row = 0; row < Rows; row++)
                {
                    // Halving the column gives steps 0, 0, 1, 1, 2, so a bed shows three
                    // successive colours of the five; the remainder wraps past the end of the
                    // list.
                    var blossom = blossoms[(first + column / 2) % blossoms.Length] * bench.Random.Between(0.96f, 1);
                    // The 2 and 0.5 centre five columns and two rows, giving x from -1.04 to 1.04,
                    // and must change along with Columns and Rows. Faces that look clearly
                    // downwards get the stalk colour.
                    bench.Lump(
                        new((column - 2) * 0.52f, 0.28f, (row - 0.5f) * 0.5f), new(0.26f, 0.22f, 0.26f), 0, 0, 0,
                        (_, normal) => normal.Y > -0.2f ? blossom : Palette.Stalk);
                }
    }

    /// <summary>A wooden tub with a small clipped bush.</summary>
    public static void Planter(Workbench bench)
    {
        bench.Turned(8, Palette.Wood, new(0.42f, 0), new(0.55f, 0.6f), new(0.46f, 0.62f), new(0, 0.56f));
        // The normal's height, -1 to 1, becomes a blend of 0.1 to 0.9 below, so the bush shades
        // from the low colour to the top one without reaching either in full.
        var leaves = Palette.Leaves(bench.Season);
        using (bench.MadeOf(Surface.Foliage))
            bench.Lump(new(0, 1.05f, 0), new(0.6f, 0.62f, 0.6f), 1, 0.08f, 3, (_, normal) => leaves.Low.Towards(leaves.Top, normal.Y * 0.4f + 0.5f));
    }

    public static void LetterBox(Workbench bench)
    {
        bench.Box(Vector3.Zero, new(0.14f, 1, 0.14f), Palette.Wood);
        bench.Box(new(0, 1, 0), new(0.42f, 0.42f, 0.62f), bench.Paint.Accent, 0.07f);
    }

    public static void Laundry(Workbench bench)
    {
        Color[] clothes = ["#FFFFFF", "#8FB9C9", "#F3B7A2", "#FFFFFF"];
        foreach (var x in new[] { -1.8f, 1.8f })
            bench.Box(new(x, 0, 0), new(0.13f, 2, 0.13f), Palette.Trim);
        bench.Beam(new(-1.8f, 1.9f, 0), new(1.8f, 1.9f, 0), 0.05f, 0.05f, Palette.Trim);
        // Each cloth ends at 1.87, just under the line at 1.9. The step of 0.82 leaves 0.2 between
        // cloths 0.62 wide.
        for (var i = 0; i < clothes.Length; i++)
            bench.Box(new(-1.25f + i * 0.82f, 0.95f, 0), new(0.62f, 0.92f, 0.06f), clothes[i]);
    }

    /// <summary>A glass shelter with a bench; the open side faces -z, towards the kerb.</summary>
    public static void BusStop(Workbench bench)
    {
        // Only the roof and the height of the posts follow these sizes. The places of the posts,
        // the glass and the seat are figures of their own and must be changed with them.
        var body = new Body(4, 1.6f, 2.6f);
        foreach (var (x, z) in new[] { (-1.9f, 0.7f), (1.9f, 0.7f), (-1.9f, -0.7f), (1.9f, -0.7f) })
            bench.Box(new(x, 0, z), new(0.14f, body.Height, 0.14f), Palette.Iron);
        bench.Box(new(0, body.Height, 0), new(body.Width + 0.4f, 0.22f, body.Depth + 0.5f), bench.Paint.Accent, 0.06f);
        bench.Box(new(0, 0.5f, 0.35f), new(3.2f, 0.12f, 0.5f), Palette.Wood);
        foreach (var x in new[] { -1.3f, 1.3f })
            bench.Box(new(x, 0, 0.35f), new(0.12f, 0.5f, 0.4f), Palette.Iron);
        using (bench.MadeOf(Surface.Glass, -1, 0.8f))
        {
            bench.Box(new(0, 0.3f, 0.72f), new(3.7f, 2.1f, 0.06f), "#BFE0DC");
            foreach (var x in new[] { -1.9f, 1.9f })
                bench.Box(new(x, 0.3f, 0), new(0.06f, 2.1f, 1.2f), "#BFE0DC");
        }
        bench.Box(new(2.9f, 0, -0.5f), new(0.12f, 2.9f, 0.12f), Palette.Iron);
        bench.Box(new(2.9f, 2.5f, -0.5f), new(0.7f, 0.7f, 0.12f), Palette.Gold);
    }

    private static void Lantern(Workbench bench, Vector3 foot)
    {
        // Everything below is measured from foot, so a caller only gives the place where the
        // lantern rests.
        using (bench.Place(foot.X, foot.Y, foot.Z))
        {
            bench.Box(Vector3.Zero, new(0.5f, 0.12f, 0.5f), Palette.Iron);
            using (bench.MadeOf(Surface.Glow, GlowByDay))
                bench.Turned(8, _lampLight, new(0.16f, 0.1f), new(0.25f, 0.6f));
            bench.Turned(8, Palette.Iron, new(0.36f, 0.6f), new(0.2f, 0.85f), new(0.02f, 1.05f));
        }
    }
}
