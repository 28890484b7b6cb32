using ProtoBuf;

namespace Korvex.Library.Dtos.HealthCheck;

/// <summary>A health check request.</summary>
[ProtoContract]
public sealed class HealthCheckRequestDto;
