using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.EndToEnd.Inbox;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.Leaderboards.Controllers;
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Data.EntryData;
using Korvex.Vantor.Meta.Leaderboards.DisplayElements.Leaderboards;
using Korvex.Vantor.Meta.MainSidePanel;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Leaderboards;

public sealed class LeaderboardsTests : IDisposable
{
    private readonly PlayedGame _game = new(startTime: new DateTimeOffset(2026, 5, 4, 9, 32, 0, TimeSpan.Zero));

    private static LeaderboardsDataReader Boards => DataReaders.Cache.Require<LeaderboardsDataReader>();

    private static UserDataReader Users => DataReaders.Cache.Require<UserDataReader>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_restart_while_a_list_is_still_scrolling_logs_no_error()
    {
        OpenTab();
        _game.Ui.Drag("Body/Value/List", new(0, 400), seconds: 0.04f);

        _game.Restart();
        _game.StartInMenu();

        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void The_player_finds_their_own_rank_and_a_row_opens_a_profile_until_the_tab_changes()
    {
        OpenTab();
        var ratings = Boards.GetEntries<PlayerStarRatingLeaderboardEntryData>();
        var list = Find.First<PlayerStarRatingList>()!;
        Assert.Equal(Users.GetLoggedInUserName(), _game.Ui.TextOf("OwnRatingRow/Name"));

        list.ScrollTo(0);
        _game.Host.Run(3);
        Assert.Equal(Enumerable.Range(1, ratings.Count), ratings.Select(static entry => entry.Rank));
        Assert.Equal(ratings[0].UserName, TextOf(list.VisibleViews[0], "Name"));
        Assert.Equal(ratings[0].Rating, float.Parse(TextOf(list.VisibleViews[0], "Score")), 0.051f);
        Assert.InRange(ratings[0].Rating, 3, 5);
        Assert.Equal(ratings.Count, Find.First<TotalCreationValueList>()!.Count);

        list.ScrollTo(ratings.FindIndex(static entry => entry.UserId == Users.GetLoggedInUserId()));
        _game.Host.Run(3);
        Assert.Equal(Users.GetLoggedInUserName(), _game.Ui.TextOf("OwnRatingRow/Name"));
        _game.Ui.Press("Rows/OwnRatingRow");
        var director = QuendelContainer.Get<IUiDirector>();
        _game.Host.RunUntil(() => director.TryGetState<PlayerProfileState>(out _) && director.InputLockHandler.GetLockReasons().Count == 0);

        Find.First<MainSidePanelController>()!.ChangeUiState(MainMenuState.Substates.Council, animate: true);
        _game.WaitForMenu();
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void The_own_design_replaces_the_first_row_whose_rating_it_reaches()
    {
        OpenTab();
        var entries = Boards.GetEntries<TopDesignsLeaderboardEntryData>();
        var list = Find.First<TopDesignsList>()!;
        var submissions = DataReaders.Cache.Require<ChallengesDataReader>().GetUserSubmissions();
        var second = (int)MathF.Round(entries[1].Rating * 100);

        Assert.Equal([], OwnRows(100));
        Assert.Equal([entries[0].Rating > entries[1].Rating ? 1 : 0], OwnRows(second));
        Assert.Equal(entries.Count, list.Count);
        Assert.Equal(Users.GetLoggedInUserName(), _game.Ui.TextOf("OwnTopDesignRow/Name"));
        Assert.Equal([0], OwnRows(500));
        Assert.NotEmpty(_game.Ui.TextOf("OwnTopDesignRow/Challenge"));

        int[] OwnRows(int rating)
        {
            submissions[entries[0].ScheduleEventId] = new UserSubmissionData(default, entries[0].ScheduleEventId, true, false, entries[2].Diorama, rating, 0);
            Find.First<LeaderboardsController>()!.PopulateLeaderboards();
            _game.Host.Run(3);
            return [.. Enumerable.Range(0, list.Count).Where(i => list.SelectTemplate(list.Get(i)) == TopDesignsList.USER_TEMPLATE)];
        }
    }

    [Fact]
    public void A_result_that_arrives_while_the_menu_is_open_is_ranked()
    {
        OpenTab();
        var run = ChallengeCards.In("Submission").Single(static open => ChallengeCards.NameOf(open) == "Hilltop");
        var picture = File.ReadAllBytes(Path.Combine(DataFolders.FindContent(), "balancing", "pictures", "Hilltop01.jpg"));
        var service = _game.Require<IChallengesService>();
        _game.Host.Await(service.SubmitEntry(run.ScheduleEventId, run.ResourceRef, new() { Screenshot = picture, UsedStructures = [] }));
        _game.Host.Await(service.RequestUserSubmissions());

        _game.Host.Run(1, 30 * 60);

        _game.Host.RunUntil(static () => Boards.GetEntries<PlayerStarRatingLeaderboardEntryData>()
            .Exists(static entry => entry.UserId == Users.GetLoggedInUserId() && entry.Rating > 0));
        _game.Host.Run(60);
        Assert.Equal(2, _game.Requests.Count(static request => request.Contains("allstar")));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_result_that_does_not_raise_the_players_rating_is_listed_among_the_best_designs()
    {
        OpenTab();
        var run = _game.AddFinishedRun(500);
        var service = _game.Require<IChallengesService>();
        _game.Host.Await(Task.WhenAll(service.RequestViewableChallenges(), service.RequestUserSubmissions()));

        _game.Host.RunUntil(() => Boards.GetEntries<TopDesignsLeaderboardEntryData>()
            .Exists(entry => entry.ScheduleEventId == run && entry.UserId == Users.GetLoggedInUserId()));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_failed_leaderboard_offers_a_retry_and_the_others_still_show()
    {
        _game.Faults.Refuse("GET", "vantor/leaderboard/user/value", KnownErrors.General.NotFound);
        OpenTab();
        Assert.Equal((true, 0), (Find.First<PlayerStarRatingList>()!.Count > 0, Find.First<TotalCreationValueList>()!.Count));

        var response = new TaskCompletionSource();
        _game.Faults.Delay("GET", "vantor/leaderboard/user/value", response.Task);
        _game.Ui.Press("Value/Status/Failed/Retry");
        _game.Host.Run(3);
        Assert.True(_game.Ui.IsVisible("Rating/Status/Loading"));

        response.SetResult();
        _game.Host.RunUntil(static () => Find.First<TotalCreationValueList>()!.Count > 0);
        Assert.False(_game.Ui.IsVisible("Value/Status/Failed"));
    }

    private static string TextOf(ItemViewsHolder row, string label) =>
        row.Root.GetComponentsInChildren<Label>().Single(text => text.Owner.Name == label).Text;

    private void OpenTab()
    {
        _game.StartInMenu();
        _game.Host.RunUntil(static () => !Boards.IsUpdatingLeaderboards && !ExternalWork.IsPending);
        _game.OpenTab("Leaderboards");
    }
}
