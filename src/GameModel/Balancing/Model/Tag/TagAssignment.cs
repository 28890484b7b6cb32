using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.Tag;

/// <summary>A tag together with the group under which it was assigned.</summary>
[ProtoContract]
public struct TagAssignment
{
    [ProtoMember(1), Required] public ResourceRef<AbstractTagResource> Tag { get; set; }
    [ProtoMember(2)] public ResourceRef<TagGroupResource> Group { get; set; }
}
