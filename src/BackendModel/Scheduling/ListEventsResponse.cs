using Nimbral.Common.Scheduling.Model;
using ProtoBuf;

namespace Nimbral.Common.Scheduling;

/// <summary>The requested events.</summary>
[ProtoContract]
public sealed class ListEventsResponse
{
    [ProtoMember(1)] public List<ScheduleEventDto>? Events { get; set; }
}
