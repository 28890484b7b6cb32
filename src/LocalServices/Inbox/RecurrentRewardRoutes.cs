using System.Globalization;
using Korvex.LocalServices.Http;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward;
using Nimbral.Common.RecurrentReward.InboxContent;
using Paths = Nimbral.Common.Routes.RecurrentReward;

namespace Korvex.LocalServices.Inbox;

/// <summary>Grants recurring rewards, such as the daily one. Missed periods are not paid later.</summary>
internal sealed class RecurrentRewardRoutes : IRoutes
{
    public IEnumerable<Route> Routes => [new("POST", Paths.CheckRewards, Check) { Writes = true }];

    private static object Check(Call call)
    {
        var messages = new List<InboxMessageDto>();
        var next = DateTimeOffset.MaxValue;
        foreach (var reward in call.Balancing.All<RecurrentRewardResource>())
        {
            var recurrence = new Recurrence(reward);
            var period = recurrence.PeriodAt(call.Now);
            var start = recurrence.StartOf(period + 1);
            next = start < next ? start : next;
            if (period < 0 || !TryChangePeriod(call, reward, period)) continue;

            // With an id for each period, a clock that is set back and forth grants none of them twice.
            var id = string.Create(CultureInfo.InvariantCulture, $"{reward.Id.Guid}-{recurrence.StartOf(period).ToUnixTimeMilliseconds()}");
            if (!Messages.Exists(call, id)) messages.Add(Messages.Create(call, ContentOf(call, reward), reward.Rewards, id));
        }

        return new RecurrentRewardCheckResponse { Messages = messages, NextCheckDate = next.ToUnixTimeMilliseconds() };
    }

    /// <summary>Stores the period of the latest check. False when the one before was in the same period.</summary>
    private static bool TryChangePeriod(Call call, RecurrentRewardResource reward, long period) => call.Database.Execute(
        """
        INSERT INTO recurrent_rewards (player, reward, period) VALUES ($1, $2, $3)
        ON CONFLICT (player, reward) DO UPDATE SET period = $3 WHERE period <> $3
        """,
        call.Player, reward.Id.Guid, period) > 0;

    private static RecurrentTimeInboxMessageContent ContentOf(Call call, RecurrentRewardResource reward) => new()
    {
        LastDate = call.Now.ToUnixTimeMilliseconds(),
        RecurrentTimeResource = ResourceRef<RecurrentRewardResource>.Of(reward),
    };
}
