using Nimbral.Common.Scheduling.Model;

namespace Korvex.Nimbral;

/// <summary>Evaluates schedule events against the clock.</summary>
public static class SchedulingExtensions
{
    /// <summary>
    /// The event's current stage, counted back from archived (0). For an event with two phases this is its <c>ChallengePhase</c>.
    /// </summary>
    public static int ScheduleVisibilityIndex(this ScheduleEventDto scheduleEvent)
    {
        var now = new DateTimeOffset(Time.UtcNow.Ticks, TimeSpan.Zero).ToUnixTimeMilliseconds();
        if (scheduleEvent.Archived) return 0;
        if (scheduleEvent.PostviewDate <= now) return 1;
        if (scheduleEvent.EndDate <= now) return 2;

        var starts = scheduleEvent.Phases?.Phases ?? [];
        var current = starts.FindLastIndex(start => start <= now);
        if (current >= 0) return starts.Count - current + 2;
        return starts.Count + (scheduleEvent.PreviewDate <= now ? 3 : 4);
    }
}
