using ProtoBuf;

namespace Korvex.Library.Dtos.HealthCheck;

/// <summary>Asks a service whether it is running. Not used by the game.</summary>
[ProtoContract]
public sealed class HealthCheckRequestDto;
