/*
 * Builds a shed with a silo on each side and a slanting pipe from the taller one to the shed roof.
 * Silo draws around its own origin, and Build places it, so the two differ in position and height
 * alone. The pipe is added in building coordinates.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Two grain silos and the shed between them.</summary>
public static class Silos
{
    private static readonly Body _shed = new(Width: 4.4f, Depth: 5, Height: 3.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_shed, plinth: 0.4f);
        bench.FrontGableRoof(_shed, 2.4f, 0.4f, 0.4f);
        using (bench.OnWall(Side.Front, _shed))
            bench.Gate(0, 2.6f, 2.8f);
        using (bench.OnWall(Side.Back, _shed))
            bench.Window(0, Openings.Sill, 1.6f, 1.4f);
        foreach (var (x, height) in new[] { (-3.9f, 9f), (3.9f, 7.4f) })
            using (bench.Place(x, 0, 0.4f))
                Silo(bench, 1.8f, height);
        // The upper end is the tip of the taller silo: 9 plus 1.4 of roof. It does not follow the
        // heights above, so change them together.
        bench.Beam(new(-3.9f, 10.4f, 0.4f), new(0.4f, 4.9f, 0.4f), 0.5f, 0.5f, Palette.Trim, 0.08f);
    }

    private static void Silo(Workbench bench, float radius, float height)
    {
        const int Sides = 14;
        Color metal = "#D5DEDC";
        bench.Turned(Sides, Palette.Stone, new(radius + 0.25f, -0.8f), new(radius + 0.25f, 0.4f), new(radius, 0.42f));
        using (bench.MadeOf(Surface.Metal))
            bench.Turned(Sides, metal, new(radius, 0.4f), new(radius, height));
        // Hoops go on while they start below the top: five for a height of 9, the last at 7.6, and
        // four for 7.4.
        for (var y = 1.6f; y < height; y += 1.5f)
            bench.Turned(Sides, metal * 0.88f, new(radius, y), new(radius + 0.08f, y + 0.04f), new(radius + 0.08f, y + 0.16f), new(radius, y + 0.2f));
        // The roof starts 0.04 below the top and 0.14 wider, so it hides the upper edge of the
        // metal.
        using (bench.Place(0, height, 0))
            bench.RoundRoof(Sides, new(radius + 0.14f, -0.04f), new(radius * 0.9f, 0.6f), new(radius * 0.5f, 1.15f), new(0, 1.4f));
        bench.Box(new(0, 0.4f, -radius - 0.06f), new(0.5f, height - 0.3f, 0.1f), bench.Paint.Accent);
    }
}
