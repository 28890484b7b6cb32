using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Item.Levelable;

/// <summary>An item with levels. The player's own progression is one of these.</summary>
[ProtoContract]
[ProtobufSubtype(2)]
public sealed class LevelableItemResource
    : ItemResource, ILevelableItemResource<ProgressionTableResource, ProgressionEntry>, ILevelableItemResource
{
    [ProtoMember(1), Required] public ResourceRef<ProgressionTableResource> ProgressionResource { get; set; }

    public ResourceRef<IProgressionTable> GetProgressionResource() => new(ProgressionResource.Guid);
}
