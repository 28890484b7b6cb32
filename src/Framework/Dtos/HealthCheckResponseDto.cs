using ProtoBuf;

namespace Korvex.Library.Dtos.HealthCheck;

/// <summary>A service's health status. Not used by the game.</summary>
[ProtoContract]
public sealed class HealthCheckResponseDto
{
    [ProtoMember(1)]
    public string? Status { get; set; }
}
