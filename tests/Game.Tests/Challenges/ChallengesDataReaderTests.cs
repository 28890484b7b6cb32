/*
 * Checks which time ChallengesDataReader reports as the next phase change for the viewable
 * challenges in its model. The constructor puts DefaultConfigs in the static reader cache before
 * it creates the reader, so a lookup of the challenges config finds a default one. Each case then
 * fills the shared model and asks the reader once.
 */
using Korvex.Engine;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Tests.Challenges;

public sealed class ChallengesDataReaderTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly ChallengesTransientModel _model = new();
    private readonly ChallengesDataReader _reader;

    public ChallengesDataReaderTests()
    {
        DataReaders.Cache.Add<IConfigDataReader>(new DefaultConfigs());
        _reader = new ChallengesDataReader(_model);
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(ChallengePhase.NotVisibleYet, 600, 100)]
    [InlineData(ChallengePhase.Submission, 600, 540)] // hidden a minute before voting opens
    [InlineData(ChallengePhase.Submission, 30, 30)]
    [InlineData(ChallengePhase.Voting, 600, 900)]
    [InlineData(ChallengePhase.Preview, 600, null)]
    [InlineData(ChallengePhase.Finished, 600, null)]
    public void The_next_change_follows_from_the_phase(ChallengePhase phase, int secondsToVoting, int? expected)
    {
        var now = Time.UtcNow;
        // Gives the reader a fallback a day away. Preview and Finished offer no change of their
        // own, so a null expectation resolves to this time.
        _model.ViewableChallenges.Add(new ChallengeData { ChallengePhase = ChallengePhase.Voting, EndVotingTimeUtc = now.AddDays(1) });
        _model.ViewableChallenges.Add(new ChallengeData
        {
            ChallengePhase = phase,
            SubmissionTimeUtc = now.AddSeconds(100),
            VotingTimeUtc = now.AddSeconds(secondsToVoting),
            EndVotingTimeUtc = now.AddSeconds(900),
        });

        // The earliest change wins. Submission ends 60 seconds before voting, 600 - 60 = 540, but
        // with voting 30 seconds away that moment has passed and the voting time itself counts.
        Assert.Equal(expected is { } seconds ? now.AddSeconds(seconds) : now.AddDays(1), _reader.GetNextChallengePhaseChangeDateTime());
    }
}
