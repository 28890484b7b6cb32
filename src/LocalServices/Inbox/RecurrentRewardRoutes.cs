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
            if (period >= 0 && TryMarkGranted(call, reward, period))
                messages.Add(Messages.Create(call, ContentOf(call, reward), reward.Rewards));
        }

        return new RecurrentRewardCheckResponse { Messages = messages, NextCheckDate = next.ToUnixTimeMilliseconds() };
    }

    /// <summary>False when the period's reward was granted before.</summary>
    private static bool TryMarkGranted(Call call, RecurrentRewardResource reward, long period)
    {
        // A later period means that the clock was ahead. Without this there would be no reward until it is reached again.
        var isFromFuture = call.Database.Execute(
            "UPDATE recurrent_rewards SET period = $3 WHERE player = $1 AND reward = $2 AND period > $3", call.Player, reward.Id.Guid, period) > 0;
        return !isFromFuture && call.Database.Execute(
            """
            INSERT INTO recurrent_rewards (player, reward, period) VALUES ($1, $2, $3)
            ON CONFLICT (player, reward) DO UPDATE SET period = $3 WHERE period < $3
            """,
            call.Player, reward.Id.Guid, period) > 0;
    }

    private static RecurrentTimeInboxMessageContent ContentOf(Call call, RecurrentRewardResource reward) => new()
    {
        LastDate = call.Now.ToUnixTimeMilliseconds(),
        RecurrentTimeResource = ResourceRef<RecurrentRewardResource>.Of(reward),
    };
}
