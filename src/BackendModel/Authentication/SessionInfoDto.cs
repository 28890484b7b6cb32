using ProtoBuf;

namespace Nimbral.Common.Authentication;

/// <summary>The session that a login opened, and its assigned balancing version.</summary>
[ProtoContract]
public sealed class SessionInfoDto
{
    [ProtoMember(1)] public string? SessionToken { get; set; }
    [ProtoMember(2)] public string? UserId { get; set; }
    [ProtoMember(3)] public string? BalancingVersion { get; set; }
}
