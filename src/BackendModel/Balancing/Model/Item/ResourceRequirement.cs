using Nimbral.Common.Enums;
using Nimbral.Common.Extension;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item;

/// <summary>A condition on the owned amount of one item.</summary>
[ProtoContract]
public sealed class ResourceRequirement
{
    [ProtoMember(1)] public ResourceQuantity? Quantity { get; set; }
    [ProtoMember(2)] public Comparison Operator { get; set; }

    /// <summary>Whether the owned amount, as the left operand, meets the condition.</summary>
    public bool Compare(int value) => Operator.Check(value, Quantity?.Quantity ?? 0);
}
