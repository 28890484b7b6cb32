using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions;

/// <summary>The current challenge and its texts, as the diorama view and the result panel show them.</summary>
internal sealed record SubmissionChallengeInfo(ChallengeData Challenge, ChallengeResource Resource, string Name, string Description, string Location)
{
    /// <summary>Null when there is no usable challenge, after an error that names <paramref name="screen"/>.</summary>
    public static SubmissionChallengeInfo? Find(ILogger logger, string screen)
    {
        if (DataReaders.Cache.Require<ChallengesDataReader>().GetCurrentChallenge() is not { } challenge)
        {
            logger.Error("No current challenge for {0}", screen);
            return null;
        }

        if (challenge.ResourceRef.GetNull() is not { } resource)
        {
            logger.Error("Challenge with id {0} could not be resolved", challenge.ResourceRef.Guid);
            return null;
        }

        var texts = DataReaders.Cache.Require<LocaDataReader>();
        return new SubmissionChallengeInfo(
            challenge, resource, ChallengeTexts.NameOf(resource, texts), ChallengeTexts.DescriptionOf(resource, texts),
            ChallengeTexts.LocationOf(resource, texts));
    }
}
