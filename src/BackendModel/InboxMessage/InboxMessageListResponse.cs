using Nimbral.Common.InboxMessage.Entities;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage;

/// <summary>The messages that the menu's inbox shows, one page at a time.</summary>
[ProtoContract]
public sealed class InboxMessageListResponse
{
    [ProtoMember(1)] public List<InboxMessageDto>? Messages { get; set; }

    /// <summary>Token for the next page; null on the last page.</summary>
    [ProtoMember(2)] public string? PaginationToken { get; set; }
}
