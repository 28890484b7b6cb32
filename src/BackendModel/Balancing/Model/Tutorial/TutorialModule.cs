using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Tutorial;

/// <summary>One lesson of a tutorial; progress records refer to it by <see cref="Name"/>.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public class TutorialModule
{
    [ProtoMember(1)] public string? Name { get; set; }
    [ProtoMember(2)] public AssetResource? ConfigId { get; set; }
    [ProtoMember(3)] public int Order { get; set; }
    [ProtoMember(4)] public List<ResourceQuantity>? Rewards { get; set; }
}
