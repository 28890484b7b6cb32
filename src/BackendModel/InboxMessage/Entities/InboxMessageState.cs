using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>Where an inbox message stands.</summary>
[ProtoContract]
public enum InboxMessageState : sbyte
{
    Created = 0,
    Read = 1,
    Claimed = 2,
}
