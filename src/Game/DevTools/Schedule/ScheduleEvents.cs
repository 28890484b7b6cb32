using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>Builds new schedule events for the schedule editor and the console.</summary>
public static class ScheduleEvents
{
    /// <summary>The id of an event that the backend has not stored yet.</summary>
    public const int NoId = -1;

    public static readonly TimeSpan DefaultPostview = TimeSpan.FromDays(7);

    /// <summary>All challenges except the two that only the client defines, which the backend would refuse.</summary>
    public static List<ChallengeResource> SchedulableChallenges() =>
    [
        .. Balancing.GetAll<ChallengeResource>().Where(static challenge =>
            challenge.Id != ResourceId.Of(BalancingConstants.DefaultChallengeBalancingRef) && challenge.Id != ResourceId.Of(BalancingConstants.TestBoardBalancingRef)),
    ];

    /// <summary>The preview begins at <paramref name="start"/>; the four durations follow each other.</summary>
    public static ScheduleEventDto Create(
        string name, Guid challenge, DateTimeOffset start, TimeSpan preview, TimeSpan submission, TimeSpan voting, TimeSpan postview)
    {
        var submissionStart = start + preview;
        var votingStart = submissionStart + submission;
        var end = votingStart + voting;
        return new ScheduleEventDto
        {
            Id = NoId,
            Name = name,
            PreviewDate = start.ToUnixTimeMilliseconds(),
            StartDate = submissionStart.ToUnixTimeMilliseconds(),
            Phases = new PhaseCollectionDto { Phases = [submissionStart.ToUnixTimeMilliseconds(), votingStart.ToUnixTimeMilliseconds()] },
            EndDate = end.ToUnixTimeMilliseconds(),
            PostviewDate = (end + postview).ToUnixTimeMilliseconds(),
            Resources = new ScheduleResourceCollectionDto
            {
                Resources = [new BalancingScheduleResourceDto { ResourceRef = ResourceRef<AbstractResource>.Of(challenge) }],
            },
        };
    }

    /// <summary>True while the event accepts designs or votes.</summary>
    public static bool IsRunning(this ScheduleEventDto scheduleEvent) =>
        (ChallengePhase)scheduleEvent.ScheduleVisibilityIndex() is ChallengePhase.Submission or ChallengePhase.Voting;

    /// <summary>Null when the event lacks that phase.</summary>
    public static long? PhaseStart(this ScheduleEventDto scheduleEvent, int phase) =>
        scheduleEvent.Phases?.Phases is { } starts && phase < starts.Count ? starts[phase] : null;
}
