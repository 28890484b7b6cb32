/*
 * Carries the item amounts that a new player begins with.
 */
using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton;

/// <summary>A new player's starting inventory.</summary>
[ProtoContract]
[ProtobufSubtype(2)]
public sealed class UserProfileSingleton : AbstractSingleton
{
    /// <summary>
    /// Starts as an empty list, so a file without this key yields no items rather than null.
    /// </summary>
    [ProtoMember(1), Required] public List<ResourceQuantity> InitialInventory { get; set; } = [];
}
