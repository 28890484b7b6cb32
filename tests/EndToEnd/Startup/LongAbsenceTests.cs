using Korvex.Engine;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Vantor.Common.Challenge;

namespace Korvex.Vantor.EndToEnd.Startup;

public sealed class LongAbsenceTests : IDisposable
{
    private static readonly DateTimeOffset _firstVisit = new(2026, 5, 4, 9, 1, 0, TimeSpan.Zero);

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("absence-");

    public void Dispose() => _data.Delete(recursive: true);

    [Fact]
    public void A_player_who_returns_after_the_session_has_expired_finds_challenges_their_result_and_one_new_parcel()
    {
        using (var first = new PlayedGame(data: _data.FullName, startTime: _firstVisit))
        {
            first.StartInMenu();
            first.Host.RunUntil(static () => ChallengeCards.In("Submission").Count == 3 && Count(MessageType.DailyReward) == 1);
            var run = ChallengeCards.In("Submission")[0];
            var picture = File.ReadAllBytes(Path.Combine(DataFolders.FindContent(), "balancing", "pictures", "Hilltop01.jpg"));
            first.Host.Await(first.Require<IChallengesService>().SubmitEntry(
                run.ScheduleEventId, run.ResourceRef, new ChallengeSubmissionRequest { Screenshot = picture, UsedStructures = [] }));
        }

        using var game = new PlayedGame(data: _data.FullName, startTime: _firstVisit.AddDays(45));
        game.StartInMenu();
        game.Host.RunUntil(static () => Count(MessageType.ChallengeVoteResults) == 1 && !ExternalWork.IsPending);

        Assert.Equal((3, 3), (ChallengeCards.In("Submission").Count, ChallengeCards.In("Voting").Count));
        Assert.Equal(2, Count(MessageType.DailyReward));
        Assert.Empty(game.Host.Log.Errors);
    }

    [Fact]
    public void Parcels_resume_at_once_when_a_clock_that_was_ahead_is_corrected()
    {
        using (var ahead = new PlayedGame(data: _data.FullName, startTime: _firstVisit.AddYears(1)))
        {
            ahead.StartInMenu();
            ahead.Host.RunUntil(static () => Count(MessageType.DailyReward) == 1 && !ExternalWork.IsPending);
        }

        using var game = new PlayedGame(data: _data.FullName, startTime: _firstVisit);
        game.StartInMenu();
        game.Host.RunUntil(static () => Count(MessageType.DailyReward) == 2);

        game.Host.Run(1, seconds: 24 * 3600);
        game.Restart();
        game.StartInMenu();
        game.Host.RunUntil(static () => Count(MessageType.DailyReward) == 3);
    }

    private static int Count(MessageType type)
    {
        var inbox = DataReaders.Cache.Require<MessageInboxDataReader>();
        return inbox.GetInboxMessageIds().Count(id => inbox.GetMessageType(id) == type);
    }
}
