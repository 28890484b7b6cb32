/*
 * Maps chat room and message operations to HTTP calls on the shared async transport. Methods pair
 * a verb and a route with a request body and await the typed response; both save variants go
 * through Save and differ only in route. Nothing is cached or retried here.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Chat;

namespace Nimbral.ClientAPI.Chat;

/// <inheritdoc cref="IChatApiAsync"/>
public sealed class ChatApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), IChatApiAsync
{
    public async Task<ChatRoomCreateResponse> CreateChatRoom(ChatRoomCreateRequest createRequest) =>
        await RestService.Send<ChatRoomCreateResponse>(HttpMethod.Post, Routes.Chat.CreateChatRoom, createRequest);

    /// <summary>
    /// The room id is sent twice, in the route and in the request body, even though this is a GET.
    /// Token and page size go only into the route.
    /// </summary>
    public async Task<ChatMessageListResponse> GetMessages(string id, string? paginationToken, int pageSize) =>
        await RestService.Send<ChatMessageListResponse>(
            HttpMethod.Get, Routes.Chat.BuildMessages(id, paginationToken, pageSize), new ChatMessageListRequest { Id = id });

    public Task<ChatMessageSaveResponse> SaveMessage(ChatMessageSaveRequest saveRequest) => Save(saveRequest, Routes.Chat.SaveMessage);

    /// <summary>Only stores the message; nothing is delivered live.</summary>
    public Task<ChatMessageSaveResponse> SaveMessageForTesting(ChatMessageSaveRequest saveRequest) =>
        Save(saveRequest, Routes.Chat.SaveMessageNoIntegration);

    /// <summary>
    /// The response has the same type as for CreateChatRoom, so callers can handle both results
    /// alike.
    /// </summary>
    public async Task<ChatRoomCreateResponse> UpdateChatRoomMember(ChatRoomUpdateMemberRequest updateChatRoomRequest) =>
        await RestService.Send<ChatRoomCreateResponse>(HttpMethod.Put, Routes.Chat.UpdateChatRoomMember, updateChatRoomRequest);

    public async Task<ChatRoomCloseResponse> CloseChatRoom(ChatRoomCloseRequest closeChatRoomRequest) =>
        await RestService.Send<ChatRoomCloseResponse>(HttpMethod.Post, Routes.Chat.CloseChatRoom, closeChatRoomRequest);

    /// <summary>
    /// Being async, this turns an exception thrown while sending into a faulted task for both
    /// public save methods.
    /// </summary>
    private async Task<ChatMessageSaveResponse> Save(ChatMessageSaveRequest request, string route) =>
        await RestService.Send<ChatMessageSaveResponse>(HttpMethod.Post, route, request);
}
