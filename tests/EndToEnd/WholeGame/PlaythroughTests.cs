/*
 * Plays one long session through the controls on screen, then closes the game and starts it again
 * on the same data folder to prove that everything was kept. The stages build on one another:
 * tutorial, submission, votes, claimed result, new name, purchases and an unfinished town. Most
 * compare figures from the game's data readers before and after their clicks. Press, WaitFor and
 * Rest pace the clicks, since a control may still be opening or a request under way.
 */
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.EndToEnd.Tutorial;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.MessageInbox.DisplayElements;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using static Korvex.Vantor.EndToEnd.ScreenGestures;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>The release game from its first start to the first result, with the mouse and keyboard and without developer commands.</summary>
public sealed class PlaythroughTests : IDisposable
{
    private const string ResultRow = "MessageItem_SubmissionResult/Content/Face";

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("playthrough-");
    private PlayedGame _game;

    public PlaythroughTests() => _game = Launch(new DateTimeOffset(2026, 3, 2, 8, 1, 0, TimeSpan.Zero));

    private static ChallengeResource Hilltop => Balancing.GetAll<ChallengeResource>().Single(static challenge => challenge.Name == "Hilltop");

    private static int Level => TestBoard.Reader<UserDataReader>().GetCurrentUserMetaData()!.Value.Level;

    /// <summary>
    /// Counts what the user placed in the loaded area and leaves out structures from other
    /// placement sources.
    /// </summary>
    private static int Houses =>
        TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Count(static house => house.Id.PlacementSource == PlacementSource.UserSpace);

    /// <summary>
    /// Structures are those in the inventory, summed over all kinds, not the houses standing in a
    /// town.
    /// </summary>
    private static (int Coins, int Gems, int Tickets, int Structures) Possessions => (Count(Goods.Coins), Count(Goods.Gems), Count(Goods.Tickets),
        Balancing.GetAllRefs<StructureResource>().Sum(TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount));

    public void Dispose()
    {
        _game.Dispose();
        _data.Delete(recursive: true);
    }

    [Fact]
    public void A_new_player_reaches_a_result_and_finds_everything_again_after_a_restart()
    {
        // A click in the moment in which the notice appears would not count.
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Document/Card/Page") && _game.Ui.TextOf("Document/Card/Page").Contains("other servers"));
        Press("Document/Card/Accept");
        _game.StartAsPlayer(withTutorial: true);
        new Newcomer(_game, seed: 1).FollowToTheEnd();
        LeaveScenario();

        BuildAndSubmit();
        Vote();
        var rating = ClaimResult();
        Rename("Ada Mason");
        Shop();
        _game.OpenTab("Home");
        _game.EnterChallenge("Valley");
        var roads = BuildTown(maxHouses: 2).Segments.Count;
        LeaveScenario();
        // Taken after the last purchase and after leaving Valley, so that nothing in the test
        // changes these figures before the restart.
        var before = (Possessions, Level);
        // The second game goes on from the first one's clock, which ClaimResult has moved half an
        // hour ahead, not from the start date.
        var now = new DateTimeOffset(Time.UtcNow);
        // The log belongs to the game that is about to be disposed, so it is checked now.
        Assert.Empty(_game.Host.Log.Errors);
        var warnings = _game.Host.Log.Lines.Where(static line => line.Kind == LogKind.Warning).Select(static line => line.Text)
            .Where(static text => !text.Contains("The default value was returned", StringComparison.Ordinal)).Distinct().ToList();
        Assert.True(warnings.Count == 0, string.Join('\n', warnings));

        _game.Dispose();
        _game = Launch(now);
        _game.WaitForMenu();
        Rest();

        Assert.Equal(before, (Possessions, Level));
        Assert.Equal("Ada Mason", _game.Ui.TextOf("Main_SidePanel/Player/Face/Card/Name"));
        Press("Main_SidePanel/Inbox");
        Assert.Equal(rating, _game.Ui.TextOf(ResultRow + "/Rating/Figure"));
        Press("MessageInbox/Card/Panel/Close");
        _game.EnterChallenge("Valley");
        // Valley was left without submitting, so its roads and both houses must come back from the
        // saved data.
        Assert.Equal((roads, 2), (TestBoard.InRunningArea(_game).Segments.Count, Houses));
        Assert.Null(Find.Named("TutorialOverlay"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    private static int Count(ResourceRef<ItemResource> item) => TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(item);

    /// <summary>
    /// StartSettings is static and could keep what another test left there, so each launch sets it:
    /// no fixed area, and the tutorial not skipped.
    /// </summary>
    private PlayedGame Launch(DateTimeOffset time)
    {
        var game = new PlayedGame(flavour: BuildFlavour.Release, data: _data.FullName, showsNotice: true, startTime: time);
        (StartSettings.Area, StartSettings.SkipsTutorial) = (null, false);
        return game;
    }

    private TestBoard BuildTown(int maxHouses)
    {
        Rest();
        // View shows and hides the tools, so it is pressed only while they are hidden.
        if (!_game.Ui.IsVisible("Tools/Roads")) Press("Scenario_TopPanel/Content/View");
        var board = TestBoard.InRunningArea(_game);
        var builder = new TownBuilder(board) { MaxHouses = maxHouses, SpendsOwnCoins = true };
        builder.LayRoads();
        builder.BuildHouses();
        return board;
    }

    private void LeaveScenario()
    {
        Press("Scenario_TopPanel/Content/Back");
        if (_game.Ui.IsVisible("Popup/Card/Leave")) Press("Popup/Card/Leave");
        _game.WaitForMenu();
    }

    private void BuildAndSubmit()
    {
        var start = Possessions;
        _game.EnterChallenge("Hilltop");
        BuildTown(maxHouses: 12);
        // Taken after building, so that the coins spent on houses drop out of the sums below.
        var built = Possessions;
        Assert.True(built.Coins < start.Coins, "No house was bought.");

        Press("Scenario_TopPanel/Content/View");
        Press("Content/Submit");
        Press("LevelUp/Card/Continue");
        Press("Result/Card/Continue");
        _game.WaitForMenu();

        Assert.Equal(2, Level);
        // Two payments fall together: the rewards of level 2 and the submission reward. A lookup
        // yields an empty sequence for a missing resource, so its sum is 0. With 100 coins left
        // and prizes of 50 and 20, 170 are expected.
        var prizes = Balancing.GetAll<ProgressionTableResource>().Single().ProgressionTable!.Single(static level => level.Level == 2).Rewards!
            .Append(Hilltop.SubmissionReward).ToLookup(static prize => prize.ResourceRef, static prize => prize.Quantity);
        var coins = built.Coins + prizes[Goods.Coins].Sum();
        // The entry cost is due on submission, not on entering, so built.Tickets still contains
        // it.
        var tickets = built.Tickets + prizes[Goods.Tickets].Sum() - Hilltop.EntryCost.Quantity;
        Assert.Equal((coins, tickets), (Possessions.Coins, Possessions.Tickets));
        Assert.True(Possessions.Structures > built.Structures);
    }

    private void Vote()
    {
        var tickets = Count(Goods.Tickets);
        Press("Tabs/Voting");
        Press("Info/Start");
        for (var pair = 0; pair < 5; pair++)
        {
            WaitFor("Left/Card/Well/Loaded/Picture");
            Press("Pair/Left/Card");
        }

        Press("Finish/Buttons/Done");
        Assert.True(Count(Goods.Tickets) > tickets);
    }

    /// <returns>The rating as it is shown.</returns>
    private string ClaimResult()
    {
        var coins = Count(Goods.Coins);
        // One step of 1800 seconds moves the game half an hour on, so that the result can arrive.
        _game.Host.Run(1, 30 * 60);
        _game.Host.RunUntil(() => _game.Ui.TextOf("Main_SidePanel/Inbox/Unread/Count") == "3");
        Press("Main_SidePanel/Inbox");
        Press(ResultRow);
        // The pattern also fails on null, so this waits for the reveal to appear and then to
        // finish before the figure is read.
        _game.Host.RunUntil(static () => Find.First<RatingReveal>() is { IsAnimating: false });
        var rating = _game.Ui.TextOf("Content/Stage/Figure");
        Press("MessageInbox/Card/Panel/Close");

        Assert.Matches(@"^[1-5]\.\d$", rating);
        // Requirements are in hundredths, and each one reached pays: a rating of 3.5 becomes 350,
        // which earns the coins for 300 and 350 but not for 400.
        var prizes = Hilltop.ChallengeRewards!.Where(prize => prize.RatingRequirement <= 100 * decimal.Parse(rating) && prize.Reward!.ResourceRef == Goods.Coins);
        Assert.Equal(coins + prizes.Sum(static prize => prize.Reward!.Quantity), Count(Goods.Coins));
        return rating;
    }

    private void Rename(string name)
    {
        _game.OpenTab("Player");
        Press("Player/Rename");
        _game.Ui.Type(name + "\n");
        _game.Host.RunUntil(() => _game.Ui.TextOf("Player/Overview/Name") == name);
        _game.Host.Run(30);
    }

    /// <summary>Pays for gems in the test store and spends gems on a bundle.</summary>
    private void Shop()
    {
        var start = Possessions;
        Press("Purse/Gems/More");
        PressFirst("Price");
        Press("TestStorePrompt/Card/Buy");
        _game.Host.RunUntil(() => Possessions.Gems > start.Gems);
        // A second snapshot separates the two purchases: gems rise with the payment and must fall
        // again with the bundle.
        var paid = Possessions;

        Press("Shop/Tabs/Bundles");
        PressFirst("Price");
        Rest();
        PressFirst("Buy");
        _game.Host.RunUntil(() => Possessions.Structures > paid.Structures);
        Assert.True(Possessions.Gems < paid.Gems);

        // Several controls can share a name, so the leftmost is taken. This does not wait: with
        // none pressable, MinBy throws.
        void PressFirst(string name) => _game.Host.Click(Pressable().Where(control => control.Name == name).Select(Centre).MinBy(static at => at.X));
    }

    private void Press(string path)
    {
        WaitFor(path);
        // On a busy machine, a screen can be visible before its transition lets it be pressed.
        _game.Host.RunUntil(() => Pressable().Exists(control => control.Path.EndsWith(path, StringComparison.Ordinal)));
        _game.Ui.Press(path);
        Rest();
    }

    private void WaitFor(string path)
    {
        _game.Host.RunUntil(() => _game.Ui.IsVisible(path));
        Rest();
    }

    /// <summary>Waits for transitions and requests.</summary>
    private void Rest()
    {
        // Twelve frames of 0.05 seconds, 0.6 in all, give a click time to start its request or
        // take its lock. Checked at once, the condition below could hold before either exists.
        _game.Host.Run(12, 0.05f);
        _game.Host.RunUntil(static () => !ExternalWork.IsPending && Monkey.Locks.Count == 0);
    }
}
