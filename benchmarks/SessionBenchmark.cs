/*
 * Repeats a round of building, submitting, voting and browsing, so that memory can be compared
 * between rounds. Run opens the window and the game and calls PlayRound, whose parts click by UI
 * path through Press and print the working set through Report. Drawing is switched on only inside
 * ShowUntil, which Show, Press and Report use; calls that run the game host directly advance the
 * game undrawn. Each part expects the screen on which the part before it ended, so their order
 * matters.
 */
using System.Diagnostics;
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Desktop;
using Korvex.Engine.Input;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;

namespace Korvex.Benchmarks;

/// <summary>
/// Plays a long session of the release flavour in a real window and prints the memory after each part of it. Building and clicking
/// run without drawing; everything else is drawn in real time. Run it through benchmarks/session.
/// </summary>
internal sealed class SessionBenchmark(DesktopHost window, PlayedGame game)
{
    private const double TimeoutSeconds = 300;

    private static readonly Process _process = Process.GetCurrentProcess();

    private readonly Stopwatch _clock = Stopwatch.StartNew();

    public static void Run(int rounds)
    {
        using var window = DesktopHost.Open(new DesktopOptions("Benchmark"));
        // Declared after the window, so it is disposed before it.
        using var game = new PlayedGame(flavour: BuildFlavour.Release, startTime: new DateTimeOffset(2026, 3, 2, 8, 1, 0, TimeSpan.Zero), keepsFiles: false);
        var session = new SessionBenchmark(window, game);
        game.StartInMenu();
        // The window is resized in the last round but one, and never in the first: with 5 rounds
        // that is round 4, with 2 rounds none. The final round then shows the memory after
        // resizing.
        for (var round = 1; round <= rounds; round++) session.PlayRound(round, resizes: round == rounds - 1 && round > 1);
    }

    private void PlayRound(int round, bool resizes)
    {
        Console.Write($"round {round,2}:");
        Press("Main_SidePanel/Tabs/Home");
        Build(resizes);
        Submit();
        Vote();
        Browse();

        // The next round gets other challenges and other designs to vote on.
        game.Host.Run(1, 30 * 60);
        Show(2);
        // Process keeps the figures it has read until Refresh discards them.
        _process.Refresh();
        Console.WriteLine($" peak {_process.PeakWorkingSet64 >> 20} MiB");
    }

    private void Build(bool resizes)
    {
        var challenge = ChallengeCards.NameOf(ChallengeCards.In("Submission")[0]);
        Press(ChallengeCards.PathOf(game, "Submission", challenge) + "/Build");
        Press("ChallengeDetails/Card/Footer/Playable/Enter");
        ShowUntil(PlayedGame.IsReady<ScenarioState>);
        Show(1);
        // The tools may already be showing, and then this button must not be pressed.
        if (!game.Ui.IsVisible("Tools/Roads")) Press("Scenario_TopPanel/Content/View");
        ShowUntil(PlayedGame.IsReady<ScenarioState>);
        var builder = new TownBuilder(TestBoard.InRunningArea(game)) { MaxHouses = 10 };
        builder.LayRoads();
        builder.BuildHouses();
        TurnCamera();
        Report(challenge);
        if (!resizes) return;

        // The original size is restored afterwards, so "back" can be compared with the figure
        // printed before the resize.
        var size = window.Device.ScreenSize;
        Resize(new Vector2(1920, 1080));
        Report("at 1920x1080");
        Resize(size);
        Report("back");
    }

    private void Submit()
    {
        ((ChallengeRequirementService)game.Require<IChallengeRequirementService>()).ForceRequirementsMet(true);
        Press("Scenario_TopPanel/Content/View");
        Report("diorama");
        Press("Content/Submit");
        // A level-up card may come before the result, so either one ends the wait, and level-up
        // cards are closed first.
        ShowUntil(() => game.Ui.IsVisible("LevelUp/Card/Continue") || game.Ui.IsVisible("Result/Card/Continue"));
        Report("submitted");
        while (game.Ui.IsVisible("LevelUp/Card/Continue")) Press("LevelUp/Card/Continue");
        Press("Result/Card/Continue");
        ShowUntil(PlayedGame.IsReady<MainMenuState>);
    }

    private void Vote()
    {
        for (var session = 0; session < 2; session++)
        {
            Press("Main_SidePanel/Tabs/Voting");
            Press("Info/Start");
            for (var pair = 0; pair < 5; pair++)
            {
                ShowUntil(() => game.Ui.IsVisible("Left/Card/Well/Loaded/Picture"));
                Show(0.5);
                Press("Pair/Left/Card");
            }

            Press("Finish/Buttons/Done");
        }

        Report("voted");
    }

    private void Browse()
    {
        foreach (var tab in (string[])["Leaderboards", "Shop", "Player", "Home"])
        {
            Press("Main_SidePanel/Tabs/" + tab);
            game.Host.Input.Pointer = window.Device.ScreenSize / 2;
            Show(1, () => game.Host.Input.Scroll(-0.3f));
            Show(1, () => game.Host.Input.Scroll(0.6f));
        }

        Report("menu");
    }

    private void Resize(Vector2 size)
    {
        window.Resize((int)size.X, (int)size.Y);
        // The new size counts once the device reports it; turning the camera earlier would use the
        // old middle of the screen.
        ShowUntil(() => window.Device.ScreenSize == size);
        TurnCamera();
    }

    private void TurnCamera()
    {
        var input = game.Host.Input;
        input.Pointer = window.Device.ScreenSize / 2;
        Show(0.2);
        input.Hold(MouseButton.Right);
        // Moves 4 pixels a frame for one second, so the angle depends on the frame rate.
        Show(1, () => input.Pointer += new Vector2(4, 0));
        input.Release(MouseButton.Right);
    }

    private void Press(string path)
    {
        // A click needs a visible target, no pending external work and, further down, no remaining
        // reason for an input lock.
        ShowUntil(() => game.Ui.IsVisible(path) && !ExternalWork.IsPending);
        game.Host.Run(30);
        game.Host.RunUntil(static () => QuendelContainer.Get<IUiDirector>().InputLockHandler.GetLockReasons().Count == 0);
        game.Ui.Press(path);
        Show(0.8);
    }

    private void Report(string part)
    {
        Show(1);
        // The figure is read after the full look is reached, with a second of drawing on either
        // side, so that parts are compared in a similar state.
        ShowUntil(() => window.Painter.ShowsFullLook);
        Show(1);
        _process.Refresh();
        Console.Write($" {part} {_process.WorkingSet64 >> 20},");
    }

    private void Show(double seconds, Action? everyFrame = null)
    {
        var end = _clock.Elapsed.TotalSeconds + seconds;
        // The action runs inside the condition, so after each drawn frame, and its input reaches
        // the frame after that. Even 0 seconds draw one frame.
        ShowUntil(() =>
        {
            everyFrame?.Invoke();
            return _clock.Elapsed.TotalSeconds >= end;
        });
    }

    private void ShowUntil(Func<bool> condition)
    {
        var end = _clock.Elapsed.TotalSeconds + TimeoutSeconds;
        window.Draws = true;
        do
        {
            // The game runs on a device of its own, which has to follow the window's size in each
            // frame.
            game.Host.Host.Services.Device.ScreenSize = window.Device.ScreenSize;
            window.Step(game.Host.Host);
            // Checked before the condition, so a condition first met after the limit still throws.
            if (_clock.Elapsed.TotalSeconds > end) throw new TimeoutException("The session got stuck.");
        }
        while (!condition());

        window.Draws = false;

        // The test harness records both, which the game does not.
        game.DrainExchanges();
        foreach (var (kind, text) in game.Host.Log.Drain())
            if (kind is LogKind.Error or LogKind.Exception) Console.Error.WriteLine(text);
    }
}
