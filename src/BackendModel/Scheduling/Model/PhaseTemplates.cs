using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>A phase of a schedule template. Not used by the game.</summary>
[ProtoContract]
public sealed class PhaseTemplateDto
{
    [ProtoMember(1)] public long PhaseId { get; set; }
    [ProtoMember(2)] public int DurationInMinutes { get; set; }
}

/// <summary>The phases of a schedule template in order. Not used by the game.</summary>
[ProtoContract]
public sealed class PhaseTemplateCollectionDto
{
    [ProtoMember(1)] public List<PhaseTemplateDto>? Phases { get; set; }
}
