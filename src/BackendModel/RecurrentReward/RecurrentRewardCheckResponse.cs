using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;
using ProtoBuf;

namespace Nimbral.Common.RecurrentReward;

/// <summary>The messages created for rewards that fell due, and when to ask again.</summary>
[ProtoContract]
public sealed class RecurrentRewardCheckResponse : IInboxMessageUpdateListResponse
{
    /// <summary>Unix time in milliseconds.</summary>
    [ProtoMember(1)] public long NextCheckDate { get; set; }

    [ProtoMember(2)] public List<InboxMessageDto>? Messages { get; set; }
}
