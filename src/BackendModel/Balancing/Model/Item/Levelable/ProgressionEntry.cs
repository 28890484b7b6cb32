using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>What a level requires and costs, and what reaching it earns.</summary>
[ProtoContract]
[AutoGenerateSubTypes(20)]
public class ProgressionEntry
{
    [ProtoMember(1)] public int Level { get; set; }
    [ProtoMember(2)] public List<ResourceRequirement>? Requirements { get; set; }
    [ProtoMember(3)] public List<ResourceQuantity>? Costs { get; set; }
    [ProtoMember(4)] public List<ResourceQuantity>? Rewards { get; set; }
}
