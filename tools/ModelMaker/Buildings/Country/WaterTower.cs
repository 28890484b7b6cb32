/*
 * Builds a water tower by stacking turned profiles from the ground up, each a list of radius and
 * height. Neighbouring profiles overlap in height, such as the tank starting at 8.9 inside a
 * collar that ends at 9, so that no slit opens between them. Door and windows come last, set by
 * direction and distance from the axis.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A round tank on brick arches.</summary>
public static class WaterTower
{
    private const int Sides = 12;

    public static void Build(Workbench bench)
    {
        var wall = bench.Paint.Wall;
        bench.Turned(Sides, Palette.Stone, new(2.7f, -1), new(2.6f, 0.8f), new(2.3f, 0.9f));
        bench.Turned(Sides, wall, new(2.25f, 0.8f), new(1.9f, 8));
        bench.Turned(Sides, Palette.Trim, new(1.9f, 7.6f), new(3, 8.6f), new(3.1f, 8.9f), new(3, 9));
        bench.Turned(Sides, bench.Paint.Accent, new(3, 8.9f), new(3, 12));
        foreach (var y in new[] { 9.7f, 10.9f })
            bench.Turned(Sides, Palette.Trim, new(3, y), new(3.08f, y + 0.03f), new(3.08f, y + 0.2f), new(3, y + 0.23f));
        bench.RoundRoof(Sides, new(3, 11.9f), new(3.4f, 11.95f), new(2.2f, 13.2f), new(0.6f, 14.2f), new(0, 14.5f));
        using (bench.OnWall(0, 2.22f))
            bench.Door(0, 1.2f, 2.2f);
        // One reach serves all windows although the shaft narrows from 2.25 to 1.9; it equals the
        // radius at a height of about 5.5.
        foreach (var (yaw, y) in new[] { (0, 5.2f), (-60, 3.4f), (60, 6), (180, 4) })
            using (bench.OnWall(yaw, 2.02f))
                bench.Window(0, y, 0.8f, 1.3f, columns: 1);
    }
}
