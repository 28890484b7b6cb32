using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.EndToEnd.Audio;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.Tutorial.Ui;
using Korvex.Vantor.Global.UserSettings.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Tutorial;

/// <summary>The authored tutorial, played from a new player's first start.</summary>
public sealed class FirstTownTests
{
    private static readonly DateTimeOffset _morning = new(2026, 3, 2, 8, 1, 0, TimeSpan.Zero);

    private static readonly string[] _wholeWay =
    [
        "Welcome", "Camera.Pan", "Camera.Zoom", "Camera.Turn", "Roads.Choose", "Roads.Draw", "Houses.Open", "Houses.Drag", "Nature.Choose",
        "Nature.Paint", "Clearing.Choose", "Clearing.Sweep", "Practice.Requirements", "Practice.Fill", "Practice.Admire", "Practice.Submit",
        "Name", "Rewards", "Voting.Start", "Voting.Choose", "Challenge.LeaveVoting", "Challenge.OpenHome", "Challenge.Pick", "Farewell",
    ];

    private static IInventoryDataReader Inventory => DataReaders.Cache.Require<IInventoryDataReader>();

    private static int OfferedStructures => Balancing.GetAllRefs<StructureResource>().Count(Inventory.CanAccess);

    /// <summary>The coins of a new player and those that the lessons pay.</summary>
    private static int GrantedCoins => Balancing.Singleton<UserProfileSingleton>().InitialInventory
        .Concat(Balancing.GetAll<TutorialResource>().SelectMany(static tutorial => tutorial.Modules!).SelectMany(static module => module.Rewards ?? []))
        .Where(static item => item.ResourceRef == Goods.Coins).Sum(static item => item.Quantity);

    public static TheoryData<int> Seeds() =>
        [.. Enumerable.Range(1, int.TryParse(global::System.Environment.GetEnvironmentVariable("TUTORIAL_SEEDS"), out var count) ? count : 3)];

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void Following_the_hints_leads_through_every_lesson_into_a_real_challenge(int width, int height)
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Release, startTime: _morning);
        game.Host.Host.Services.Device.ScreenSize = new Vector2(width, height);
        game.StartAsPlayer(withTutorial: true);
        var player = new Newcomer(game, seed: 1);
        var ear = Ear.Create();

        player.FollowUntil("Roads.Choose");
        Assert.Equal(6, OfferedStructures);
        AssertFramed(player, "Tools/Roads");
        player.FollowUntil("Clearing.Choose");
        player.Follow();
        Assert.Equal("Nature", player.Highlighted?.GetComponentInChildren<Label>()?.Text);
        player.FollowUntil("Practice.Submit");
        AssertFramed(player, "Content/Submit");
        player.FollowUntil("Name");
        Assert.False(game.Ui.IsVisible("Submission/Sending/Card"));
        player.FollowUntil("Rewards");
        player.Wait(1);

        Assert.Equal($"{GrantedCoins:N0}", game.Ui.TextOf("Rewards/Card/Page/Coins"));
        var rewards = Find.All<TutorialPracticeChallengeRewards>(includePersistent: true).Single();
        var counters = rewards.GetComponentsInChildren<CounterHandler>();
        Assert.Equal(3, counters.Count);
        Assert.All(counters, static counter =>
        {
            counter.UpdateCounter(149.27f);
            Assert.Equal("149", counter.GetComponentInChildren<Label>()?.Text);
        });
        Assert.DoesNotContain(game.Requests, static request => request.Contains("inventory") && !request.StartsWith("GET", StringComparison.Ordinal));

        player.FollowUntil("Voting.Start");
        var opaqueTabs = Find.All<TutorialFadeController>(includePersistent: true).Where(static tab => tab.GetComponent<CanvasGroup>()?.Alpha == 1);
        Assert.Equal(["Voting"], opaqueTabs.Select(static tab => tab.Owner.Name));
        var button = new Vector3[4];
        player.Highlighted!.GetWorldCorners(button);
        Assert.True(
            Corners("Hint/Card").Max(static corner => corner.X) < button.Min(static corner => corner.X), "The hint covers the button that it names.");

        player.FollowUntil("Voting.Choose");
        player.Wait(1);
        Assert.True(
            HighestPoint("Pair") < MathF.Min(LowestPoint("Guide"), LowestPoint("Hint/Card")), "The tutorial covers the designs to vote on.");

        player.FollowUntil("Challenge.Pick");
        AssertFramed(player, "Card/Build");
        player.FollowToTheEnd();
        player.Wait(1);

        Assert.Equal(_wholeWay, player.Seen);
        Assert.Superset(new HashSet<string> { "Sound_Greeting", "Sound_Hint", "Sound_Coins", "Sound_Success", "Sound_Vote" }, ear.Heard);
        AssertBackToNormal(game);
        Assert.Equal(GrantedCoins, Inventory.GetLocalItemCount(Goods.Coins));
        var structures = Balancing.GetAllRefs<StructureResource>().ToList();
        Assert.Equal(
            Balancing.Singleton<UserProfileSingleton>().InitialInventory.Where(item => structures.Exists(structure => structure.Guid == item.ResourceRef.Guid))
                .Sum(static item => item.Quantity),
            structures.Sum(Inventory.GetLocalItemCount));
        var reports = game.Requests.Where(static request => request.StartsWith("POST tutorial", StringComparison.Ordinal)).ToList();
        Assert.Equal(9, reports.Count);

        game.Restart();
        game.StartAsPlayer(withTutorial: true);
        game.WaitForMenu();
        Assert.Null(Find.Named("TutorialOverlay"));
        Assert.Empty(game.Host.Log.Errors);
    }

    [Fact]
    public void The_tutorial_resumes_after_closing_the_game_at_any_step()
    {
        var data = Directory.CreateTempSubdirectory("tutorial-");
        try
        {
            // Each run gets one step further than the one before. A run that starts after the voting opens on the home tab by itself.
            foreach (var step in _wholeWay.Except(["Challenge.OpenHome"]))
            {
                using var run = Start(data.FullName);
                new Newcomer(run, seed: 2).FollowUntil(step);
                Assert.Empty(run.Host.Log.Errors);
            }

            using var game = Start(data.FullName);
            var player = new Newcomer(game, seed: 2);
            player.FollowToTheEnd();

            Assert.Equal(["Challenge.Pick", "Farewell"], player.Seen);
            Assert.Equal(GrantedCoins, Inventory.GetLocalItemCount(Goods.Coins));
        }
        finally
        {
            data.Delete(true);
        }
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_player_who_presses_anything_is_still_led_to_the_end(int seed)
    {
        using var game = Start();
        var player = new Newcomer(game, seed);
        var random = new Random(seed);

        for (var move = 0; move < 90 && !Newcomer.IsFinished; move++)
        {
            for (var i = random.Next(-2, 5); i > 0; i--) player.Interrupt();
            if (random.Next(30) == 0)
            {
                game.Restart();
                game.StartAsPlayer(withTutorial: true);
            }

            player.Follow();
        }

        player.FollowToTheEnd();
        player.Wait(1);
        AssertBackToNormal(game);
    }

    [Fact]
    public void Taking_a_tool_brings_a_camera_back_that_has_left_the_lawn()
    {
        using var game = Start();
        var player = new Newcomer(game, seed: 1);
        player.FollowUntil("Camera.Pan");
        var camera = Find.First<CameraController>()!;
        var start = camera.BuildPose.Focus;
        var window = game.Host.Host.Services.Device.ScreenSize;
        for (var i = 0; i < 3; i++) game.Host.Drag(window * new Vector2(0.8f, 0.2f), window * new Vector2(0.2f, 0.6f), MouseButton.Left);
        player.Wait(2);
        Assert.True(Vector3.Distance(start, camera.BuildPose.Focus) > 20);

        game.Ui.Press("Tools/Roads");
        player.Wait(3);

        Assert.InRange(Vector3.Distance(start, camera.BuildPose.Focus), 0, 2);
    }

    [Fact]
    public void Taking_a_tool_leaves_a_camera_alone_that_looks_at_the_edge_of_the_lawn()
    {
        using var game = Start();
        var player = new Newcomer(game, seed: 1);
        player.FollowUntil("Camera.Pan");
        var camera = Find.First<CameraController>()!;
        var bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
        var edge = bounds.GetClosestPosition(camera.BuildPose.Focus + new Vector3(500, 0, 0), AreaBoundsType.BuildableArea);
        TestBoard.InRunningArea(game).LookAt(new Vector2(edge.X - 1, edge.Z));
        var focus = camera.BuildPose.Focus;

        game.Ui.Press("Tools/Roads");
        player.Wait(3);

        Assert.InRange(Vector3.Distance(focus, camera.BuildPose.Focus), 0, 1);
    }

    [Fact]
    public void The_sound_can_be_switched_off_during_practice()
    {
        using var game = Start();
        var player = new Newcomer(game, seed: 1);
        player.FollowUntil("Camera.Pan");

        game.Ui.Press("Scenario_TopPanel/Content/Settings");
        player.Wait(1);
        Assert.Null(player.Hint);
        game.Ui.Press("Music/Switch");
        game.Ui.Press("Settings/Card/Close");
        player.Wait(1);

        Assert.True(DataReaders.Cache.Require<UserSettingsDataReader>().IsMusicMuted());
        Assert.Equal("Camera.Pan", player.Hint);
    }

    [Fact]
    public void With_nothing_to_vote_on_the_tour_goes_on_to_the_challenges()
    {
        using var game = Start();
        var player = new Newcomer(game, seed: 1);
        player.FollowUntil("Rewards");
        for (var i = 0; i < 50; i++) game.Faults.Refuse("GET", "challenge/pick", KnownErrors.General.NotFound);

        player.FollowToTheEnd();

        Assert.Equal(["Rewards", "Challenge.OpenHome", "Challenge.Pick", "Farewell"], player.Seen.TakeLast(4));
    }

    [Fact]
    public void A_failed_progress_request_offers_a_restart()
    {
        using var game = new PlayedGame();
        game.Faults.Refuse("GET", "tutorial/progression", new NimbralException(0, 503, "out of order"));
        System.Bootstraps.StartSettings.SkipsTutorial = false;

        game.Host.RunUntil(() => game.Ui.IsVisible("SoftResetWarning/Card"));
        game.Host.Run(30);
        game.Ui.Press("SoftResetWarning/Card/Restart");
        game.StartAsPlayer(withTutorial: true);

        new Newcomer(game, seed: 1).FollowUntil("Camera.Pan");
    }

    private static PlayedGame Start(string? data = null)
    {
        var game = new PlayedGame(flavour: BuildFlavour.Release, data: data, startTime: _morning);
        game.StartAsPlayer(withTutorial: true);
        return game;
    }

    private static void AssertBackToNormal(PlayedGame game)
    {
        const TutorialBoolFlags GameState = TutorialBoolFlags.BuildView | TutorialBoolFlags.RequirementsMet |
            TutorialBoolFlags.HasStructureOrTagRequirements | TutorialBoolFlags.StructureBuildToolActive;
        Assert.Equal(TutorialBoolFlags.None, DataReaders.Cache.Require<ITutorialDataReader>().GetCurrentFlags() & ~GameState);
        Assert.Equal(Balancing.GetAllRefs<StructureResource>().Count, OfferedStructures);
        string[] parts = ["Hint", "Guide", "Host", "Dim", "Popup", "Rewards"];
        Assert.DoesNotContain(parts, part => game.Ui.IsVisible($"TutorialOverlay/{part}/Card") || game.Ui.IsVisible($"TutorialOverlay/{part}"));

        // A cancelled purchase or a refused name is logged as an error too.
        var errors = game.Host.Log.Errors.Where(static error => error.Contains("   at ") || error.Contains("Tutorial")).ToList();
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    private static float HighestPoint(string path) => Corners(path).Max(static corner => corner.Y);

    private static float LowestPoint(string path) => Corners(path).Min(static corner => corner.Y);

    private static Vector3[] Corners(string path)
    {
        var names = path.Split('/');
        var corners = new Vector3[4];
        ((RectTransform)names.Skip(1).Aggregate(Find.Named(names[0])!, static (o, name) => o.FindChild(name)!).Transform).GetWorldCorners(corners);
        return corners;
    }

    private static void AssertFramed(Newcomer player, string path)
    {
        player.Wait(0.5f);
        var target = player.Highlighted!;
        var frame = Find.All<TutorialAreaHighlight>(includePersistent: true).Single(highlight => highlight.Target == target).Transform;
        var (framed, framing) = (new Vector3[4], new Vector3[4]);
        target.GetWorldCorners(framed);
        ((RectTransform)frame).GetWorldCorners(framing);

        Assert.EndsWith(path, target.Owner.Path);
        Assert.All(framed.Zip(framing), static corners => Assert.InRange((corners.First - corners.Second).AsVector2().Length(), 1, 20));
    }
}
