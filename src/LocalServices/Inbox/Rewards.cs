using Korvex.LocalServices.Http;
using Korvex.LocalServices.Inventory;
using Nimbral.Common.InboxMessage.Entities;
using Vantor.Common.Challenge.Model;

namespace Korvex.LocalServices.Inbox;

/// <summary>Grants what a message brings, once. A result's message and its design are claimed together, whichever is asked for.</summary>
internal static class Rewards
{
    public static void Claim(Call call, InventoryChange change, InboxMessageDto message)
    {
        if (message.State == InboxMessageState.Claimed) return;

        change.Add(message.Rewards);
        Messages.Raise(call, message, InboxMessageState.Claimed);
        call.Database.Run(
            "UPDATE designs SET state = $3 WHERE player = $1 AND message = $2", call.Player, message.MessageId, (int)SubmissionState.Claimed);
    }
}
