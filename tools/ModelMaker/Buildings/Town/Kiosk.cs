/*
 * Builds an octagonal hut by turning profiles of radius and height around the y axis, then hangs
 * awnings, counters and a door on its flat sides. Phase and reach tie the two together: one turns
 * the octagon, the other gives the distance to its sides.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>Newspapers and ice cream from a window in an eight-sided hut.</summary>
public static class Kiosk
{
    private const int Sides = 8;
    private const float Radius = 1.7f, Height = 3;

    public static void Build(Workbench bench)
    {
        // Half a side, 22.5 degrees, so that a flat side and not a corner looks to the front.
        const float Phase = MathF.PI / Sides;
        bench.TurnedInTwoTones(Sides, Palette.Stone, Palette.Stone,
            [new(Radius + 0.14f, -0.6f), new(Radius + 0.14f, 0.3f), new(Radius, 0.32f)], phase: Phase);
        bench.TurnedInTwoTones(Sides, bench.Paint.Wall, bench.Paint.Wall, [new(Radius, 0.3f), new(Radius, Height)], phase: Phase);
        // Radius goes to the corners; the middle of a side is nearer, 1.7 * cos(22.5°) = 1.57.
        var reach = Radius * MathF.Cos(Phase);
        for (var i = 0; i < Sides; i++)
            using (bench.OnWall(i * 360f / Sides, reach))
                bench.Awning(0, 2.35f, 1.5f, 0.7f);
        // The yaws are multiples of 360 / 8 = 45, so each one hits a flat side.
        foreach (var yaw in new[] { 0, 45, -45 })
            using (bench.OnWall(yaw, reach))
            {
                bench.Box(new(0, 0.95f, -0.16f), new(1.3f, 0.14f, 0.5f), Palette.Trim);
                bench.Panes(0, 1.2f, 0.95f, 1.15f, 1, 1, -0.03f);
            }
        using (bench.OnWall(180, reach))
            bench.Box(new(0, 0.2f, -0.02f), new(0.9f, 2.2f, 0.14f), bench.Paint.Accent);
        using (bench.Place(0, Height, 0))
            bench.RoundRoof(Sides, new(Radius, -0.02f), new(Radius + 0.4f, 0), new(Radius + 0.2f, 0.35f), new(1.1f, 1.2f), new(0.3f, 1.6f),
                new(0, 2.3f));
        bench.Ball(new(0, Height + 2.35f, 0), new(0.16f), Palette.Gold);
    }
}
