using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Challenge.InboxMessage;

/// <summary>The inbox payload of a challenge result.</summary>
[ProtoContract]
[ProtobufSubtype(100)]
public sealed class ChallengeInboxMessageContent : InboxMessageContent
{
    [ProtoMember(1)] public int EventId { get; set; }

    /// <summary>The challenge's GUID as a string.</summary>
    [ProtoMember(2)] public string? ChallengeId { get; set; }
}
