using ProtoBuf;

namespace Nimbral.Common.Balancing;

/// <summary>Names one version of the balancing data.</summary>
[ProtoContract]
public sealed class BalancingVersionDTO
{
    [ProtoMember(1)] public string? Name { get; set; }
}
