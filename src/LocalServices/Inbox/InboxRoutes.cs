/*
 * Serves the inbox endpoints for the calling player, leaving storage and paging to Messages and
 * payment to Rewards. Marking as read, claiming and deleting start with Messages.Find, which
 * throws "not found" for an id that the player does not own.
 */
using Korvex.LocalServices.Http;
using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;
using Paths = Nimbral.Common.Routes.InboxMessage;

namespace Korvex.LocalServices.Inbox;

/// <summary>The player's inbox. Reading, claiming and deleting are idempotent.</summary>
internal sealed class InboxRoutes : IRoutes
{
    private const int MaxPageSize = 100;
    private const int DefaultPageSize = 20;

    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.List, List),
        new("POST", Paths.Create, Create) { DeveloperOnly = true, Writes = true },
        new("POST", Paths.MarkAsRead, MarkAsRead) { Writes = true },
        new("POST", Paths.MarkAsClaimed, Claim) { Writes = true },
        new("DELETE", Paths.Delete, Delete) { Writes = true },
    ];

    private static object List(Call call)
    {
        // A missing or unreadable pageSize gives 20; a number is clamped, so 0 becomes 1 and 500
        // becomes 100.
        var size = int.TryParse(call.Query("pageSize"), out var requested) ? Math.Clamp(requested, 1, MaxPageSize) : DefaultPageSize;
        var (messages, next) = Messages.Page(call, call.Query("paginationToken") ?? "", size);
        return new InboxMessageListResponse { Messages = messages, PaginationToken = next };
    }

    private static object Create(Call call)
    {
        var message = call.Body<InboxMessageDto>();
        message.UserId = call.PlayerId;
        message.MessageId ??= Guid.NewGuid().ToString();
        // Posting an id that the player already has replaces that message instead of adding a
        // second row.
        call.Database.Execute("DELETE FROM messages WHERE player = $1 AND id = $2", call.Player, message.MessageId);
        return new InboxMessageUpdate { UpdatedInboxMessage = Messages.Store(call, message) };
    }

    private static object MarkAsRead(Call call)
    {
        var message = Messages.Find(call, call.Values["id"]);
        Messages.AdvanceState(call, message, InboxMessageState.Read);
        return new InboxMessageUpdate { UpdatedInboxMessage = message };
    }

    private static object Claim(Call call)
    {
        var message = Messages.Find(call, call.Values["id"]);
        var change = call.ChangeInventory();
        // For a message that is already claimed this adds nothing, so Save keeps the inventory
        // version and only reports earlier changes.
        Rewards.Claim(call, change, message);
        return new ClaimInboxMessageResponse { UpdatedInboxMessage = message, InventoryUpdateDTO = change.Save(call.Session.InventorySeen) };
    }

    private static object? Delete(Call call)
    {
        // Called only to throw for an unknown id; it also finds deleted messages, so a repeated
        // delete succeeds.
        Messages.Find(call, call.Values["id"]);
        // The row stays, so Messages.Exists still sees the id and a deleted recurrent reward is
        // not granted again for its period.
        call.Database.Execute("UPDATE messages SET deleted = 1 WHERE player = $1 AND id = $2", call.Player, call.Values["id"]);
        return null;
    }
}
