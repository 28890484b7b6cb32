using Nimbral.Common.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;

namespace Nimbral.ClientAPI.Scheduling;

/// <summary>The schedule of events, such as the runs of challenges.</summary>
public interface ISchedulingApiAsync
{
    Task<ScheduleEventDto> CreateEvent(CreateEventRequest request);

    Task<ScheduleEventDto> UpdateEvent(UpdateEventRequest request);

    /// <summary>The events that players may see at some moment between the two times.</summary>
    Task<ListEventsResponse> ListViewableEvents(DateTime startTime, DateTime endTime);

    Task<ListEventsResponse> ListEvents();
}
