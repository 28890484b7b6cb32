/*
 * Models boulders, a stump and a log pile near the origin of the bench. Boulder and Rocks go
 * through Rock, which makes one squashed lump, while Stump and Logs are turned profiles closed
 * with pale discs for the cut wood.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Rocks and dead wood.</summary>
public static class Stones
{
    private static readonly Color _rock = "#C9C0B2";

    public static void Boulder(Workbench bench) => Rock(bench, Vector3.Zero, 1);

    public static void Rocks(Workbench bench)
    {
        Rock(bench, Vector3.Zero, 0.75f);
        Rock(bench, new(0.85f, -0.05f, 0.25f), 0.45f);
        Rock(bench, new(-0.35f, -0.05f, -0.7f), 0.32f);
    }

    public static void Stump(Workbench bench)
    {
        bench.Turned(9, Palette.Wood * 0.75f, new(0.62f, -0.3f), new(0.46f, 0.15f), new(0.42f, 0.55f));
        bench.Disc(new(0, 0.55f, 0), 0.42f, 9, "#E0BE90");
    }

    public static void Logs(Workbench bench)
    {
        // Rows of three, two and one. Neighbouring rows are 0.31 across and 0.54 up from each
        // other, so centres lie 0.62 apart and logs of radius 0.3 just clear. The quarter turn
        // lays the upright profile along z before it is moved into place.
        foreach (var (x, y) in new[] { (-0.62f, 0.3f), (0f, 0.3f), (0.62f, 0.3f), (-0.31f, 0.84f), (0.31f, 0.84f), (0f, 1.38f) })
            using (bench.Place(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, bench.Random.Between(-0.1f, 0.1f))))
            {
                bench.Turned(8, Palette.Wood * bench.Random.Between(0.7f, 0.85f), new(0.3f, -1.3f), new(0.3f, 1.3f));
                bench.Disc(new(0, 1.3f, 0), 0.3f, 8, "#E0BE90");
                // A half turn about x carries the same disc to the other end, facing outwards.
                using (bench.Place(Matrix4x4.CreateRotationX(MathF.PI)))
                    bench.Disc(new(0, 1.3f, 0), 0.3f, 8, "#E0BE90");
            }
    }

    private static void Rock(Workbench bench, Vector3 place, float size)
    {
        var color = bench.Random.Vary(_rock, 0.05f);
        // Shades by slope: faces pointing up keep the full colour, faces pointing down drop to 0.7
        // of it.
        bench.Lump(
            place, new(size, size * 0.68f, size * 0.85f), 1, 0.35f, bench.Random.Between(0, 50),
            (_, normal) => color * (0.85f + 0.15f * normal.Y));
    }
}
