using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>Where an event lies in relation to now.</summary>
[ProtoContract]
public enum EventStatus
{
    Past = 1,
    Current = 2,
    Future = 3,
}
