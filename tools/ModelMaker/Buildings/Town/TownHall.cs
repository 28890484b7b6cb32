/*
 * Builds the town hall from three bodies: the main house, a portico before its door and a turret
 * on its roof. Build draws the main house and opens a frame for each of the others, and
 * BuildPortico and BuildTurret draw around that frame's origin. In the portico the heights form a
 * chain from podium to columns, beam and railing, so a change to one has to be carried through the
 * rest.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>The mayor's house: a portico, a balcony for speeches and a clock turret.</summary>
public static class TownHall
{
    private const float UpperSill = 5;
    private static readonly Body _main = new(Width: 14, Depth: 9.4f, Height: 7.8f);
    private static readonly Body _portico = new(Width: 6, Depth: 2.4f, Height: 7.8f);
    private static readonly Body _turret = new(Width: 3, Depth: 3, Height: 4.4f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: 0.8f);
        bench.Band(_main, 4.1f);
        bench.HipRoof(_main, 4, 0.7f);
        // The last 0.1 pushes the portico's back edge into the front wall, so no gap opens between
        // them.
        using (bench.Place(0, 0, -_main.Depth / 2 - _portico.Depth / 2 + 0.1f))
            BuildPortico(bench);
        using (bench.OnWall(Side.Front, _main))
            foreach (var x in new[] { -5.1f, 5.1f })
            {
                bench.ArchedWindow(x, 1.6f, 1.7f, 2.2f);
                bench.Window(x, UpperSill, 1.7f, 1.9f, WindowStyle.Lintel | WindowStyle.FlowerBox);
            }
        bench.FillWithWindows(_main, 2, 3.7f, Side.Left, Side.Right, Side.Back);
        using (bench.Place(0, _main.Height + 2.2f, 0))
            BuildTurret(bench);
    }

    private static void BuildPortico(Workbench bench)
    {
        bench.Box(new(0, -0.8f, 0), new(_portico.Width + 0.8f, 1.4f, _portico.Depth + 0.4f), Palette.Stone, 0.08f);
        // The step tops are at 0.45, 0.27 and 0.09, falling away from the podium's top at 0.6.
        for (var step = 0; step < 3; step++)
            bench.Box(new(0, -0.4f, -1.3f - step * 0.4f), new(_portico.Width - 0.6f, 0.85f - step * 0.18f, 0.5f), Palette.Stone, 0.05f);
        // Columns start on the podium at 0.6 and end at 4.2, which is 0.1 inside the beam that
        // begins at 4.1. The beam's top at 4.5 is the balcony floor and carries the railing.
        for (var i = 0; i < 4; i++)
            bench.Column((i - 1.5f) * 1.75f, -0.85f, 0.6f, 3.6f, 0.26f);
        bench.Box(new(0, 4.1f, 0), new(_portico.Width + 0.3f, 0.4f, _portico.Depth + 0.2f), Palette.Trim, 0.08f);
        bench.Railing(new(-2.9f, 4.5f, -1.1f), new(2.9f, 4.5f, -1.1f));
        // The negative distance puts the plane behind the portico's centre, at the house wall, so
        // door and windows are behind the columns and still face the street.
        using (bench.OnWall(0, -_portico.Depth / 2))
        {
            bench.Door(0, 2, 3, canopy: false, threshold: 0.6f);
            bench.Windows(3, 1.9f, 4.7f, 1.2f, 2.2f);
        }
        // The gable needs a body of its own: 4.6 deep and moved back by 2, it starts 0.3 before
        // the portico's centre and runs on into the main roof.
        using (bench.Place(0, 0, 2))
            bench.FrontGableRoof(new Body(_portico.Width, 4.6f, _portico.Height), 2.6f, 0.4f, 0.3f);
    }

    private static void BuildTurret(Workbench bench)
    {
        bench.Box(Vector3.Zero, new(_turret.Width, _turret.Height, _turret.Depth), bench.Paint.Wall);
        bench.Band(_turret, _turret.Height - 0.25f, 0.35f, 0.25f);
        foreach (var side in Enum.GetValues<Side>())
            using (bench.OnWall(side, _turret))
                bench.Clock(0, 3, 1);
        // The profile ends at radius 0, which closes the roof in a tip 3.7 above the turret's
        // walls; the flag's foot at 3.4 is hidden just inside it.
        using (bench.Place(0, _turret.Height + 0.1f, 0))
            bench.RoundRoof(8, new(1.9f, 0), new(1.8f, 0.3f), new(1.5f, 1.3f), new(0.5f, 2), new(0.35f, 2.7f), new(0, 3.6f));
        bench.Flag(0, _turret.Height + 3.4f, 0, 2.4f, bench.Paint.Accent);
    }
}
