using Nimbral.Common.Balancing.Model;
using ProtoBuf;

namespace Nimbral.Common.Balancing;

/// <summary>The balancing resources of one version, as their concrete types.</summary>
[ProtoContract]
public sealed class BalancingResponse
{
    [ProtoMember(1)] public BalancingVersionDTO? Version { get; set; }
    [ProtoMember(2)] public List<AbstractResource>? Resources { get; set; }
}
