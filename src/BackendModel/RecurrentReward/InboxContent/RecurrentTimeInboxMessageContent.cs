using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.RecurrentReward.InboxContent;

/// <summary>Content of an inbox message that brings a recurrent reward.</summary>
[ProtoContract]
[ProtobufSubtype(1)]
public sealed class RecurrentTimeInboxMessageContent : InboxMessageContent
{
    /// <summary>The time of the grant, in Unix milliseconds.</summary>
    [ProtoMember(1)] public long LastDate { get; set; }

    [ProtoMember(2)] public ResourceRef<RecurrentRewardResource> RecurrentTimeResource { get; set; }
}
