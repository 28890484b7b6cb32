using Nimbral.Common.InboxMessage.Entities;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage;

/// <summary>One page of a player's inbox.</summary>
[ProtoContract]
public sealed class InboxMessageListResponse
{
    [ProtoMember(1)] public List<InboxMessageDto>? Messages { get; set; }

    /// <summary>Names the next page; null on the last one.</summary>
    [ProtoMember(2)] public string? PaginationToken { get; set; }
}
