using ProtoBuf;

namespace Nimbral.Common.Chat;

/// <summary>A stored chat message. Not used by the game.</summary>
[ProtoContract]
public sealed class ChatMessageData
{
    [ProtoMember(1)] public string? ChatRoomId { get; set; }

    /// <summary>In a unit that the backend chooses.</summary>
    [ProtoMember(2)] public long CreatedAt { get; set; }

    [ProtoMember(3)] public string? Id { get; set; }
    [ProtoMember(4)] public string? UserId { get; set; }

    /// <summary>The author's display name.</summary>
    [ProtoMember(5)] public string? Name { get; set; }

    [ProtoMember(6)] public string? Message { get; set; }
}

/// <summary>A member's reaction to a message. Not used by the game.</summary>
[ProtoContract]
public sealed class ReactionData
{
    [ProtoMember(1)] public string? MemberId { get; set; }
    [ProtoMember(2)] public string? Icon { get; set; }
}
