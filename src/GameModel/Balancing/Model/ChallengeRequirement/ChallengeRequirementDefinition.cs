using ProtoBuf;

namespace Vantor.Common.Balancing.Model.ChallengeRequirement;

/// <summary>What a design must contain to be submitted.</summary>
[ProtoContract]
public sealed class ChallengeRequirementDefinition
{
    /// <summary>Null when there is no minimum, which differs from 0.</summary>
    [ProtoMember(1)] public int? MinTotalStructuresAmount { get; set; }

    [ProtoMember(2)] public List<ChallengeStructureRequirement>? ChallengeStructureRequirement { get; set; }
    [ProtoMember(3)] public List<ChallengeTagRequirement>? ChallengeTagRequirements { get; set; }
}
