using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>A little temple for books: steps, columns and a wide gable.</summary>
public static class Library
{
    private const int Columns = 6;
    private const float Floor = 1;
    private static readonly Body _main = new(Width: 11, Depth: 9.6f, Height: 6.6f);

    public static void Build(Workbench bench)
    {
        bench.Walls(_main, plinth: Floor, corners: false);
        using (bench.Place(0, 0, -1.2f))
            bench.FrontGableRoof(_main with { Depth = _main.Depth + 2.4f }, 3, 0.5f, 0.5f);
        bench.Band(_main with { Depth = _main.Depth + 4.8f }, _main.Height - 0.6f, 0.6f, 0.1f);
        using (bench.OnWall(Side.Front, _main))
        {
            bench.Box(new(0, -0.6f, -1.2f), new(_main.Width + 0.3f, Floor + 0.6f, 2.6f), Palette.Stone, 0.06f);
            for (var step = 0; step < 3; step++)
                bench.Box(new(0, -0.3f, -2.6f - step * 0.4f), new(_main.Width - 1.4f, 1.05f - step * 0.25f, 0.5f), Palette.Stone, 0.05f);
            for (var i = 0; i < Columns; i++)
                bench.Column((i - (Columns - 1) / 2f) * 2.04f, -2, Floor, _main.Height - Floor - 0.6f, 0.3f);
            bench.Door(0, 1.8f, 3, canopy: false, threshold: Floor);
            bench.Windows(2, 6.6f, 2.2f, 1.5f, 2.4f, WindowStyle.Lintel);
        }
        using (bench.OnWall(0, _main.Depth / 2 + 2.4f))
            OpenBook(bench, _main.Height + 1.1f);
        foreach (var side in new[] { Side.Left, Side.Right })
            using (bench.OnWall(side, _main))
                for (var i = -1; i <= 1; i++)
                    bench.ArchedWindow(i * 3, 2, 1.4f, 3);
        bench.FillWithWindows(_main, 1, 0, Side.Back);
    }

    private static void OpenBook(Workbench bench, float y)
    {
        foreach (var side in new[] { -1, 1 })
            using (bench.Place(Matrix4x4.CreateRotationZ(side * 0.16f) * Matrix4x4.CreateTranslation(side * 0.68f, y, -0.12f)))
            {
                bench.Box(new(0, -0.62f, 0.02f), new(1.4f, 1.24f, 0.14f), bench.Paint.Accent);
                bench.Box(new(0, -0.52f, -0.08f), new(1.24f, 1.04f, 0.14f), "#FFFBF0");
            }
    }
}
