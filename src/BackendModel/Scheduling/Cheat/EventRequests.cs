using Nimbral.Common.Scheduling.Model;
using ProtoBuf;

namespace Nimbral.Common.Scheduling.Cheat;

/// <summary>Adds an event to the schedule.</summary>
[ProtoContract]
public sealed class CreateEventRequest
{
    [ProtoMember(1)] public ScheduleEventDto? EventDto { get; set; }
}

/// <summary>Replaces an event of the schedule.</summary>
[ProtoContract]
public sealed class UpdateEventRequest
{
    [ProtoMember(1)] public ScheduleEventDto? EventDto { get; set; }
}
