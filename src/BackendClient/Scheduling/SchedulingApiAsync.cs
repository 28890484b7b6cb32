/*
 * Creates, changes and lists scheduled events. Creating is a POST and updating a PUT, each with
 * its request object as the body; the two listings are GETs without one.
 */
using Nimbral.ClientAPI.Http;
using Nimbral.Common;
using Nimbral.Common.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;

namespace Nimbral.ClientAPI.Scheduling;

/// <inheritdoc/>
public sealed class SchedulingApiAsync(IRestServiceAsync restService) : AbstractApiAsync(restService), ISchedulingApiAsync
{
    public async Task<ScheduleEventDto> CreateEvent(CreateEventRequest request) =>
        await RestService.Send<ScheduleEventDto>(HttpMethod.Post, Routes.Scheduling.Create, request);

    public async Task<ScheduleEventDto> UpdateEvent(UpdateEventRequest request) =>
        await RestService.Send<ScheduleEventDto>(HttpMethod.Put, Routes.Scheduling.Update, request);

    /// <summary>
    /// Both times go to the route builder as given: neither their order nor their DateTime.Kind is
    /// checked or converted here, so the caller must supply them consistently.
    /// </summary>
    public async Task<ListEventsResponse> ListViewableEvents(DateTime startTime, DateTime endTime) =>
        await RestService.Send<ListEventsResponse>(
            HttpMethod.Get, Routes.Scheduling.BuildListViewable(startTime, endTime));

    public async Task<ListEventsResponse> ListEvents() =>
        await RestService.Send<ListEventsResponse>(HttpMethod.Get, Routes.Scheduling.List);
}
