using ProtoBuf;

namespace Nimbral.Common.Chat;

/// <summary>Creates a room. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomCreateRequest
{
    [ProtoMember(1)] public string? Id { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
    [ProtoMember(3)] public long CreatedAt { get; set; }
    [ProtoMember(4)] public string? Locale { get; set; }
    [ProtoMember(5)] public ChatRoomStatus Status { get; set; }
    [ProtoMember(6)] public List<ChatRoomMemberData>? Members { get; set; }
}

/// <summary>Adds a member to a room or removes one. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomUpdateMemberRequest
{
    [ProtoMember(1)] public string? ChatRoomId { get; set; }
    [ProtoMember(2)] public string? MemberId { get; set; }
    [ProtoMember(3)] public MemberUpdateReason UpdateReason { get; set; }
}

/// <summary>The change to a room's member list. Not used by the game.</summary>
[ProtoContract]
public enum MemberUpdateReason
{
    Add = 0,
    Remove = 1,
}

/// <summary>Closes a room. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomCloseRequest
{
    [ProtoMember(1)] public string? ChatRoomId { get; set; }
}

/// <summary>Names the room whose messages are listed. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatMessageListRequest
{
    [ProtoMember(1)] public string? Id { get; set; }
}

/// <summary>Posts a message to a room. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatMessageSaveRequest
{
    [ProtoMember(1)] public string? ChatRoomId { get; set; }
    [ProtoMember(2)] public string? Message { get; set; }
}

/// <summary>Authorizes a real-time channel. The member names are those of the channel service. Not used by the game.</summary>
public sealed class AuthRequest
{
    public string? channel_name { get; set; }
    public string? socket_id { get; set; }
}
