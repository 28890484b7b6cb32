using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Benchmarks;

/// <summary>Builds a town of 40 houses and 300 trees in the sandbox, and saves it for <see cref="WindowBenchmark"/>.</summary>
internal static class SavedTown
{
    private const int Houses = 40;
    private const int Trees = 300;

    private static readonly string[] _brushes = ["Trees", "Firs", "Blossom"];

    /// <summary>The places where the benchmark builds. They are free of houses and visible from the first building view.</summary>
    public static Vector2 FreePlot => new(5, 19);

    public static (Vector2 From, Vector2 To) FreeRoad => (new(-11.8f, 30), new(42, 30));

    public static (Vector2 From, Vector2 To) FreeMeadow => (new(30, 20), new(48, 20));

    public static void Build(string data)
    {
        using var board = new TestBoard(challenge: null, new PlayedGame(flavour: BuildFlavour.Release, data: data, startTime: DateTimeOffset.UtcNow));
        var builder = new TownBuilder(board) { MaxHouses = Houses };
        builder.LayRoads();
        builder.BuildHouses();

        // At the game's own spacing, the gaps between the houses hold fewer trees.
        BoardBrushing.Tune(BoardBrushing.Config<NatureBrushGlobalConfig>(), "_maxDensitySeparationDistance", 0f);
        GlobalRandom.SetSeed(1);
        var land = TestBoard.Reader<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);
        for (var dab = 0; BoardBrushing.Props.Count < Trees; dab++)
        {
            if (dab > 10 * Trees) throw new InvalidOperationException($"The land has room for {BoardBrushing.Props.Count} trees only.");
            var spot = new Vector2(GlobalRandom.Range(land.Min.X, land.Max.X), GlobalRandom.Range(land.Min.Y, land.Max.Y));
            if (Vector2.Distance(spot, (FreeMeadow.From + FreeMeadow.To) / 2) < 12) continue;
            board.Paint(_brushes[dab % _brushes.Length], spot, frames: 6);
        }

        // The game never saves the sandbox itself, but it loads a save that is there.
        var models = typeof(ChallengeSaveGameService).GetField("_runtimeDataCache", BindingFlags.Instance | BindingFlags.NonPublic)!;
        ((RuntimeDataCache)models.GetValue(board.Service<IChallengeSaveGameService>())!)
            .PersistModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(BalancingConstants.DefaultChallengeBalancingRef));
    }
}
