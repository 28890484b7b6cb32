/*
 * Builds a gabled house and sets a twelve-sided tower into its front corner at negative x. Build
 * finishes the main body first, keeping the porch and front openings clear of the tower, then
 * opens a frame on the tower's axis for BuildTower. The tower is made of turned profiles, lists of
 * radius and height that share the same number of sides so that their faces line up.
 */
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A playful house with a round corner tower and a veranda.</summary>
public static class TowerHouse
{
    private const int Sides = 12;
    private const float TowerRadius = 2.2f, TowerHeight = 9.4f, UpperSill = 4.6f;
    private static readonly Body _main = new(Width: 9.6f, Depth: 8.4f, Height: 7);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main);
        bench.GableRoof(_main, 4.6f, 0.6f, 0.7f);
        bench.Band(_main, 3.75f, 0.24f, 0.1f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Door(0.6f, canopy: false);
            bench.Window(3.2f, Openings.Sill, 1.5f, 1.8f);
            bench.Porch(1.8f, 3.7f, 5.8f, 2, posts: 4);
            bench.Windows(1, 0, UpperSill, 1.5f, 1.7f);
            bench.Window(3.1f, UpperSill, 1.5f, 1.7f, WindowStyle.FlowerBox);
        }
        bench.FillWithWindows(_main, 2, 3.25f, Side.Left, Side.Right, Side.Back);
        bench.Dormer(1.9f, _main.Height + 0.55f, -_main.Depth / 2 + 0.6f, 2.1f, 1.6f);
        bench.Skylights(_main, 4.6f, -2.4f, 0.4f);
        bench.Chimney(3, _main.Height + 1.6f, 1.2f, 4.4f);
        // The axis lies inside the main walls, 0.7 from the side and 0.5 from the front, so part
        // of the tower vanishes in the house.
        using (bench.Place(-_main.Width / 2 + 0.7f, 0, -_main.Depth / 2 + 0.5f))
            BuildTower(bench);
    }

    private static void BuildTower(Workbench bench)
    {
        // The foot runs up to 0.6 and the wall starts at 0.5, so they overlap.
        bench.Turned(Sides, Palette.Stone, new(TowerRadius + 0.15f, -1.2f), new(TowerRadius + 0.15f, 0.5f), new(TowerRadius, 0.6f));
        bench.Turned(Sides, bench.Paint.Wall, new(TowerRadius, 0.5f), new(TowerRadius, TowerHeight));
        foreach (var y in new[] { 3.7f, 6.9f, TowerHeight - 0.25f })
            bench.Turned(Sides, Palette.Trim, new(TowerRadius, y), new(TowerRadius + 0.16f, y + 0.05f), new(TowerRadius + 0.16f, y + 0.28f),
                new(TowerRadius, y + 0.33f));
        // The flats of a regular twelve-sided shape lie at cos 15° = 0.966 of its corner radius,
        // which 0.97 matches. In the height, storey / 2 is a whole-number division: it gives 0, 0,
        // 1 and lowers only the top window by 0.3, for offsets of 0, 3.15 and 6.
        foreach (var yaw in new[] { -30, 30, 90 })
            using (bench.OnWall(yaw, TowerRadius * 0.97f))
                for (var storey = 0; storey < 3; storey++)
                    bench.Window(0, Openings.Sill + storey * 3.15f - storey / 2 * 0.3f, 0.95f, 1.55f, columns: 1);
        bench.RoundRoof(
            Sides, new(TowerRadius, TowerHeight - 0.1f), new(TowerRadius + 0.55f, TowerHeight - 0.15f), new(1.9f, TowerHeight + 1),
            new(0.9f, TowerHeight + 3), new(0.06f, TowerHeight + 4.9f));
        // Covers the tip of the roof, which ends 0.1 below the ball's centre.
        bench.Ball(new(0, TowerHeight + 5, 0), new(0.2f), Palette.Gold);
    }
}
