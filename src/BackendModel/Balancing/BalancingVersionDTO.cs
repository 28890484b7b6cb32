using ProtoBuf;

namespace Nimbral.Common.Balancing;

/// <summary>Identifies a version of the balancing data.</summary>
[ProtoContract]
public sealed class BalancingVersionDTO
{
    [ProtoMember(1)] public string? Name { get; set; }
}
