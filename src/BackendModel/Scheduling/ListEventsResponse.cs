using Nimbral.Common.Scheduling.Model;
using ProtoBuf;

namespace Nimbral.Common.Scheduling;

/// <summary>The runs of the schedule that fit the request.</summary>
[ProtoContract]
public sealed class ListEventsResponse
{
    [ProtoMember(1)] public List<ScheduleEventDto>? Events { get; set; }
}
