using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Testing.Game;

/// <summary>
/// A town of 100 roads, 300 structures and 3,000 props on the test board, in blocks of 47 m around the origin. It is built with
/// the game's tuning (tiles of 4 m) or with the configuration classes' defaults (tiles of 8 m, roads 16 m wide).
/// </summary>
public static class BenchmarkTown
{
    private const int Blocks = 10;
    private const int Props = 3000;

    /// <summary>The middle of a block's road. Three structures stand north of it, and its south side is planted.</summary>
    public static Vector2 RoadCentre(int block) => new Vector2(block % Blocks - 4.5f, block / Blocks % Blocks - 4.5f) * 47;

    /// <summary>The kind of all structures in the town.</summary>
    public static string KindName(bool defaultTuning) => defaultTuning ? "Bench" : "Cottage";

    public static TestBoard Build(bool defaultTuning = false)
    {
        var board = new TestBoard();
        if (defaultTuning) board.WithDefaultRoadTuning().WithDefaultStructureTuning();
        GlobalRandom.SetSeed(1);
        var halfRoad = new Vector2(defaultTuning ? 9 : 15, 0);
        var setback = defaultTuning ? 12 : 9.5f;
        for (var block = 0; block < Blocks * Blocks; block++)
        {
            var centre = RoadCentre(block);
            board.BuildRoad(centre - halfRoad, centre + halfRoad);
            for (var i = -1; i <= 1; i++) board.Put(KindName(defaultTuning), centre.X + i * 12, centre.Y + setback, yaw: 180);
        }

        // At the default spacing 3,000 props would not fit between the roads.
        var natureTuning = BoardBrushing.Config<NatureBrushGlobalConfig>();
        var separation = natureTuning.MaxDensitySeparationDistance;
        if (defaultTuning) BoardBrushing.Tune(natureTuning, "_maxDensitySeparationDistance", 0f);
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

        BoardBrushing.Tune(natureTuning, "_maxDensitySeparationDistance", separation);
        board.Host.Run(5);
        return board;
    }
}
