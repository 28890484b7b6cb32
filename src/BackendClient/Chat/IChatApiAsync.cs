using Nimbral.Common.Chat;

namespace Nimbral.ClientAPI.Chat;

/// <summary>Chat rooms and their stored messages. Live delivery is not part of this API. Not used by the game.</summary>
public interface IChatApiAsync
{
    Task<ChatRoomCreateResponse> CreateChatRoom(ChatRoomCreateRequest createRequest);

    /// <summary>Returns one page of a room's messages. A null token selects the first page.</summary>
    Task<ChatMessageListResponse> GetMessages(string id, string? paginationToken, int pageSize);

    Task<ChatMessageSaveResponse> SaveMessage(ChatMessageSaveRequest saveRequest);

    Task<ChatRoomCreateResponse> UpdateChatRoomMember(ChatRoomUpdateMemberRequest updateChatRoomRequest);

    Task<ChatRoomCloseResponse> CloseChatRoom(ChatRoomCloseRequest closeChatRoomRequest);
}
