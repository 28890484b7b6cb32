/*
 * Builds several town houses of one width and depth from shared steps. Each public method calls
 * Build for walls, storeys and openings, and passes the Body it returns to a roof step, because
 * the eaves height depends on the number of storeys. EavesToStreet and GableToStreet give the two
 * common roofs, while Tall draws its own. Decorations on the roof count their height from
 * body.Height, so they fit houses of two, three or four storeys.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Narrow houses that stand wall to wall along a street; they differ in storeys, gable and ground floor.</summary>
public static class TownHouse
{
    private const float Width = 7.6f, Depth = 9.5f, Storey = 3.15f;

    public static void WithGable(Workbench bench)
    {
        var body = Build(bench, storeys: 3, shop: true);
        GableToStreet(bench, body, boards: true);
    }

    /// <summary>
    /// Build runs first, as an argument, so the walls exist and the body is known before the roof
    /// is drawn.
    /// </summary>
    public static void WithDormer(Workbench bench) => EavesToStreet(bench, Build(bench, storeys: 3, shop: true));

    /// <summary>The left end of a row: the shop continues around the corner.</summary>
    public static void CornerWithDormer(Workbench bench) => EavesToStreet(bench, Build(bench, storeys: 3, shop: true, corner: Side.Left));

    /// <summary>The gable hides behind a wall with steps.</summary>
    public static void WithSteps(Workbench bench)
    {
        const int Steps = 5;
        const float Rise = 4.4f;
        // The roof rises 4.2 behind a stepped wall of 4.4, which therefore hides the ridge from
        // the street.
        var body = Build(bench, storeys: 3, shop: false);
        GableToStreet(bench, body, boards: false);
        for (var i = 0; i < Steps; i++)
        {
            // Widths shrink from 8.4 at the first step to 2.08 at the fifth. Without the cast, i /
            // Steps would be an integer division and give 0 for each step.
            var width = (Width + 0.3f) * (1 - (float)i / Steps) + 0.5f;
            // Each step starts 0.88 above the last. Its block begins 0.1 lower, so it overlaps the
            // one below and leaves no seam.
            var foot = body.Height + i * Rise / Steps;
            bench.Box(new(0, foot - 0.1f, -Depth / 2 + 0.02f), new(width, Rise / Steps + 0.15f, 0.6f), bench.Paint.Wall);
            bench.Box(new(0, foot + Rise / Steps + 0.02f, -Depth / 2 + 0.02f), new(width + 0.24f, 0.2f, 0.78f), Palette.Trim);
        }
        // The stepped wall's face is 5.03 from the centre, so the window gets a plane at 5.05,
        // just in front of it.
        using (bench.OnWall(0, Depth / 2 + 0.3f))
            bench.Window(0, body.Height + 0.45f, 1.3f, 1.45f, WindowStyle.Lintel);
    }

    /// <summary>Two storeys only, with a shop: the right end of a row.</summary>
    public static void CornerShop(Workbench bench)
    {
        var body = Build(bench, storeys: 2, shop: true, corner: Side.Right);
        GableToStreet(bench, body, boards: true);
    }

    /// <summary>Four storeys under a steep roof; the tallest of the row.</summary>
    public static void Tall(Workbench bench)
    {
        var body = Build(bench, storeys: 4, shop: false);
        bench.MansardRoof(body, 2.6f, 0.9f);
        // The windows belong to the steep part of the mansard, so their plane is 0.15 behind the
        // front wall.
        using (bench.OnWall(0, Depth / 2 - 0.15f))
            bench.Windows(2, 3, body.Height + 0.5f, 1.1f, 1.4f, WindowStyle.Lintel);
        bench.Chimney(2, body.Height + 2.4f, 2, 2.4f);
    }

    private static void EavesToStreet(Workbench bench, Body body)
    {
        bench.GableRoof(body, 3.2f, 0.06f, 0.6f, boards: false);
        bench.Dormer(0, body.Height + 0.35f, -Depth / 2 + 0.55f, 2.4f);
        // Turning the frame by half a circle lets the rear dormer use the same coordinates as the
        // front one.
        using (bench.Place(0, 0, 0, yaw: 180))
            bench.Dormer(0, body.Height + 0.35f, -Depth / 2 + 0.55f, 2);
        bench.Box(new(0, body.Height - 0.35f, -Depth / 2), new(Width + 0.2f, 0.34f, 0.5f), Palette.Trim, 0.1f);
        bench.Chimney(Width * 0.28f, body.Height + 1, 2.4f, 3.1f);
    }

    private static void GableToStreet(Workbench bench, Body body, bool boards)
    {
        const float Rise = 4.2f;
        bench.FrontGableRoof(body, Rise, 0.18f, 0.3f, boards);
        foreach (var side in new[] { Side.Front, Side.Back })
            using (bench.OnWall(side, body))
                bench.Window(0, body.Height + 0.5f, 1.3f, 1.5f, WindowStyle.Lintel);
        // The foot is at 0.3 of the rise and the height covers the other 0.7 plus 0.9, so the
        // chimney ends 0.9 above the ridge whatever Rise is.
        bench.Chimney(Width * 0.28f, body.Height + Rise * 0.3f, 2.4f, Rise * 0.7f + 0.9f);
    }

    /// <summary>
    /// Draws what the houses have in common and returns the body for the roof. Three storeys give 3
    /// * 3.15 + 0.5 = 9.95. The corner names the side where the shop goes on; null means that
    /// neither side has one.
    /// </summary>
    private static Body Build(Workbench bench, int storeys, bool shop, Side? corner = null)
    {
        var body = new Body(Width, Depth, storeys * Storey + 0.5f);
        bench.Walls(body);
        bench.Box(new(0, Storey + 0.25f, -Depth / 2), new(Width + 0.16f, 0.3f, 0.3f), Palette.Trim, 0.08f);
        using (bench.OnWall(Side.Front, body))
        {
            if (shop)
            {
                // The door spans x = 1.66 to 2.9 and the shop window -3.12 to 1.14, so they stay
                // clear of each other; both scale with Width.
                bench.Door(Width * 0.3f, 1.25f, 2.35f, canopy: false, threshold: 0.25f);
                bench.DisplayWindow(-Width * 0.13f, Width * 0.56f);
                bench.Awning(0, 2.87f, Width - 0.5f);
            }
            else
            {
                bench.Door(-Width * 0.24f, 1.3f);
                bench.Window(Width * 0.2f, 1.3f, 1.8f, 1.8f, WindowStyle.FlowerBox);
            }
            // Starts at 1 because the ground floor is done above. The top storey gets the flower
            // boxes, which in a house of two storeys is the only row here.
            for (var storey = 1; storey < storeys; storey++)
                bench.Windows(
                    2, Width * 0.48f, storey * Storey + 1.15f, 1.35f, 1.75f, storey == storeys - 1 ? WindowStyle.FlowerBox : WindowStyle.Plain);
        }
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, body))
            {
                // On the corner side the row at ground level is left out to make room for the shop
                // windows. With a null corner the comparison is false for both sides, so both get
                // windows from the ground up.
                for (var storey = side == corner ? 1 : 0; storey < storeys; storey++)
                    bench.Windows(2, 4.6f, storey * Storey + 1.2f, 1.3f, 1.7f);
                // Leaving the loop body here still closes the wall's frame, since the using block
                // ends with it.
                if (side != corner) continue;
                bench.DisplayWindow(-2.1f, 3.6f);
                bench.DisplayWindow(2.1f, 3.6f);
                bench.Awning(0, 2.87f, Depth - 0.8f, 0.75f);
            }
        using (bench.OnWall(Side.Back, body))
        {
            bench.Door(Width * 0.24f, 1.2f, 2.3f, threshold: 0.2f);
            bench.Window(-Width * 0.24f, 1.2f, 1.3f, 1.7f);
            // At the back the flower boxes are on the first upper storey, not on the top one as at
            // the front.
            for (var storey = 1; storey < storeys; storey++)
                bench.Windows(2, Width * 0.48f, storey * Storey + 1.2f, 1.3f, 1.7f, storey == 1 ? WindowStyle.FlowerBox : WindowStyle.Plain);
        }
        return body;
    }
}
