using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Meta.Challenges;
using Korvex.Vantor.Meta.Challenges.Config;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TasksDisplay;
using Korvex.Vantor.Meta.Challenges.DisplayElements;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MessageInbox.DisplayElements;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;

namespace Korvex.Vantor.EndToEnd.Home;

public sealed class HomeTests : IDisposable
{
    private const string Details = "ChallengeDetails/Card/";
    private const string Submitted = "Main_Home/Content/Heading/Submitted/Text";
    private const string Kept = "Main_Home/Content/Heading/Kept/Text";
    private const string Badge = "Main_SidePanel/Inbox/Unread/Count";

    /// <summary>Hilltop runs every quarter of an hour; the other challenges do not change before 10:00.</summary>
    private static readonly DateTime _hilltopVoting = new(2026, 5, 4, 9, 15, 0, DateTimeKind.Utc);

    private static readonly NimbralException _outage = new(1, 500, "Out of order");

    private readonly PlayedGame _game = new(startTime: _hilltopVoting.AddMinutes(-5));

    private static ChallengesDataReader Challenges => DataReaders.Cache.Require<ChallengesDataReader>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_lists_are_sorted_and_follow_the_clock()
    {
        Start();
        var hilltop = ChallengeCards.In("Submission")[0];
        Assert.Equal((_hilltopVoting, "Hilltop"), (hilltop.VotingTimeUtc, ChallengeCards.NameOf(hilltop)));
        Assert.Equal("Valley", ChallengeCards.NameOf(ChallengeCards.In("Submission")[^1]));
        var ends = ChallengeCards.In("Finished").Select(static run => (ChallengeCards.NameOf(run), run.EndVotingTimeUtc)).Where(static run => run.Item1 == "Hilltop");
        Assert.Equal(ends.OrderByDescending(static run => run.EndVotingTimeUtc), ends);
        Assert.Equal("0h 4m", _game.Ui.TextOf(ChallengeCards.PathOf(_game, "Submission", "Hilltop") + "/Picture/Timer/Text").Trim());

        var counts = $"Got 3 Submission Challenges, 3 Voting Challenges and {ChallengeCards.In("Finished").Count} Archived Challenges.";
        Assert.Contains(_game.Host.Log.Lines, line => line.Text.Contains(counts));

        SkipTo(-59.5);
        Assert.Contains(hilltop, ChallengeCards.In("Submission"));
        SkipTo(-58.9);
        Assert.DoesNotContain(hilltop, ChallengeCards.In("Submission"));
        SkipTo(0.5);
        Assert.DoesNotContain(hilltop, ChallengeCards.In("Voting"));
        Assert.Single(_game.Requests, static request => request.Contains("schedul"));
        SkipTo(1.1);
        Assert.Contains(ChallengeCards.In("Voting"), run => run.ScheduleEventId == hilltop.ScheduleEventId);
        Assert.Equal(_hilltopVoting.AddMinutes(15), ChallengeCards.In("Submission")[0].VotingTimeUtc);
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Theory]
    [InlineData(-30)]
    [InlineData(60)] // a computer that has slept
    public void A_clock_that_jumps_brings_the_challenges_of_its_day(int days)
    {
        Start();

        var time = _hilltopVoting.AddDays(days);
        _game.Host.Host.SyncWallClock(time);

        _game.Host.RunUntil(() => ChallengeCards.In("Submission") is { Count: 3 } open && open[0].VotingTimeUtc == time.AddMinutes(15));
        Assert.Equal(3, ChallengeCards.In("Voting").Count);
    }

    [Fact]
    public void A_submitted_design_is_voted_on_and_rated_once_six_seconds_after_the_menu_opens()
    {
        Start();
        var hilltop = ChallengeCards.In("Submission")[0];
        Submit(hilltop);
        Revisit();
        Assert.DoesNotContain("Hilltop", ChallengeCards.In("Submission").Select(ChallengeCards.NameOf));
        Assert.True(_game.Ui.IsVisible(Submitted));

        SkipTo(2);
        Assert.False(_game.Ui.IsVisible(Submitted));
        Open("Voting", "Hilltop");
        _game.Host.RunUntil(() => _game.Ui.IsVisible(Details + "Own/Design/Picture/Loaded"));
        Assert.True(_game.Ui.IsVisible(Details + "Own/Design/InVoting"));
        Assert.Equal("0h 14m", _game.Ui.TextOf(Details + "Footer/InVoting/Timer/Text"));
        Assert.False(_game.Ui.IsVisible(Details + "Footer/Playable/Enter"));
        _game.Ui.Press(Details + "Footer/InVoting/Vote");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Main_Voting/Content/Body/Card/Info/Start"));

        SkipTo(16 * 60);
        Revisit();
        var unread = int.Parse(_game.Ui.TextOf(Badge));
        _game.Host.Run(200);
        Assert.Empty(Ratings());
        _game.Host.RunUntil(() => Ratings().Any(), limit: 3);
        _game.Host.RunUntil(() => _game.Ui.TextOf(Badge) == $"{unread + 1}");
        _game.Host.Run(400);
        Assert.Single(Ratings());

        var stars = $"{Challenges.GetFinalRatingForChallenge(hilltop.ScheduleEventId) / 100f:F1}";
        var picturePath = ChallengeCards.PathOf(_game, "Finished", "Hilltop") + "/Picture/";
        Assert.Contains(stars, _game.Ui.TextOf(picturePath + "Own/Text"));
        Open("Finished", "Hilltop");
        Assert.Equal(stars, _game.Ui.TextOf(Details + "Own/Design/Result/Rating"));
        _game.Ui.Press(Details + "Footer/NewResult");
        _game.Host.RunUntil(() => _game.Ui.TextOf(Badge) == $"{unread}");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Message/Result"));
        _game.Host.Run(40);
        _game.Ui.Press("MessageInbox/Card/Panel/Close");
        _game.Host.Run(40);
        Open("Finished", "Hilltop");
        _game.Host.RunUntil(static () => Find.First<ChallengeDetails>()!.GetComponentsInChildren<TopRatedChallengeDisplay>().Count() > 2);
        Assert.Equal("Challenge ended on 5/4/2026", _game.Ui.TextOf(Details + "Footer/Ended"));
        Assert.False(_game.Ui.IsVisible(Details + "Footer/NewResult"));
        Assert.Empty(_game.Host.Log.Errors);

        IEnumerable<string> Ratings() => _game.Requests.Where(static request => request.Contains("/rate"));
    }

    [Fact]
    public void The_details_of_a_challenge_in_voting_lead_to_its_own_vote()
    {
        Start();
        var voting = DataReaders.Cache.Require<VotingDataReader>();
        var hilltop = ChallengeCards.In("Voting").Single(static run => ChallengeCards.NameOf(run) == "Hilltop");
        Assert.NotEqual(hilltop.ScheduleEventId, voting.GetCurrentScheduleEventId());
        Open("Voting", "Hilltop");

        _game.Ui.Press(Details + "Footer/InVoting/Vote");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Main_Voting/Content/Body/Card/Info/Start"));
        _game.Host.Run(30);
        _game.Ui.Press("Main_Voting/Content/Body/Card/Info/Start");
        _game.Host.RunUntil(() => voting.GetVotingState() == VotingState.ChoiceDataLoadedWaitingForChoice);

        Assert.Equal(hilltop.ScheduleEventId, voting.GetCurrentScheduleEventId());
        Assert.NotNull(voting.GetCurrentChoice()!.LeftSubmissionData!.UserId);

        _game.Host.RunUntil(PlayedGame.IsReady<VotingSessionState>);

        // The player finishes an open session, but does not return to one whose run has ended.
        SkipTo(70);
        Assert.Equal(hilltop.ScheduleEventId, voting.GetCurrentScheduleEventId());
        _game.Ui.Press("VotingSession/Content/Back");
        _game.WaitForMenu();
        _game.Host.RunUntil(() => ChallengeCards.In("Voting").Exists(run => run.ScheduleEventId == voting.GetCurrentScheduleEventId()));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void The_details_say_how_many_tickets_the_player_has_when_they_do_not_suffice()
    {
        Start();
        _game.Host.Await(_game.Require<IInventoryService>().ChangeQuantity(49, Goods.Tickets));

        Open("Submission", "Valley");

        Assert.Contains(" 49:", _game.Ui.TextOf(Details + "Footer/Playable/Cost/Caption"));
    }

    [Fact]
    public void A_player_without_an_open_challenge_reads_when_the_next_one_starts()
    {
        Start();

        Find.First<HomeSectionsView>()!.Show(_game.Require<ChallengeRequests>(), open: 0, voting: 1, finished: 1);

        var start = TimeZoneInfo.ConvertTimeFromUtc(_hilltopVoting, Time.Provider.LocalTimeZone);
        Assert.Contains($"{start:HH:mm}", _game.Ui.TextOf("Main_Home/Content/Submission/Card/Status/Empty/Text"));
    }

    [Fact]
    public void After_a_submission_the_first_remaining_card_takes_the_free_room()
    {
        Start();
        var widths = Widths();

        Submit(ChallengeCards.In("Submission")[0]);
        Revisit();

        Assert.Equal(2, Widths().Count);
        Assert.Equal(widths[^1], Widths()[1]);
        Assert.InRange(Widths().Sum(), widths.Sum() - 4, widths.Sum() + 4);
        _game.EnterChallenge(ChallengeCards.NameOf(ChallengeCards.In("Submission")[0]));

        static List<float> Widths() => [.. Find.All<ChallengeDisplayList>(includePersistent: true)
            .Single(static list => list.Owner.Path.EndsWith("/Submission/List", StringComparison.Ordinal))
            .VisibleViews.Select(static view => view.Root.Size.X)];
    }

    [Fact]
    public void The_details_show_tasks_and_prizes_and_lead_into_the_run()
    {
        Start();
        var valley = ChallengeCards.In("Submission")[^1];

        Open("Submission", "Valley");
        var popup = Find.First<ChallengeDetails>()!;
        Assert.Equal(3, popup.GetComponentsInChildren<ChallengeTaskRequirementListItem>().Count());
        Assert.Equal(valley.ResourceRef.Get().ChallengeRewards!.Count, popup.GetComponentsInChildren<RewardListItem>().Count());
        Assert.EndsWith($"{valley.ResourceRef.Get().SubmissionReward.Quantity}", _game.Ui.TextOf(Details + "Footer/Playable/Reward/Amount"));
        _game.Host.RunUntil(() => popup.GetComponentInChildren<RawImage>()?.Texture is not null);
        Close();

        _game.EnterChallenge("Valley");
        Assert.Same(valley, Challenges.GetCurrentChallenge());
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_saved_design_can_be_continued_or_is_named_while_its_challenge_is_closed()
    {
        Start();
        _game.EnterChallenge("Hilltop");
        _game.Host.Run(30);
        TestBoard.InRunningArea(_game).Put("Cottage", 0, 0);
        _game.Ui.Press("Scenario_TopPanel/Content/Back");
        _game.WaitForMenu();
        WaitForRequests();

        Assert.Equal(("Continue", "Build"), (LabelOf("Hilltop"), LabelOf("Valley")));
        Assert.False(_game.Ui.IsVisible(Kept));

        SkipTo(-58.9);
        Assert.StartsWith("On the Hill", _game.Ui.TextOf(Kept));
        SkipTo(2);
        Assert.False(_game.Ui.IsVisible(Kept));
        Assert.Equal("Continue", LabelOf("Hilltop"));

        string LabelOf(string challenge) => _game.Ui.TextOf(ChallengeCards.PathOf(_game, "Submission", challenge) + "/Build/Face/Content/Label");
    }

    [Theory]
    [InlineData("Hilltop", 15)]    // the voting ends before the grace period does
    [InlineData("Valley", 30)]
    public void The_scenario_counts_down_to_the_deadline_and_then_through_the_grace_period(string challenge, int extraMinutes)
    {
        const string Deadline = "Scenario_TopPanel/Content/Challenge/Deadline/Text";
        Start();
        _game.EnterChallenge(challenge);
        var deadline = (Challenges.GetCurrentChallenge()!.VotingTimeUtc - _hilltopVoting).TotalSeconds;
        var plate = Find.First<ChallengeDeadlineDisplay>()!.GetComponentInChildren<UrgencyTint>()!.GetComponent<Image>()!;
        var alarm = Color.Parse("#C8472D");
        if (deadline > 3600) Assert.NotEqual(alarm, plate.Color);

        SkipTo(deadline - 150);
        Assert.True(_game.Ui.IsVisible(Deadline));
        Assert.Equal(alarm, plate.Color);
        Assert.Equal("0h 2m left", _game.Ui.TextOf(Deadline));
        SkipTo(deadline + 1);
        Assert.Equal($"Extra time: {extraMinutes - 1}m left", _game.Ui.TextOf(Deadline));
        Assert.Equal(alarm, plate.Color);
        SkipTo(deadline + extraMinutes * 60 + 1);
        Assert.Equal("This round has closed", _game.Ui.TextOf(Deadline));
    }

    [Fact]
    public void A_challenge_with_a_missing_presentation_asset_has_no_picture_and_is_named_in_the_log()
    {
        Start();
        var challenge = new ChallengeResource { Name = "Bare" };

        Assert.Null(_game.Host.Await(ChallengeImageUtils.LoadChallengeSpriteAsync(challenge)));
        Assert.Contains(_game.Host.Log.Lines, static line => line.Text.Contains("Missing ChallengeMetaConfig for challenge Bare"));

        challenge.ChallengeMetaConfig = new() { AssetId = "Gone" };
        Assert.Null(_game.Host.Await(ChallengeImageUtils.LoadChallengeSpriteAsync(challenge)));
        Assert.Contains(_game.Host.Log.Errors, static error => error.Contains("ChallengeMetaConfig Gone for challenge Bare could not be found"));
    }

    [Fact]
    public void A_visit_to_a_scenario_leaves_no_textures_entities_or_objects_behind()
    {
        Start();
        var afterFirstVisit = Visit();

        Assert.Equal(afterFirstVisit, Visit());
        Assert.Empty(_game.Host.Log.Errors);

        (int Textures, int Entities, int Objects) Visit()
        {
            _game.EnterChallenge("Valley");
            _game.Host.Run(30);
            _game.Ui.Press("Scenario_TopPanel/Content/Back");
            _game.WaitForMenu();
            WaitForRequests();
            return (Texture.UnreleasedCount, EntityWorld.Default.Count, Find.All<Transform>(includePersistent: true).Count);
        }
    }

    [Fact]
    public void Open_details_stop_offering_a_run_that_has_closed()
    {
        Start();
        Open("Submission", "Hilltop");

        SkipTo(2);

        Assert.False(_game.Ui.IsVisible(Details + "Footer/Playable/Enter"));
        Assert.True(_game.Ui.IsVisible(Details + "Own/None/Title"));
    }

    [Fact]
    public void A_click_on_a_card_that_has_just_closed_does_not_open_the_next_one()
    {
        Start();
        var hilltop = ChallengeCards.In("Submission")[0];
        ChallengeCards.PathOf(_game, "Submission", "Hilltop");
        var card = ScreenGestures.Centre(Find.Named("Hilltop")!);
        _game.Host.Input.Pointer = card;
        SkipTo(-58.9);
        Assert.DoesNotContain(hilltop, ChallengeCards.In("Submission"));

        _game.Host.Click(card);
        _game.Host.Run(60);
        Assert.Null(Find.First<ChallengeDetails>());

        _game.Host.Click(card);
        _game.Host.RunUntil(PlayedGame.IsReady<ChallengeDetailsState>);
    }

    [Fact]
    public void A_restart_as_the_run_in_the_open_details_closes_logs_no_error()
    {
        Start();
        Open("Submission", "Hilltop");

        _game.Host.Run(1, 6 * 60);
        _game.Restart();
        _game.StartInMenu();

        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_menu_left_open_for_days_still_offers_challenges()
    {
        Start();

        _game.Host.Run(1, 3 * 24 * 3600);

        _game.Host.RunUntil(static () => ChallengeCards.In("Submission").Count(static run => run.VotingTimeUtc > Time.UtcNow) == 3);
    }

    [Fact]
    public void A_menu_left_open_keeps_its_quick_challenges_and_moves_its_vote_and_its_details_on()
    {
        Start();
        Open("Submission", "Valley");
        _game.Faults.Refuse("GET", "schedul", _outage);

        for (var quarter = 0; quarter < 5; quarter++)
        {
            SkipTo(quarter * 900 + 5);
            WaitForRequests();
            SkipTo(quarter * 900 + 70);
            WaitForRequests();
            Assert.Contains("Hilltop", ChallengeCards.In("Submission").Select(ChallengeCards.NameOf));
            var picked = DataReaders.Cache.Require<VotingDataReader>().GetCurrentScheduleEventId();
            Assert.Contains(ChallengeCards.In("Voting"), run => run.ScheduleEventId == picked);
        }

        Assert.True(_game.Ui.IsVisible(Details + "Footer/Playable/Enter"));
        SkipTo(24 * 3600);
        WaitForRequests();
        Assert.False(_game.Ui.IsVisible(Details + "Footer/Playable/Enter"));
    }

    [Fact]
    public void Failed_requests_leave_the_menu_open_and_can_be_repeated()
    {
        _game.Faults.Refuse("GET", "schedul", _outage);
        _game.Faults.Refuse("POST", "schedul", _outage);
        _game.Faults.Refuse("GET", "inboxmessage", _outage);
        Start();
        Assert.Null(Find.First<SoftResetWarning>());

        _game.Ui.Press("Main_Home/Content/Submission/Card/Status/Failed/Retry");

        _game.Host.RunUntil(static () => ChallengeCards.In("Submission").Count > 0);
        Assert.False(_game.Ui.IsVisible("Main_Home/Content/Submission/Card"));
    }

    [Fact]
    public void The_daily_reward_is_requested_by_the_first_menu_after_its_time_has_passed()
    {
        Start();
        Revisit();
        Assert.Equal(1, Checks());

        SkipTo(25 * 3600);
        WaitForRequests();
        Assert.Equal(1, Checks());
        Revisit();
        Revisit();
        Assert.Equal(2, Checks());

        int Checks() => _game.Requests.Count(static request => request.Contains("recurrent", StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Lets the menu hide runs in their last minute, which the shipped configuration does not.</summary>
    private void Start()
    {
        _game.StartInMenu();
        BoardBrushing.Tune(BoardBrushing.Config<ChallengesGlobalConfig>(), "_hideSecondsBeforeSubmissionEnds", 60f);
        NotificationBuses.Meta.GetPublishAction<ViewableChallengesUpdatedNotification>()();
        WaitForRequests();
    }

    private void Submit(ChallengeData challenge)
    {
        var picture = File.ReadAllBytes(Path.Combine(DataFolders.FindContent(), "balancing", "pictures", "Hilltop01.jpg"));
        var request = new ChallengeSubmissionRequest { Screenshot = picture, UsedStructures = [] };
        _game.Host.Await(_game.Require<IChallengesService>().SubmitEntry(challenge.ScheduleEventId, challenge.ResourceRef, request));
    }

    private void Revisit()
    {
        _game.Host.Await(_game.Require<IGameAreaService>().ReloadContext(GameArea.Meta));
        _game.WaitForMenu();
        WaitForRequests();
    }

    private void WaitForRequests()
    {
        var requests = _game.Require<ChallengeRequests>();
        _game.Host.RunUntil(() => !requests.IsLoading && !ExternalWork.IsPending);
        _game.Host.Run(2);
    }

    /// <summary>Moves the clock to a time relative to the start of Hilltop's voting.</summary>
    private void SkipTo(double seconds)
    {
        _game.Host.Run(1, (float)(_hilltopVoting.AddSeconds(seconds) - Time.UtcNow).TotalSeconds);
        _game.Host.Run(2);
    }

    private void Open(string section, string challenge)
    {
        // A fetched schedule rebinds the cards, which would drop the press.
        WaitForRequests();
        _game.Ui.Press(ChallengeCards.PathOf(_game, section, challenge));
        _game.Host.RunUntil(PlayedGame.IsReady<ChallengeDetailsState>);
    }

    private void Close()
    {
        _game.Ui.Press(Details + "Close");
        _game.WaitForMenu();
    }
}
