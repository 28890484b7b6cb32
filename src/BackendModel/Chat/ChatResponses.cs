using ProtoBuf;

namespace Nimbral.Common.Chat;

/// <summary>The room as stored. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomCreateResponse
{
    [ProtoMember(1)] public ChatRoomData? ChatRoom { get; set; }
}

/// <summary>The room after a member change. Same wire format as <see cref="ChatRoomCreateResponse"/>. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomUpdateMemberResponse
{
    [ProtoMember(1)] public ChatRoomData? ChatRoom { get; set; }
}

/// <summary>The closed room. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomCloseResponse
{
    [ProtoMember(1)] public ChatRoomData? ChatRoom { get; set; }
}

/// <summary>The message as stored. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatMessageSaveResponse
{
    [ProtoMember(1)] public ChatMessageData? Message { get; set; }
}

/// <summary>One page of a room's messages. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatMessageListResponse
{
    [ProtoMember(1)] public List<ChatMessageData>? Messages { get; set; }
}
