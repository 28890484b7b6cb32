/*
 * Closes the game while a submitted design is on its way to the server, then starts a second game
 * on the same data folder. The save must survive the closing in both cases, because the answer is
 * not known by then. Once the second game has loaded the player's submissions, the save is gone if
 * the server accepted the design and still there if it refused.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Submissions;

public sealed class InterruptedSubmissionTests : IDisposable
{
    /// <summary>
    /// Shared by both games of a test, which is how the second one finds the save of the first.
    /// </summary>
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("interrupted-");

    public void Dispose() => _data.Delete(recursive: true);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_design_that_is_sent_while_the_window_closes_comes_back_only_if_it_was_refused(bool isAccepted)
    {
        string save;
        using (var game = new PlayedGame(data: _data.FullName))
        {
            var board = new TestBoard("Valley", game);
            ((ChallengeRequirementService)board.Service<IChallengeRequirementService>()).ForceRequirementsMet(true);
            game.Host.Await(board.Service<IChallengesService>().RequestUserSubmissions());
            save = ProjectPaths.GetChallengeSavePath(TestBoard.Reader<ChallengesDataReader>().GetCurrentChallenge().ResourceRef);
            // Holds the server's answer back until the game has been told to quit.
            var answer = new TaskCompletionSource();
            if (isAccepted) game.Faults.Delay("PUT", "challenge/", answer.Task);
            else game.Faults.Refuse("PUT", "challenge/", new NimbralException(0, 500, "out of order"), answer.Task);

            board.Paint("Trees", new(0, 25), frames: 20);
            game.Ui.Press("Content/View");
            game.Settle();
            game.Ui.Press("Content/Submit");
            // Quitting earlier would close the game before anything was sent.
            game.Host.RunUntil(() => game.Requests.Any(static request => request.StartsWith("PUT", StringComparison.Ordinal)));
            game.Host.Host.Quit();
            answer.SetResult();
        }

        Assert.True(File.Exists(Path.Combine(_data.FullName, save)));
        using var next = new PlayedGame(data: _data.FullName);
        next.StartInMenu();
        // The comparison of the saves with the server needs the list of submissions, so the file
        // is checked only after that has arrived.
        next.Host.RunUntil(static () => TestBoard.Reader<ChallengesDataReader>().AreUserSubmissionsCurrent);

        Assert.Equal(!isAccepted, File.Exists(Path.Combine(_data.FullName, save)));
    }
}
