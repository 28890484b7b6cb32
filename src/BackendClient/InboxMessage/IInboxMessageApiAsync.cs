using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;

namespace Nimbral.ClientAPI.InboxMessage;

/// <summary>Lists the player's inbox, and marks, claims and deletes its messages.</summary>
public interface IInboxMessageApiAsync
{
    Task<InboxMessageUpdate> Create(InboxMessageDto inboxMessageDto);

    /// <summary>Returns one page, newest first. Pass the previous page's token, or null for the first page.</summary>
    Task<InboxMessageListResponse> List(string? paginationToken, int pageSize);

    Task Delete(string messageId);

    Task<InboxMessageUpdate> MarkAsRead(string messageId);

    Task<ClaimInboxMessageResponse> MarkAsClaimed(string messageId);
}
