using ProtoBuf;

namespace Korvex.Library.Dtos.HealthCheck;

/// <summary>Asks a service whether it is well.</summary>
[ProtoContract]
public sealed class HealthCheckRequestDto;
