/*
 * Points to the items that act as currencies and progressions, holding only references that must
 * be resolved elsewhere.
 */
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton;

/// <summary>Defines which items are the currencies and the player's and club's progression.</summary>
[ProtoContract]
[ProtobufSubtype(1)]
public sealed class CurrenciesSingleton : AbstractSingleton
{
    /// <summary>
    /// An unset reference is the struct's default, not null, so check IsValid() before resolving
    /// it.
    /// </summary>
    [ProtoMember(1)] public ResourceRef<ItemResource> SoftCurrency { get; set; }
    [ProtoMember(2)] public ResourceRef<ItemResource> HardCurrency { get; set; }
    [ProtoMember(3)] public ResourceRef<LevelableItemResource> UserProgression { get; set; }
    [ProtoMember(4)] public ResourceRef<LevelableClubItemResource> ClubProgression { get; set; }
}
