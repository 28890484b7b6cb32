using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Tag;

/// <summary>A group of tags, possibly below another group.</summary>
[ProtoContract]
[ProtobufSubtype(1006)]
public sealed class TagGroupResource : AbstractResource
{
    [ProtoMember(1)] public string? LocaId { get; set; }

    /// <summary>Empty for a root group.</summary>
    [ProtoMember(2)] public ResourceRef<TagGroupResource> Parent { get; set; }

    [ProtoMember(3), Required] public TagType TagType { get; set; }

    /// <summary>Omits the group's name from the labels of its tags.</summary>
    [ProtoMember(4)] public bool Hidden { get; set; }
}

/// <summary>Whether a group's tags are shown by name or by colour.</summary>
[ProtoContract]
public enum TagType
{
    Named = 0,
    Color = 1,
}
