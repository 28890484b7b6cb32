using Korvex.LocalServices.Inventory;
using Nimbral.Common.InboxMessage.Entities;
using Vantor.Common.Challenge.Model;

namespace Korvex.LocalServices.Inbox;

/// <summary>Grants a message's rewards once. Claiming a result message also claims its design, and vice versa.</summary>
internal static class Rewards
{
    public static void Claim(Call call, InventoryChange change, InboxMessageDto message)
    {
        if (message.State == InboxMessageState.Claimed) return;

        change.Add(message.Rewards);
        Messages.AdvanceState(call, message, InboxMessageState.Claimed);
        call.Database.Execute(
            "UPDATE designs SET state = $3 WHERE player = $1 AND message = $2", call.Player, message.MessageId, (int)SubmissionState.Claimed);
    }
}
