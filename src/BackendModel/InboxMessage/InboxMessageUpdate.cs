using Nimbral.Common.InboxMessage.Entities;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage;

/// <summary>The message as stored after it was created or read.</summary>
[ProtoContract]
public sealed class InboxMessageUpdate : IInboxMessageUpdate
{
    [ProtoMember(1)] public InboxMessageDto? UpdatedInboxMessage { get; set; }
}
