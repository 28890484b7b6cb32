/*
 * Gives club items a reference to their progression table, readable with its concrete type or
 * through the general interface.
 */
using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>An item whose level belongs to a whole club.</summary>
[ProtoContract]
[ProtobufSubtype(3)]
public sealed class LevelableClubItemResource
    : ItemResource, ILevelableItemResource<ProgressionTableResource, ProgressionEntry>, ILevelableItemResource
{
    [ProtoMember(1), Required] public ResourceRef<ProgressionTableResource> ProgressionResource { get; set; }

    /// <summary>
    /// Rewraps the same GUID, because generic structs don't convert between type arguments.
    /// </summary>
    public ResourceRef<IProgressionTable> GetProgressionResource() => new(ProgressionResource.Guid);
}
