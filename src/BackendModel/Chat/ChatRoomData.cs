using ProtoBuf;

namespace Nimbral.Common.Chat;

/// <summary>A chat room with its members. Its creator chooses the unit of the time stamp. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomData
{
    [ProtoMember(1)] public string? Id { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
    [ProtoMember(3)] public long CreatedAt { get; set; }
    [ProtoMember(4)] public string? Locale { get; set; }
    [ProtoMember(5)] public ChatRoomStatus Status { get; set; }
    [ProtoMember(6)] public List<ChatRoomMemberData>? Members { get; set; }
}

/// <summary>A user in a chat room. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatRoomMemberData
{
    [ProtoMember(1)] public string? Id { get; set; }
    [ProtoMember(2)] public Dictionary<string, string>? MetaData { get; set; }
}

/// <summary>Whether a room is open or closed. Not used by the game.</summary>
[ProtoContract]
public enum ChatRoomStatus : byte
{
    Open = 0,
    Closed = 1,
}
