/*
 * Builds a church from two bodies that overlap, each drawn around its own origin. Build opens a
 * frame for the whole, lets BuildNave draw at its centre, and opens a second frame inside it for
 * BuildTower. Sizes and positions are derived from the two Body values where the parts have to
 * meet; window and buttress positions are plain numbers that fit the present sizes.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>The town's landmark: a nave with buttresses behind a clock tower with a spire.</summary>
public static class Church
{
    private static readonly Body _nave = new(Width: 8.6f, Depth: 14, Height: 6.2f);
    private static readonly Body _tower = new(Width: 5.2f, Depth: 5.2f, Height: 14.5f);
    private const float SpireRise = 8.6f;

    public static void Build(Workbench bench)
    {
        // The tower is in front of the nave; together they are centred on the plot.
        using (bench.Place(0, 0, 2.1f))
        {
            BuildNave(bench);
            // The tower's centre is 1.6 before the nave's front and its half depth is 2.6, so it
            // reaches 1 into the nave and leaves no gap. In plot terms the whole runs from z =
            // -9.1 to 9.1.
            using (bench.Place(0, 0, -_nave.Depth / 2 - 1.6f))
                BuildTower(bench);
        }
    }

    private static void BuildNave(Workbench bench)
    {
        bench.Walls(_nave, plinth: 0.8f, corners: false);
        bench.FrontGableRoof(_nave, 5.2f, 0.5f, 0.6f);
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _nave))
            {
                for (var i = -1; i <= 1; i++)
                    bench.ArchedWindow(i * 4.1f, 1.7f, 1.3f, 3);
                // Buttresses stand at about -6.2, -2.07, 2.06 and 6.19, which leaves the windows
                // at -4.1, 0 and 4.1 in the middle of the gaps. Each reaches 0.2 into the wall and
                // 0.7 out of it.
                for (var i = 0; i < 4; i++)
                    bench.Box(new(-6.2f + i * 4.13f, 0, -0.25f), new(0.7f, 4.6f, 0.9f), Palette.Stone, 0.12f);
            }
        using (bench.OnWall(Side.Back, _nave))
        {
            bench.ArchedWindow(0, 2, 2.2f, 4);
            // At 7.8 this is above the 6.2 high wall, so it sits in the gable under the roof.
            bench.RoundWindow(0, 7.8f, 0.9f);
            foreach (var x in new[] { -2.7f, 2.7f })
                bench.ArchedWindow(x, 2, 1.1f, 2.8f);
        }
    }

    private static void BuildTower(Workbench bench)
    {
        bench.Walls(_tower, plinth: 0.8f);
        bench.Band(_tower, 8.2f, 0.32f, 0.2f);
        bench.Band(_tower, _tower.Height - 0.5f, 0.5f, 0.22f);
        bench.HipRoof(_tower with { Height = _tower.Height + 0.2f }, SpireRise, 0.35f);
        // Uses the same SpireRise as the roof, so ball and cross follow the tip when the spire is
        // changed.
        using (bench.Place(0, _tower.Height + SpireRise, 0))
        using (bench.MadeOf(Surface.Metal))
        {
            bench.Ball(new(0, 0.5f, 0), new(0.34f), Palette.Gold);
            bench.Box(new(0, 0.5f, 0), new(0.16f, 1.9f, 0.16f), Palette.Gold);
            bench.Box(new(0, 1.4f, 0), new(0.95f, 0.16f, 0.16f), Palette.Gold);
        }
        foreach (var side in Enum.GetValues<Side>())
            using (bench.OnWall(side, _tower))
            {
                bench.ArchedWindow(0, 8.75f, 1.4f, 2);
                bench.Clock(0, 12.35f);
            }
        using (bench.OnWall(Side.Front, _tower))
        {
            bench.Door(0, 1.9f, 3, canopy: false);
            bench.Box(new(0, 3.65f, -0.2f), new(2.8f, 0.3f, 0.6f), Palette.Trim, 0.1f);
            bench.ArchedWindow(0, 5, 1.3f, 2);
        }
    }
}
