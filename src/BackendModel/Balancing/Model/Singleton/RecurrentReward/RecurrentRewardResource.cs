using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;

/// <summary>A reward that every player gets at a fixed interval, such as the daily reward.</summary>
[ProtoContract]
[ProtobufSubtype(4)]
public sealed class RecurrentRewardResource : AbstractResource
{
    /// <summary>The unit of <see cref="RecurrentRewardInterval"/>.</summary>
    [ProtoMember(1)] public RecurrentTimeReference RecurrentTimeReference { get; set; }

    [ProtoMember(2)] public int RecurrentRewardInterval { get; set; } = 1;
    [ProtoMember(3)] public DateTime StartingDate { get; set; } = DateTime.UtcNow;
    [ProtoMember(4)] public List<ResourceQuantity>? Rewards { get; set; }
}
