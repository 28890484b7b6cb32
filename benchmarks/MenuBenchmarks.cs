using System.Diagnostics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Testing.Game;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.Controllers;
using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Benchmarks;

/// <summary>
/// The main menu without a window. Budgets: 16 ms from a click on a tab to its first frame, 1.5 s from the menu to a scenario, and
/// nothing left behind by ten visits of one. First times matter, so run "Benchmarks menu" from a published build.
/// </summary>
internal static class MenuBenchmarks
{
    private const int Visits = 10;

    private static readonly string[] _tabs = ["Player", "Home", "Voting", "Leaderboards", "Council", "Shop"];

    public static void Run()
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Release);
        game.StartInMenu();
        Settle(game);
        MeasureTabs(game);
        MeasureVisits(game);
    }

    private static void MeasureTabs(PlayedGame game)
    {
        var times = _tabs.ToDictionary(static tab => tab, static _ => new List<double>());
        for (var round = 0; round < 5; round++)
            foreach (var (index, tab) in _tabs.Index())
                times[tab].Add(SlowestOpeningFrame(game, index));
        foreach (var (tab, samples) in times)
            Console.WriteLine($"Tab {tab}: first {samples[0]:0.0} ms, median {samples.Order().ElementAt(samples.Count / 2):0.0} ms");
        game.OpenTab("Home");
    }

    /// <summary>The slowest frame from the click until the tab accepts input, which includes its first frame.</summary>
    private static double SlowestOpeningFrame(PlayedGame game, int tab)
    {
        var sidePanel = Find.First<MainSidePanelController>() ?? throw new InvalidOperationException("The menu is not open.");
        var slowest = 0.0;
        var start = Stopwatch.GetTimestamp();
        sidePanel.ChangeUiState(tab, animate: true);
        do
        {
            game.Host.Run();
            foreach (var canvas in CanvasList.InDrawOrder) _ = canvas.Geometry;
            slowest = Math.Max(slowest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            start = Stopwatch.GetTimestamp();
        }
        while (!PlayedGame.IsReady<MainMenuState>());
        Settle(game);
        return slowest;
    }

    private static void MeasureVisits(PlayedGame game)
    {
        Console.WriteLine($"Menu to scenario, first: {Visit(game):0.00} s");

        // The first visits fill the caches.
        Visit(game);
        PrintFootprint(game, "before");
        var times = Enumerable.Range(0, Visits).Select(_ => Visit(game)).Order().ToList();
        PrintFootprint(game, $"after {Visits} visits");
        Console.WriteLine($"Menu to scenario, median: {times[Visits / 2]:0.00} s");
    }

    /// <returns>Seconds until the scenario accepts input. The game's clock runs in real time, so fades and waits count.</returns>
    private static double Visit(PlayedGame game)
    {
        game.Ui.Press(ChallengeCards.PathOf(game, "Submission", "Valley"));
        game.Host.RunUntil(PlayedGame.IsReady<ChallengeDetailsState>);
        var clock = Stopwatch.StartNew();
        Find.First<ChallengeDetailsPopupController>()?.EnterChallenge();
        for (var last = 0.0; !PlayedGame.IsReady<ScenarioState>(); Thread.Sleep(1))
        {
            var now = clock.Elapsed.TotalSeconds;
            game.Host.Run(1, (float)(now - last));
            last = now;
        }

        var seconds = clock.Elapsed.TotalSeconds;
        Settle(game);
        game.Ui.Press("Scenario_TopPanel/Content/Back");
        game.WaitForMenu();
        Settle(game);
        return seconds;
    }

    private static void Settle(PlayedGame game)
    {
        game.Host.Run(30);
        game.Host.RunUntil(static () => !ExternalWork.IsPending);
        game.Host.Run(30);
    }

    private static void PrintFootprint(PlayedGame game, string when) => Console.WriteLine(
        $"{when}: heap {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0} MB " +
        $"({game.Host.Log.Lines.Sum(static line => line.Text.Length * sizeof(char)) / 1e6:0.0} MB of it the test host's log), " +
        $"{Texture.UnreleasedCount} textures, {EntityWorld.Default.Count} entities, {Find.All<Transform>(includePersistent: true).Count} objects");
}
