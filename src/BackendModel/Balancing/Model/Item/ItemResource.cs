using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item;

/// <summary>An item that a player can own a quantity of: currency, ticket, structure.</summary>
[ProtoContract]
[ProtobufSubtype(1)]
public class ItemResource : ConfigResource
{
    [ProtoMember(1), Required] public string Category { get; set; } = null!;
    [ProtoMember(2)] public int MaxCount { get; set; }
    [ProtoMember(3)] public float RefundModifier { get; set; } = 1f;
}
