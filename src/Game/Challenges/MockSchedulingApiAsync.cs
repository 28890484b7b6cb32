using Korvex.Vantor.Global.Inventory.Services;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Nimbral.Libs.Rest.Challenge;

/// <summary>The schedule in offline mode: a single run of the sandbox that ended in 2020, so no challenge can be entered.</summary>
public sealed class MockSchedulingApiAsync : ISchedulingApiAsync
{
    private static readonly long _submissionStart = In2020(month: 4, day: 29);

    public Task<ScheduleEventDto> CreateEvent(CreateEventRequest request) => Task.FromResult(new ScheduleEventDto());

    public Task<ScheduleEventDto> UpdateEvent(UpdateEventRequest request) => Task.FromResult(new ScheduleEventDto());

    public Task<ListEventsResponse> ListViewableEvents(DateTime startTime, DateTime endTime) =>
        Task.FromResult(new ListEventsResponse { Events = [SandboxRun()] });

    public Task<ListEventsResponse> ListEvents() => Task.FromResult(new ListEventsResponse());

    private static ScheduleEventDto SandboxRun() => new()
    {
        Id = 381,
        Name = "Sandbox",
        PreviewDate = _submissionStart,
        StartDate = _submissionStart,
        Phases = new PhaseCollectionDto { Phases = [_submissionStart, In2020(month: 8, day: 7)] },
        EndDate = In2020(month: 11, day: 15),
        PostviewDate = In2020(month: 11, day: 22),
        Resources = new ScheduleResourceCollectionDto
        {
            Resources =
            [
                new BalancingScheduleResourceDto
                {
                    ResourceRef = new ResourceRef<AbstractResource>(BalancingConstants.DefaultChallengeBalancingRef.Guid),
                },
            ],
        },
    };

    private static long In2020(int month, int day) => new DateTimeOffset(2020, month, day, 15, 29, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
}
