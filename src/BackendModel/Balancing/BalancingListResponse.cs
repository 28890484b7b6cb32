using ProtoBuf;

namespace Nimbral.Common.Balancing;

/// <summary>The balancing versions that the backend offers.</summary>
[ProtoContract]
public sealed class BalancingListResponse
{
    [ProtoMember(1)] public List<BalancingVersionDTO>? Versions { get; set; }
}
