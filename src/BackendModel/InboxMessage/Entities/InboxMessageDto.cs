using Nimbral.Common.Balancing.Model.Item;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>One message in a player's inbox, with the rewards that claiming it grants.</summary>
[ProtoContract]
public sealed class InboxMessageDto
{
    [ProtoMember(1)] public string? UserId { get; set; }
    [ProtoMember(2)] public string? MessageId { get; set; }

    /// <summary>Ticks of 100 ns since 0001-01-01 UTC.</summary>
    [ProtoMember(3)] public long CreationDate { get; set; }

    [ProtoMember(4)] public InboxMessageContent? Content { get; set; }
    [ProtoMember(5)] public InboxMessageState State { get; set; }
    [ProtoMember(6)] public List<ResourceQuantity>? Rewards { get; set; }
}
