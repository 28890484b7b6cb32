using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>How far the player has dealt with a message. Its rewards are granted once, when it is claimed.</summary>
[ProtoContract]
public enum InboxMessageState : sbyte
{
    Created = 0,
    Read = 1,
    Claimed = 2,
}
