using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Testing.Game;

/// <summary>A town of 100 roads, 300 structures and 3,000 props on the test board, in blocks of 44 m around the origin.</summary>
public static class BenchmarkTown
{
    private const int Blocks = 10;
    private const int Props = 3000;

    /// <summary>The middle of a block's road. Three houses stand north of it, and its south side is planted.</summary>
    public static Vector2 RoadCentre(int block) => new Vector2(block % Blocks - 4.5f, block / Blocks % Blocks - 4.5f) * 44;

    public static TestBoard Build()
    {
        var board = new TestBoard();
        GlobalRandom.SetSeed(1);
        for (var block = 0; block < Blocks * Blocks; block++)
        {
            var centre = RoadCentre(block);
            board.BuildRoad(centre - new Vector2(15, 0), centre + new Vector2(15, 0));
            for (var i = -1; i <= 1; i++) board.Put("Cottage", centre.X + i * 12, centre.Y + 9.5f, yaw: 180);
        }

        var nature = board.Service<INatureBrushService>();
        for (var stroke = 0; BoardBrushing.Props.Count < Props; stroke++)
        {
            var position = (RoadCentre(stroke) + new Vector2(GlobalRandom.Range(-20f, 20f), -16)).ToHorizontalVec3();
            board.SelectNatureBrush(stroke % 3 == 0 ? "Flowers" : "Trees");
            nature.BeginPaint(position);
            nature.Paint(position);
            nature.EndPaint();
            if (stroke < 20) board.Host.Run();   // the first strokes wait for their assets
        }

        board.Host.Run(5);
        return board;
    }
}
