using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Vantor.Common.Balancing.Model.ChallengeRequirement;

/// <summary>A number of structures that a design must contain.</summary>
[ProtoContract]
[ProtoInclude(100, typeof(ChallengeTagRequirement))]
[ProtoInclude(101, typeof(ChallengeStructureRequirement))]
public class ChallengeRequirement
{
    [ProtoMember(1), Required] public int Amount { get; set; }
}

/// <summary>A number of one structure.</summary>
[ProtoContract]
public sealed class ChallengeStructureRequirement : ChallengeRequirement
{
    [ProtoMember(1), Required] public ResourceRef<StructureResource> StructureResource { get; set; }
}

/// <summary>A number of structures that carry all the given tags.</summary>
[ProtoContract]
public sealed class ChallengeTagRequirement : ChallengeRequirement
{
    [ProtoMember(1), Required] public List<ChallengeTagAssignment>? ChallengeTagAssignment { get; set; }
}

/// <summary>One tag that a structure must carry, in the given group.</summary>
[ProtoContract]
public sealed class ChallengeTagAssignment
{
    [ProtoMember(1), Required] public ResourceRef<AbstractTagResource> Tag { get; set; }
    [ProtoMember(2)] public ResourceRef<TagGroupResource> Group { get; set; }
}
