using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item;

/// <summary>An amount of one item: a cost, a reward, an inventory change.</summary>
[ProtoContract]
public sealed class ResourceQuantity
{
    [ProtoMember(1)] public ResourceRef<ItemResource> ResourceRef { get; set; }
    [ProtoMember(2)] public int Quantity { get; set; }
}
