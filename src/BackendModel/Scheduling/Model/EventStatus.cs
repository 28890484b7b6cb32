using ProtoBuf;

namespace Nimbral.Common.Scheduling.Model;

/// <summary>An event's status relative to the current time. Not used by the game.</summary>
[ProtoContract]
public enum EventStatus
{
    Past = 1,
    Current = 2,
    Future = 3,
}
