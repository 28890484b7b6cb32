using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.EndToEnd.Startup;

public sealed class OfflineModeTests
{
    private static UserDataReader User => DataReaders.Cache.Require<UserDataReader>();

    // The backend is reachable here, so that it records any request that should not have been sent.
    [Fact]
    public void The_menu_and_all_its_tabs_open_without_a_backend_request()
    {
        using var game = new PlayedGame();
        Environment.IsOfflineMode = true;

        game.StartAsPlayer(withTutorial: true);
        game.WaitForMenu();
        foreach (var tab in (string[])["Player", "Voting", "Leaderboards", "Shop", "Home"])
        {
            game.OpenTab(tab);
            game.Host.Run(20, 0.5f);
        }

        Assert.Equal("OfflineUserId", User.GetLoggedInUserId());
        Assert.Empty(ChallengeCards.In("Submission"));
        var run = Assert.Single(DataReaders.Cache.Require<ChallengesDataReader>().GetViewableChallenges());
        Assert.Equal(
            [new DateTime(2020, 4, 29, 15, 29, 0), new DateTime(2020, 8, 7, 15, 29, 0), new DateTime(2020, 11, 15, 15, 29, 0)],
            (DateTime[])[run.SubmissionTimeUtc, run.VotingTimeUtc, run.EndVotingTimeUtc]);
        Assert.Empty(game.Requests);
        Assert.Empty(game.Host.Log.Errors);
        Assert.Contains(game.Host.Log.Lines, static line => line.Text.Contains("OFFLINE MODE: Mock Authentication."));
        Assert.Contains(game.Host.Log.Lines, static line => line.Text.Contains("Skipping the daily reward check"));
    }

    [Fact]
    public void Voting_presents_the_sandbox_and_opens_an_empty_session_without_errors()
    {
        using var game = new PlayedGame();
        Environment.IsOfflineMode = true;
        game.StartInMenu();

        game.OpenTab("Voting");
        game.Ui.Press("Info/Start");
        game.Host.RunUntil(PlayedGame.IsReady<VotingSessionState>);

        var voting = DataReaders.Cache.Require<VotingDataReader>();
        Assert.Equal((VotingState.ChoiceDataLoadedWaitingForChoice, 0), (voting.GetVotingState(), voting.GetNeededChoiceCount()));
        Assert.Empty(game.Requests);
        Assert.Empty(game.Host.Log.Errors);
        Assert.DoesNotContain(game.Host.Log.Lines, static line => line.Text.Contains("Missing") && line.Text.Contains("Sandbox"));
        Assert.DoesNotContain(game.Host.Log.Lines, static line => line.Text.Contains("already in the registry"));
    }

    [Fact]
    public void An_offline_session_neither_uses_nor_changes_the_stored_account()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        var account = User.GetLoggedInUserId();

        Restart(isOffline: true);
        Assert.Equal("OfflineUserId", User.GetLoggedInUserId());
        game.Require<IUserService>().SetAndPersistIsNewUser(false);

        Restart(isOffline: false);
        Assert.Equal((account, true), (User.GetLoggedInUserId(), User.IsNewUser()));

        void Restart(bool isOffline)
        {
            Environment.IsOfflineMode = isOffline;
            game.Restart();
            game.StartInMenu();
        }
    }

    [Fact]
    public void The_release_program_cannot_be_switched_offline()
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Release);

        Environment.IsOfflineMode = true;

        Assert.False(Environment.IsOfflineMode);
    }
}
