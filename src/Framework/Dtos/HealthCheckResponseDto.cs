using ProtoBuf;

namespace Korvex.Library.Dtos.HealthCheck;

/// <summary>How a service is.</summary>
[ProtoContract]
public sealed class HealthCheckResponseDto
{
    [ProtoMember(1)]
    public string? Status { get; set; }
}
