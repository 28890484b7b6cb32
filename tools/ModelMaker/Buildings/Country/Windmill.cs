/*
 * Builds a tower mill from turned profiles, sets door and windows around it, and adds the sails as
 * a moving part. BuildSails works on the part's own bench, whose origin is the hub, so the sails
 * turn about it. The front faces negative z, which is why the hub lies at -3.7.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A round tower mill. Its sails are a moving part that rotates about z.</summary>
public static class Windmill
{
    private const int Sides = 14;

    public static void Build(Workbench bench)
    {
        var wall = bench.Paint.Wall;
        bench.Turned(Sides, Palette.Stone, new(4.3f, -1.5f), new(4.25f, 0.9f), new(4.1f, 1));
        bench.Turned(Sides, wall, new(3.9f, 0.9f), new(3.45f, 4.2f), new(2.55f, 11.4f));
        bench.Turned(Sides, Palette.Trim, new(3.72f, 4.1f), new(3.75f, 4.35f), new(3.5f, 4.45f));
        bench.Turned(Sides, Palette.Trim, new(2.6f, 11.2f), new(3, 11.3f), new(2.9f, 11.6f));
        bench.RoundRoof(Sides, new(2.95f, 11.55f), new(2.6f, 12.9f), new(1.7f, 14.1f), new(0.7f, 14.8f), new(0, 15));
        using (bench.OnWall(0, 3.75f))
            bench.Door(0, 1.4f, 2.4f, threshold: 0.5f);
        // Each reach is set by hand to suit the taper. At y = 6 the tower's radius is 3.225 and
        // the reach 3.1, so the window sits slightly inside; a new tower profile needs new numbers
        // here.
        foreach (var (yaw, reach, y) in new[]
        {
            (0, 3.1f, 6f), (60, 3.2f, 5.6f), (-60, 3.2f, 5.6f), (0, 2.72f, 9.1f), (180, 3.1f, 6f), (180, 2.72f, 9.1f), (130, 3.66f, 1.9f),
            (-130, 3.66f, 1.9f),
        })
            using (bench.OnWall(yaw, reach))
                bench.Window(0, y, 1.1f, 1.4f);

        BuildSails(bench.AddMovingPart("Sails", new(0, 12.6f, -3.7f)));
    }

    private static void BuildSails(Workbench bench)
    {
        const int Rungs = 8;
        const float Foot = 1.6f, RungDistance = 0.95f;
        // The shaft runs back 2.2 from the hub, to z = -1.5 in building coordinates, which hides
        // its end under the cap.
        bench.Beam(new(0, 0, 2.2f), new(0, 0, -0.3f), 0.5f, 0.5f, Palette.Wood, 0.1f);
        bench.Ball(new(0, 0, -0.2f), new(0.55f), bench.Paint.Accent);
        // Four sails a quarter turn apart, all tilted by 0.31 radians, about 18 degrees, at rest.
        // Their tips are 8.5 from the hub at 12.6, so they sweep down to about 4.1.
        for (var sail = 0; sail < 4; sail++)
            using (bench.Place(Matrix4x4.CreateRotationZ(sail * MathF.PI / 2 + 0.31f)))
            {
                bench.Box(new(0, 0.3f, 0), new(0.24f, 8.2f, 0.2f), Palette.Wood);
                bench.Box(new(1.35f, Foot, 0.06f), new(0.12f, 6.7f, 0.1f), Palette.Wood);
                // The last rung is at 1.6 + 7 * 0.95 = 8.25, near the slat's end at 8.3. Rungs,
                // RungDistance and the slat's length must change together.
                for (var i = 0; i < Rungs; i++)
                    bench.Box(new(0.65f, Foot + i * RungDistance, 0.06f), new(1.5f, 0.12f, 0.1f), Palette.Wood);
                // The cloth lies just behind the rungs, on the tower's side, so the lattice stays
                // visible from the front.
                bench.Box(new(0.72f, Foot + 0.15f, 0.14f), new(1.25f, 6.5f, 0.05f), "#FFF6E4");
            }
    }
}
