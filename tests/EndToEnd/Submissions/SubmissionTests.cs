/*
 * Follows a submission from the button through the picture, the upload, the result panel and any
 * level-up screens to the menu. Tests prepare tickets, experience and buildings, press Submit and
 * wait for a panel or a state, then compare what the screen shows with the inventory, the recorded
 * requests and the save on disk. Server faults are armed before the press, one for each request
 * that is to go wrong, so their number decides which attempt gets through. The recurring rules are
 * that a design is charged once, that a save is deleted only after success, and that the player
 * always has a way on.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Quendel.UI.Widgets;
using Korvex.Testing;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.EndToEnd.Audio;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Data;
using Korvex.Vantor.System.LocalNotification;
using Nimbral.Common.Exceptions;
using Vantor.Common.Challenge;

namespace Korvex.Vantor.EndToEnd.Submissions;

/// <summary>From the submit button through the result panel and the level-up screen to the main menu.</summary>
public sealed class SubmissionTests : SubmittingPlayer
{
    private const string Submit = "Content/Submit";
    private const string Continue = "Result/Card/Continue";
    private const string LevelUpContinue = "LevelUp/Card/Continue";

    private static int Level => TestBoard.Reader<UserDataReader>().GetCurrentUserMetaData()!.Value.Level;

    [Fact]
    public void A_design_is_uploaded_once_with_its_picture_and_counts_and_its_save_is_deleted()
    {
        // Exactly one fee, so that a second charge could not go unnoticed.
        Own(Goods.Tickets, Fee);
        Own(Experience, 7);
        Place("Cottage", 2);
        Place("Villa");
        // Belongs to the challenge and not to the player, so it must not appear among the
        // submitted structures.
        Board.Put("Barn", 0, 10, layer: PlacementSource.ChallengeSpace);
        // Writes the save now, because its deletion could not be observed if it had never existed.
        Board.Service<IChallengeSaveGameService>().PersistCurrentChallengeData();
        // The expected coins include the reward and are worked out before the submission changes
        // the inventory.
        var (challenge, save, coins) = (Challenge, SavePath, Count(Goods.Coins) + Reward);
        ShowDiorama();

        Ui.Press(Submit);
        // Submits a second time while the first attempt has just begun. The single upload further
        // down shows that this is ignored.
        Find.First<DioramaViewController>()!.SubmitChallenge();
        Host.Run(2);
        Assert.True(Ui.IsVisible("Submission/Posing"), "nothing tells the player that the picture is being taken");
        // The picture is taken before anything is sent, so no request may exist at this point.
        Assert.Empty(Uploads);
        WaitFor("Result/Card");
        // The panel starts from the experience owned before this design.
        Assert.Equal("7", Ui.TextOf("Card/Total/Amount"));
        Assert.False(Ui.IsVisible("Content/Back"));
        var rewardTexts = new HashSet<string>();
        // The condition is checked again and again while the game runs, which lets it collect the
        // different amounts shown while the reward counts up.
        Host.RunUntil(() =>
        {
            rewardTexts.Add(Ui.TextOf("Result/Card/Reward/Amount"));
            return Ui.IsVisible(Continue);
        });
        WaitFor(Continue);
        Assert.True(rewardTexts.Count > 5, "the reward did not count up");
        Assert.EndsWith($"+{Reward}", Ui.TextOf("Result/Card/Reward/Amount"));

        Assert.Equal($"PUT challenge/{challenge.ScheduleEventId.Id}/{challenge.ResourceRef.Guid} 200", Assert.Single(Uploads));
        var request = ProtoBuf.Serializer.Deserialize<ChallengeSubmissionRequest>(Board.Game.Exchanges.Last(static e => e.Method == "PUT").Body.AsSpan());
        var picture = ImageReader.Read(request.Screenshot!)!;
        // A JPEG file starts with these two bytes.
        Assert.Equal([0xFF, 0xD8], request.Screenshot![..2]);
        Assert.Equal((1280, 960), (picture.Width, picture.Height));
        // The barn of the challenge is missing from the list, as it should be.
        Assert.Equal([(Goods.Cottage, 2), (Goods.Villa, 1)], request.UsedStructures!.Select(static used => (used.ResourceRef, used.Quantity)));
        Assert.False(File.Exists(save));
        // The logged address must have no query part, hence the check for a question mark.
        Assert.Contains(Host.Log.Lines, static line => line.Text.Contains("Submission successful! Uploaded picture URL: http") && !line.Text.Contains('?'));
        Assert.Equal((0, coins, 0), (Count(Goods.Tickets), Count(Goods.Coins), Count(Goods.Cottage)));
        // Two cottages at 5 points and a villa at 15 make 25, and 7 + 25 = 32.
        Assert.Equal(("25", "32"), (Ui.TextOf("Value/Line/Amount"), Ui.TextOf("Card/Total/Amount")));
        Assert.Matches(@"\d+d \d+h \d+m", Ui.TextOf("Card/Countdown"));
        // The reminder is stored under the id of the scheduled event, and its text names the
        // design.
        var reminder = TestBoard.Reader<LocalNotificationDataReader>().GetNotification(challenge.ScheduleEventId.Id)!;
        Assert.Contains(Ui.TextOf("Result/Card/Name"), reminder.Body);
        // 32 points are fewer than the 50 that level 2 costs, so no level may be claimed.
        Assert.DoesNotContain("POST inventory/upgrade 200", Board.Game.Requests);

        Ui.Press(Continue);
        Board.Game.WaitForMenu();
        Assert.False(File.Exists(save));
        Assert.Empty(Board.Errors);
    }

    [Fact]
    public void The_hidden_controls_take_no_clicks_while_the_picture_is_taken()
    {
        Own(Goods.Tickets, Fee);
        ShowDiorama();

        Ui.Press(Submit);
        Host.Run(2);

        // Without this check the loop below might not run at all and the test would pass without
        // testing anything.
        Assert.True(Ui.IsVisible("Submission/Posing"));
        while (Ui.IsVisible("Submission/Posing"))
        {
            // Checked in each frame until the picture is done, as a control could become clickable
            // for a moment only.
            Assert.Empty(ScreenGestures.Pressable().Select(static control => control.Path));
            Host.Run();
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_design_whose_response_is_lost_is_charged_once_and_shows_its_result(int lostResponses)
    {
        Own(Goods.Tickets, Fee);
        Place("Cottage", 2);
        var coins = Count(Goods.Coins) + Reward;
        ShowDiorama();
        // Each call arms one fault, so with two of them the repeated request loses its response as
        // well.
        for (var i = 0; i < lostResponses; i++) Board.Game.Faults.Cut("PUT", "challenge/");

        Ui.Press(Submit);
        // Also stops at a failure, which the next line then reports at once instead of waiting for
        // a panel that never comes.
        Host.RunUntil(() => Ui.IsVisible(Continue) || State == SubmissionState.Failed);

        Assert.NotEqual(SubmissionState.Failed, State);
        WaitFor(Continue);
        // All armed faults were used up, so the responses really were lost.
        Assert.False(Board.Game.Faults.IsArmed);
        Assert.Equal((0, coins, 0), (Count(Goods.Tickets), Count(Goods.Coins), Count(Goods.Cottage)));
        // The player starts without experience, so the gain shown on the panel equals the total
        // owned.
        Assert.Equal($"{Count(Experience)}", Ui.TextOf("Value/Line/Amount"));
    }

    [Fact]
    public void A_design_that_was_charged_during_an_outage_can_be_sent_again_without_a_second_fee()
    {
        Own(Goods.Tickets, Fee);
        Place("Cottage", 2);
        Own(Goods.Cottage, 5);
        ShowDiorama();
        // With both responses lost and the query for submissions refused, the game cannot learn
        // that the server has accepted the design. It reports a failure although the fee is gone.
        for (var i = 0; i < 2; i++) Board.Game.Faults.Cut("PUT", "challenge/");
        Board.Game.Faults.Refuse("GET", "challenge", new NimbralException(0, 500, "out of order"));
        Ui.Press(Submit);
        // The failure and the refreshed inventory can arrive at different times, so both are
        // awaited.
        Host.RunUntil(static () => State == SubmissionState.Failed && Count(Goods.Tickets) == 0);
        // Two of the five cottages went into the design.
        Assert.Equal(3, Count(Goods.Cottage));

        Press(Submit);

        // The player has no tickets left, but the fee for this design is already paid and must not
        // be asked for again.
        Assert.False(Ui.IsVisible("Tickets/Card"));
        WaitFor(Continue);
        // The second attempt takes neither tickets nor cottages.
        Assert.Equal((0, 3), (Count(Goods.Tickets), Count(Goods.Cottage)));
        Assert.Equal("10", Ui.TextOf("Value/Line/Amount"));
    }

    [Fact]
    public void A_refused_design_keeps_its_save_and_can_be_submitted_again()
    {
        Own(Goods.Tickets, Fee);
        Place("Cottage");
        Board.Service<IChallengeSaveGameService>().PersistCurrentChallengeData();
        ShowDiorama();
        Board.Game.Faults.Refuse("PUT", "challenge/", new NimbralException(0, 500, "out of order"));

        Ui.Press(Submit);
        WaitFor("GenericToast/Content/Card");

        Assert.StartsWith("Submission failed", Ui.TextOf("GenericToast/Content/Card/Message"));
        Assert.Equal(SubmissionState.Failed, State);
        Assert.True(File.Exists(SavePath));
        Assert.True(Ui.IsVisible("Content/Back"));
        // A refusal, unlike a lost response, costs nothing.
        Assert.Equal(Fee, Count(Goods.Tickets));
        // Together with the 70 frames below, this requires the message to stay for more than 220
        // frames and to be gone after 290.
        Host.Run(220);
        Assert.True(Ui.IsVisible("GenericToast/Content/Card"));
        Host.Run(70);
        Assert.False(Ui.IsVisible("GenericToast/Content/Card"));

        Press(Submit);
        WaitFor(Continue);
        Assert.False(File.Exists(SavePath));
    }

    [Fact]
    public void A_second_attempt_in_the_frame_of_a_failure_does_not_leave_the_screen_without_a_way_on()
    {
        Own(Goods.Tickets, Fee);
        ShowDiorama();
        // One refusal is for the press below and one for the attempt that ImpatientPlayer adds.
        // The third attempt succeeds.
        for (var i = 0; i < 2; i++) Board.Game.Faults.Refuse("PUT", "challenge/", new NimbralException(0, 500, "out of order"));
        var player = new SceneObject("Player").AddComponent<ImpatientPlayer>();

        Ui.Press(Submit);
        Host.RunUntil(() => player.HasTriedAgain);
        Host.Run(10);
        // The second attempt is running, so the controls must stay hidden. The clean-up after the
        // first failure must not bring them back.
        Assert.False(Ui.IsVisible("Content/Back"));
        Host.RunUntil(static () => State == SubmissionState.Failed);

        Press(Submit);
        WaitFor(Continue);
    }

    [Theory]
    [InlineData(-60, 400, null)]
    [InlineData(60, 500, null)]    // an outage during the grace period
    [InlineData(60, 400, "Submission_TooLate")]
    [InlineData(-60, 507, "DiskFull_Check")]
    public void A_refusal_names_its_reason_if_the_player_can_do_something_about_it(int secondsLate, int status, string? reason)
    {
        Own(Goods.Tickets, Fee);
        // A negative value puts the start of voting into the future: -60 means that the player
        // still has a minute, 60 that voting began a minute ago.
        Challenge.VotingTimeUtc = Time.UtcNow.AddSeconds(-secondsLate);
        ShowDiorama();
        Board.Game.Faults.Refuse("PUT", "challenge/", new NimbralException(1, status, "refused"));

        Ui.Press(Submit);
        WaitFor("GenericToast/Content/Card");

        var (texts, shown) = (TestBoard.Reader<LocaDataReader>(), Ui.TextOf("GenericToast/Content/Card/Message"));
        // Looks for both known texts in each case, so a message with the wrong reason fails too.
        // With a null reason neither may appear.
        foreach (var known in (string[])["Submission_TooLate", "DiskFull_Check"])
            Assert.Equal(known == reason, shown.Contains(texts.Tr(known)));
    }

    [Fact]
    public void Submit_is_disabled_as_soon_as_the_round_accepts_no_more_designs()
    {
        Own(Goods.Tickets, Fee);
        // Voting began ten minutes ago, but designs are accepted until it ends, which is 20
        // seconds from now.
        Challenge.VotingTimeUtc = Time.UtcNow.AddMinutes(-10);
        Challenge.EndVotingTimeUtc = Time.UtcNow.AddSeconds(20);
        ShowDiorama();
        var submit = Find.Named("Submit")!.GetComponent<AnimatedButton>()!;
        // Still enabled during voting, so it is the end of voting that disables it below.
        Assert.True(submit.Interactable);

        Host.RunUntil(() => !submit.Interactable);

        Assert.True(Time.UtcNow >= Challenge.EndVotingTimeUtc);
        Assert.True(Ui.IsVisible("Submit/Closed"));
        Assert.False(Ui.IsVisible("Submit/Hints/Final"));
    }

    /// <summary>A cottage is worth 5 points; levels 2 and 3 cost 50 and 250.</summary>
    [Theory]
    [InlineData(45, 2, "0")]
    [InlineData(307, 3, "12")]
    public void Every_level_that_is_reached_opens_the_level_up_screen_and_the_bar_starts_again(int experience, int lastLevel, string remainder)
    {
        // With 45 points the cottage makes 50, which pays for level 2 and leaves 0. With 307 it
        // makes 312, and after 50 and 250 for two levels 12 remain.
        Own(Goods.Tickets, Fee);
        Own(Experience, experience);
        Place("Cottage");
        ShowDiorama();

        Ui.Press(Submit);
        for (var level = 2; level <= lastLevel; level++)
        {
            WaitFor(LevelUpContinue);
            Assert.Contains("Sound_LevelUp", Ear.Playing);
            Assert.Equal($"{level}", Ui.TextOf("LevelUp/Card/Player/Level/Count"));
            var cards = Find.First<RewardCardList>()!.VisibleViews.Select(static view => view.Root.GetComponent<MultiTemplateListItem<RewardEntryData>>()!.TemplateKey);
            // The list begins with the card before the current level. For level 2 that is level 1,
            // which has a template of its own.
            Assert.Equal([level == 2 ? "Level1" : "Accomplished", "Current", "Locked"], cards.Take(3));
            // Closes the first screen with Escape and the second with its button, so both ways are
            // tried.
            if (level == 2) Host.PressKey(Key.Escape);
            else Ui.Press(LevelUpContinue);
            // The bar is read only once the screen is gone, and it must have started again from
            // zero.
            Host.RunUntil(static () => Find.First<LevelUpController>() is null);
            Assert.Equal("0", Ui.TextOf("Card/Total/Amount"));
        }

        WaitFor(Continue);
        Assert.Equal(lastLevel, Level);
        Assert.Equal(remainder, Ui.TextOf("Card/Total/Amount"));
        Assert.Empty(Board.Errors);
    }

    [Fact]
    public void The_menu_claims_levels_that_were_left_open()
    {
        // 307 points pay for levels 2 and 3, 50 + 250, and leave the 7 that are checked below.
        Own(Experience, 307);

        // The levels are claimed when the menu starts, so the game has to be started anew with the
        // points already owned.
        Board.Game.Restart();
        Board.Game.StartInMenu();

        Host.RunUntil(static () => Level == 3);
        Assert.Equal(7, Count(Experience));
        Host.Run(60);
        Assert.StartsWith("Level up!", Ui.TextOf("GenericToast/Content/Card/Message"));
        Assert.False(Ui.IsVisible("GenericToast/Content/Card/Icon"));
    }

    [Fact]
    public void A_failed_level_up_is_explained_and_lets_the_player_go_on()
    {
        Own(Goods.Tickets, Fee);
        Own(Experience, 45);
        Place("Cottage");
        ShowDiorama();
        // The design itself is accepted. Only the claim of level 2, which 45 + 5 points would pay
        // for, is refused.
        Board.Game.Faults.Refuse("POST", "inventory/upgrade", new NimbralException(0, 500, "out of order"));

        Ui.Press(Submit);
        WaitFor(Continue);

        Assert.True(Ui.IsVisible("Result/Card/Failure"));
        Assert.Equal(1, Level);
    }

    [Fact]
    public void The_button_is_disabled_while_a_requirement_is_not_met()
    {
        Own(Goods.Tickets, Fee);
        MeetRequirements(false);
        ShowDiorama();

        Press(Submit);

        // The press neither starts a submission nor counts as a failed one.
        Assert.Equal(SubmissionState.Ready, State);
        Assert.Empty(Uploads);
        Assert.True(Ui.IsVisible("Hints/Unmet"));
    }

    [Theory]
    [InlineData("Submission/Posing")]
    [InlineData("Submission/Sending")]
    [InlineData("Result/Card")]
    public void A_change_of_view_during_a_submission_leaves_a_way_on(string stage)
    {
        Own(Goods.Tickets, Fee);
        ShowDiorama();
        Ui.Press(Submit);
        // Waits for the stage under test, so that the view changes in the middle of it.
        Host.RunUntil(() => Ui.IsVisible(stage));

        // Tries the change by command and then by key, since either could take the player away
        // from the running submission.
        Host.TypeCommand("toggleCameraMode");
        Host.PressKey(Key.F2);

        Press(Continue);
        Board.Game.WaitForMenu();
    }

    /// <summary>Submits again as soon as that is possible, like somebody who keeps pressing Enter.</summary>
    private sealed class ImpatientPlayer : Component
    {
        public bool HasTriedAgain { get; private set; }

        protected override void OnUpdate()
        {
            // Acts in the first frame in which it sees the failure, and only once, or it would use
            // up the attempt that the test makes itself.
            if (HasTriedAgain || State != SubmissionState.Failed) return;
            // Set before the call, so that the attempt is counted even if SubmitChallenge throws.
            HasTriedAgain = true;
            Find.First<DioramaViewController>()!.SubmitChallenge();
        }
    }
}
