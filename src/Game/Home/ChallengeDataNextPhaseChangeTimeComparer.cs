using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Meta.Challenges.Comparers;

/// <summary>The order of the home screen: daily challenges first, then the nearest deadline, then the latest end.</summary>
public sealed class ChallengeDataNextPhaseChangeTimeComparer : IComparer<ChallengeData>
{
    private readonly ChallengesDataReader _reader = DataReaders.Cache.Require<ChallengesDataReader>();

    /// <summary>A daily challenge asks for no particular buildings.</summary>
    public static bool IsDailyChallenge(ChallengeData challenge) =>
        challenge.ResourceRef.Get().ChallengeRequirements is null or { ChallengeStructureRequirement: null, ChallengeTagRequirements: null };

    public int Compare(ChallengeData? x, ChallengeData? y)
    {
        if (x is null || y is null) return (x is not null).CompareTo(y is not null);
        if (IsDailyChallenge(y).CompareTo(IsDailyChallenge(x)) is not 0 and var dailyFirst) return dailyFirst;

        var changeOfX = _reader.GetNextPhaseChangeDateTimeForChallenge(x);
        var changeOfY = _reader.GetNextPhaseChangeDateTimeForChallenge(y);
        return changeOfX is null && changeOfY is null ? y.EndVotingTimeUtc.CompareTo(x.EndVotingTimeUtc) : Nullable.Compare(changeOfX, changeOfY);
    }
}
