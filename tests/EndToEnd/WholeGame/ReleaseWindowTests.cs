/*
 * Operates the built release program from outside and judges it by its request log, exit code and
 * saved data. Rehearse first plays the gestures in a headless game and records where each control
 * is; the real run then clicks at those places and follows its progress by the logged lesson
 * reports. Once the program has quit, a game inside the test process opens its data to confirm the
 * road and the house. Two further tests cover failed starts, told apart by exit code.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.EndToEnd.Tutorial;
using Korvex.Vantor.System.Bootstraps;
using static Korvex.Vantor.EndToEnd.ScreenGestures;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>The release program in a real window, with mouse events from another process.</summary>
public sealed class ReleaseWindowTests : IDisposable
{
    /// <summary>The tutorial reports each finished lesson: camera, roads, houses.</summary>
    private const string Lesson = "POST /backend/tutorial";

    /// <summary>
    /// In pixels from the bottom left, the road runs from (240, 204) to (560, 204), and the plot at
    /// (400, 246) lies just above its middle.
    /// </summary>
    private static readonly Vector2 _roadStart = ReleaseProgram.WindowSize * new Vector2(0.3f, 0.34f);
    private static readonly Vector2 _roadEnd = ReleaseProgram.WindowSize * new Vector2(0.7f, 0.34f);
    private static readonly Vector2 _plot = ReleaseProgram.WindowSize * new Vector2(0.5f, 0.41f);

    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("release-window-");

    /// <summary>
    /// Sees only a game inside the test process, so it serves the rehearsal and the reopened data,
    /// not the program in the window.
    /// </summary>
    private static int Houses =>
        TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Count(static house => house.Id.PlacementSource == PlacementSource.UserSpace);

    public void Dispose() => _home.Delete(recursive: true);

    [Fact]
    public void A_new_player_builds_a_road_and_a_house_in_the_practice_challenge()
    {
        Assert.SkipUnless(ReleaseProgram.CanRun, "Needs Xvfb and xdotool.");
        var at = Rehearse();
        using var program = new ReleaseProgram(_home.FullName);

        program.Repeat("the notice", () => program.CountRequests("GET /publisher/legal/pages") > 0);

        // This takes seconds, in which the notice costs the least processor time.
        program.RestartSoundServer();
        // Must precede the first click: the rehearsed places hold only for this window size, with
        // the window in the corner of the screen.
        program.ArrangeWindow();
        program.Repeat("the login", () => program.CountRequests("POST /backend/user") > 0, Click("Accept"));

        // A second click on a tool puts it down, so every attempt takes another tool first.
        program.Repeat("the tools", () => program.CountRequests(Lesson) >= 1, Click("Welcome"), Click("Clear"));
        // The log keeps earlier reports, so the counts add up: 1 after the camera, 2 after roads,
        // 3 after houses.
        program.Repeat("a road", () => program.CountRequests(Lesson) >= 2,
            Click("Buildings"), Click("Roads"), Click("Road"), () => program.Drag(_roadStart, _roadEnd), Click("Ok"));
        program.Repeat("a house", () => program.CountRequests(Lesson) >= 3,
            Click("Roads"), Click("Buildings"), () => program.Drag(at["House"], Above(at["House"]), _plot));
        // The program must have ended before its log is judged and a second game opens its data
        // folder.
        Assert.Equal(0, program.Quit());

        Assert.DoesNotContain(File.ReadLines(Path.Combine(program.DataFolder, "game.log")), static line => line.Contains("[Error]") || line.Contains("[Exception]"));
        using var game = new PlayedGame(flavour: BuildFlavour.Release, data: program.DataFolder, showsNotice: true, startTime: DateTimeOffset.UtcNow);
        game.StartAsPlayer(withTutorial: true);
        Assert.Contains(TestBoard.InRunningArea(game).Segments, static road => road.PlacementSource == PlacementSource.UserSpace);
        Assert.NotEqual(0, Houses);

        Action Click(string control) => () => program.Click(at[control]);
    }

    /// <summary>
    /// Neither path can become a folder: the first is a regular file, and the second lies beneath
    /// one.
    /// </summary>
    [Theory]
    [InlineData("file")]
    [InlineData("file/missing")]
    public void A_program_that_cannot_write_to_its_data_folder_says_so_in_a_window(string folder)
    {
        Assert.SkipUnless(ReleaseProgram.CanRun, "Needs Xvfb and xdotool.");
        File.WriteAllText(Path.Combine(_home.FullName, "file"), "");
        using var program = new ReleaseProgram(Path.Combine(_home.FullName, folder));

        Assert.Equal(1, program.CloseMessage());
    }

    [Fact]
    public void A_program_without_a_graphics_driver_says_so_in_a_window()
    {
        Assert.SkipUnless(ReleaseProgram.CanRun, "Needs Xvfb and xdotool.");
        using var program = new ReleaseProgram(_home.FullName, hasOpenGl: false);

        Assert.Equal(3, program.CloseMessage());
    }

    private static Vector2 Above(Vector2 tile) => tile + new Vector2(0, ReleaseProgram.WindowSize.Y / 5);

    /// <summary>Plays the same gestures headless to find where the controls are, so that a change of layout does not break the test.</summary>
    private static Dictionary<string, Vector2> Rehearse()
    {
        // Matches the tiles of whichever tool is open, so the same path finds the road and, after
        // Buildings, the house.
        const string Tile = "Track/Bar/List/";
        using var game = new PlayedGame(flavour: BuildFlavour.Release, showsNotice: true);
        game.Host.Host.Services.Device.ScreenSize = ReleaseProgram.WindowSize;
        (StartSettings.Area, StartSettings.SkipsTutorial) = (null, false);
        var player = new Newcomer(game, seed: 1);
        Dictionary<string, Vector2> at = [];

        game.Host.Click(Locate("Accept", "Card/Accept"));
        game.Host.Click(Locate("Welcome", "/Close"));
        game.Host.Click(Locate("Clear", "Tools/Clear"));
        game.Host.Click(Locate("Roads", "Tools/Roads"));
        game.Host.Click(Locate("Road", Tile));
        game.Host.Drag(_roadStart, _roadEnd, Engine.Input.MouseButton.Left);
        game.Host.Click(Locate("Ok", "Confirmation/Ok"));
        game.Host.Click(Locate("Buildings", "Tools/Buildings"));
        // Arguments are evaluated from left to right, so Locate has stored House before Above
        // reads it. The tile is pulled 120 pixels up first, then to the plot.
        game.Host.Drag(Locate("House", Tile), Above(at["House"]), Engine.Input.MouseButton.Left, thenTo: _plot);
        // Places from a rehearsal that built no house would be useless to the real run.
        Assert.Equal(1, Houses);
        return at;

        Vector2 Locate(string name, string path)
        {
            game.Host.RunUntil(() => FindControl(path) is not null, seconds: 0.1f);
            player.Wait(1);
            // Searched again after the wait, as the control may have moved in the meantime.
            return at[name] = Centre(FindControl(path)!);
        }

        // MinBy gives null when nothing matches, and Locate runs the game until that changes.
        static SceneObject? FindControl(string path) =>
            Pressable().Where(control => control.Path.Contains(path, StringComparison.Ordinal)).MinBy(static control => Centre(control).X);
    }
}
