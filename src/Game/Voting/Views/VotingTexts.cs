using System.Globalization;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.Voting.Data;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Voting.Controllers;

/// <summary>The texts that the voting tab and the session screen share.</summary>
internal sealed class VotingTexts(VotingDataReader reader, LocaDataReader loca, Label name, Label description, Label location)
{
    private static readonly ILogger _logger = LoggerProvider.Get<VotingTexts>();

    /// <summary>The number of tickets that a session pays.</summary>
    public static string TicketReward
    {
        get
        {
            var rewards = Balancing.Singleton<ChallengeSingleton>().VoteReward;
            var tickets = rewards?.Find(static reward => reward.ResourceRef.Guid == BalancingConstants.TicketsBalancingRef.Guid);
            return (tickets?.Quantity ?? 0).ToString(CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Fills the labels and returns the current challenge; null when the balancing does not contain it.</summary>
    public ChallengeResource? ShowChallenge()
    {
        var challengeRef = reader.GetCurrentChallengeResourceRef();
        if (challengeRef?.GetNull() is not { } challenge)
        {
            _logger.Error("Challenge {0} could not be resolved", challengeRef);
            return null;
        }

        name.Text = ChallengeTexts.NameOf(challenge, loca);
        description.Text = ChallengeTexts.DescriptionOf(challenge, loca);
        location.Text = ChallengeTexts.LocationOf(challenge, loca);
        return challenge;
    }

    public void Clear() => name.Text = description.Text = location.Text = "";
}
