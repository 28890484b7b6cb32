using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>The state of an inbox message.</summary>
[ProtoContract]
public enum InboxMessageState : sbyte
{
    Created = 0,
    Read = 1,
    Claimed = 2,
}
