/*
 * Maps inbox operations to HTTP calls on the shared async transport. Message ids and paging values
 * go into the route, and only Create sends a body. Marking a message returns the backend's answer,
 * so callers work from that and not from a local copy kept here.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;

namespace Nimbral.ClientAPI.InboxMessage;

/// <inheritdoc/>
public sealed class InboxMessageApiAsync(IRestServiceAsync restService)
    : AbstractApiAsync(restService), IInboxMessageApiAsync
{
    public async Task<InboxMessageUpdate> Create(InboxMessageDto inboxMessageDto) =>
        await RestService.Send<InboxMessageUpdate>(HttpMethod.Post, Routes.InboxMessage.Create, inboxMessageDto);

    /// <summary>
    /// To walk the inbox, start with a null token and pass on the one from the previous page.
    /// </summary>
    public async Task<InboxMessageListResponse> List(string? paginationToken, int pageSize) =>
        await RestService.Send<InboxMessageListResponse>(
            HttpMethod.Get, Routes.InboxMessage.BuildList(paginationToken, pageSize));

    /// <summary>
    /// Gives no result beyond completion, so callers must drop the message from their own list.
    /// </summary>
    public async Task Delete(string messageId) =>
        await RestService.Send(HttpMethod.Delete, Routes.InboxMessage.BuildDelete(messageId));

    public async Task<InboxMessageUpdate> MarkAsRead(string messageId) =>
        await RestService.Send<InboxMessageUpdate>(HttpMethod.Post, Routes.InboxMessage.BuildMarkAsRead(messageId));

    /// <summary>
    /// Returns a different type from MarkAsRead, so the two results are not interchangeable.
    /// </summary>
    public async Task<ClaimInboxMessageResponse> MarkAsClaimed(string messageId) =>
        await RestService.Send<ClaimInboxMessageResponse>(
            HttpMethod.Post, Routes.InboxMessage.BuildMarkAsClaimed(messageId));
}
