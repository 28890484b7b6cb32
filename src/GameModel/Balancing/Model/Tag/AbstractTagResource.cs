using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Tag;

/// <summary>A property by which structures are filtered and required.</summary>
[ProtoContract]
[ProtobufSubtype(1005)]
public abstract class AbstractTagResource : AbstractResource
{
    /// <summary>Null shows the resource's own name.</summary>
    [ProtoMember(1)] public string? LocaId { get; set; }

    /// <summary>Sort key within a group.</summary>
    [ProtoMember(2)] public int Order { get; set; }

    [ProtoMember(3), Required] public List<ResourceRef<TagGroupResource>>? TagGroups { get; set; }
}

/// <summary>A tag shown by its name.</summary>
[ProtoContract]
[ProtobufSubtype(1)]
public sealed class NamedTagResource : AbstractTagResource;

/// <summary>A tag shown as a colour.</summary>
[ProtoContract]
[ProtobufSubtype(2)]
public sealed class ColorTagResource : AbstractTagResource
{
    [ProtoMember(1), Required] public byte r { get; set; }
    [ProtoMember(2), Required] public byte g { get; set; }
    [ProtoMember(3), Required] public byte b { get; set; }
    [ProtoMember(4)] public byte a { get; set; }
}
