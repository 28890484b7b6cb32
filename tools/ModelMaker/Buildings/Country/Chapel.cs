/*
 * Builds a chapel: the nave with its roof, then a bell wall before the front gable, then doors and
 * windows. The bell wall, pillars, bell, little roof and cross share one Place scope, whose origin
 * is 0.1 in front of the nave, so their heights must be changed together.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A white chapel for a hill, its bell in a gap of the gable.</summary>
public static class Chapel
{
    private static readonly Body _nave = new(Width: 5.6f, Depth: 8, Height: 4);
    private const float RoofRise = 4;

    public static void Build(Workbench bench)
    {
        bench.Walls(_nave, corners: false);
        bench.FrontGableRoof(_nave, RoofRise, 0.3f, 0.5f);
        using (bench.Place(0, 0, -_nave.Depth / 2 - 0.1f))
        {
            bench.Box(new(0, 3, 0), new(3.2f, 5.6f, 0.8f), bench.Paint.Wall, 0.08f);
            // The pillars leave a gap of 1.1 between them, and the bell below is 0.88 wide at its
            // rim.
            foreach (var x in new[] { -0.9f, 0.9f })
                bench.Box(new(x, 8.5f, 0), new(0.7f, 1.8f, 0.8f), bench.Paint.Wall, 0.08f);
            using (bench.MadeOf(Surface.Metal))
            using (bench.Place(0, 8.8f, 0))
                bench.Turned(10, Palette.Gold, new(0.44f, 0), new(0.36f, 0.2f), new(0.26f, 0.7f), new(0, 0.95f));
            // A body of zero height makes the roof start at the placed height, 10.2, just under
            // the pillar tops at 10.3.
            using (bench.Place(0, 10.2f, 0))
                bench.GableRoof(new Body(2.5f, 0.8f, 0), 0.8f, 0.2f, 0.3f, boards: false);
            bench.Box(new(0, 11.1f, 0), new(0.14f, 1.2f, 0.14f), Palette.Gold);
            bench.Box(new(0, 11.75f, 0), new(0.7f, 0.14f, 0.14f), Palette.Gold);
        }
        // The reach of 4.5 is the front face of the bell wall: 4 for the nave, 0.1 of offset and
        // half of its 0.8 depth.
        using (bench.OnWall(0, _nave.Depth / 2 + 0.5f))
        {
            bench.Door(0, 1.5f, 2.4f, canopy: false);
            bench.RoundWindow(0, 5, 0.75f);
        }
        using (bench.OnWall(Side.Back, _nave))
        {
            bench.ArchedWindow(0, 1.4f, 1.6f, 2.8f);
            bench.RoundWindow(0, 5.5f, 0.45f);
        }
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _nave))
                for (var i = -1; i <= 1; i++)
                    bench.ArchedWindow(i * 2.4f, 1.4f, 1, 2);
    }
}
