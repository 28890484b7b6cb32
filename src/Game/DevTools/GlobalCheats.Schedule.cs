using Korvex.Nimbral.SchedulingEditor;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Utilities.Constants;
using Korvex.Vantor.Utilities.Serialization;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Global.Cheats;

// Quick edits of the backend's schedule. The commands return at once; the backend's answer goes to the log.
public sealed partial class GlobalCheats
{
    private const string NoName = "name not specified";

    // Looked up for each command: the scenario editor has the console, but no challenge service.
    private IChallengesService Challenges => _services.Require<IChallengesService>();

    private SchedulingApiAsync Scheduling => new(_services.Require<IVantorRestServiceAsync>());

    [CheatCommand("ScheduleChallenge", "Schedules a challenge", CheatCategories.SCHEDULE, GameArea.Global)]
    public string ScheduleChallenge(string challengeGuid, string name, int submissionPhaseDuration, int votingPhaseDuration)
    {
        if (string.IsNullOrWhiteSpace(name)) return NoName;

        var challenges = Challenges;
        var challenge = ResourceRef<ChallengeResource>.Of(challengeGuid).Get();
        var request = new CreateEventRequest
        {
            EventDto = ScheduleEvents.Create(
                name, challenge.Id.Guid, Time.Provider.GetUtcNow().AddMinutes(-1), TimeSpan.Zero, TimeSpan.FromMinutes(submissionPhaseDuration),
                TimeSpan.FromMinutes(votingPhaseDuration), ScheduleEvents.DefaultPostview),
        };
        TaskRunner.Start(Create(), onException: static exception => _logger.Error(exception, "Failed to schedule"));
        return $"{challenge.Name} created";

        async Task Create()
        {
            var created = await Scheduling.CreateEvent(request);
            await challenges.RequestViewableChallenges();
            LogEvent("Challenge scheduled:", created);
        }
    }

    [CheatCommand("GotoVoting", "Schedules a challenge for voting", CheatCategories.SCHEDULE, GameArea.Global)]
    public void GotoVoting(string name)
    {
        RequireName(name);
        TaskRunner.Start(UpdateAndShow(name, "Challenge schedule updated to voting:", static found => MoveVotingStart(found, minutesAgo: 1)));
    }

    [CheatCommand("EndVoting", "Ends the voting period of a challenge", CheatCategories.SCHEDULE, GameArea.Global)]
    public void EndVoting(string name)
    {
        RequireName(name);
        TaskRunner.Start(UpdateAndShow(name, "Challenge schedule updated to end voting:", End), onException: LogUpdateFailure);

        static void End(ScheduleEventDto found)
        {
            MoveVotingStart(found, minutesAgo: 2);
            found.EndDate = MinutesAgo(1);
        }
    }

    [CheatCommand("Archive", "Archive a challenge", CheatCategories.SCHEDULE, GameArea.Global)]
    public void Archive(string name)
    {
        RequireName(name);
        TaskRunner.Start(Update(name, "Challenge archived:", static found => found.Archived = true, prefersRunning: false), onException: LogUpdateFailure);
    }

    [CheatCommand("HideDebugChallenges", "Hides debug challenges", CheatCategories.SCHEDULE, GameArea.Global)]
    public void HideDebugChallenges(bool value)
    {
        Challenges.SetHideDebugChallenges(value);
        RefreshScreens();
    }

    private static void RequireName(string name)
    {
        if (!string.IsNullOrWhiteSpace(name)) return;

        // The console prints only a generic text for an exception inside a command.
        _logger.Warn(NoName);
        throw new ArgumentException(NoName, nameof(name));
    }

    private static void MoveVotingStart(ScheduleEventDto scheduleEvent, int minutesAgo)
    {
        scheduleEvent.StartDate = scheduleEvent.PreviewDate = MinutesAgo(minutesAgo + 1);
        scheduleEvent.Phases = new PhaseCollectionDto { Phases = [scheduleEvent.StartDate, MinutesAgo(minutesAgo)] };
    }

    private static long MinutesAgo(int minutes) => Time.Provider.GetUtcNow().AddMinutes(-minutes).ToUnixTimeMilliseconds();

    private static void RefreshScreens() => NotificationBuses.Meta.GetPublishAction<UserSubmissionsUpdatedNotification>()();

    private static void LogEvent(string prefix, ScheduleEventDto scheduleEvent) =>
        _logger.Info("{0}{1}", prefix, SerializationUtils.SerializeToLogText(scheduleEvent));

    private static void LogUpdateFailure(Exception exception) => _logger.Error(exception, "Failed to update schedule");

    private async Task UpdateAndShow(string name, string logPrefix, Action<ScheduleEventDto> change)
    {
        await Update(name, logPrefix, change, prefersRunning: true);
        await Challenges.RequestViewableChallenges();
        RefreshScreens();
    }

    /// <summary>
    /// Changes the newest event whose name contains the text, in any case. The backend plans its own a week ahead, so commands that
    /// continue a run prefer one that has begun.
    /// </summary>
    private async Task Update(string name, string logPrefix, Action<ScheduleEventDto> change, bool prefersRunning)
    {
        var api = Scheduling;
        var events = (await api.ListEvents()).Events ?? [];
        var now = MinutesAgo(0);
        var found = events.Where(candidate => candidate.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
                        .MaxBy(candidate => (prefersRunning && candidate.StartDate <= now && now < candidate.EndDate, candidate.Id))
                    ?? throw new InvalidOperationException($"No event has '{name}' in its name.");
        change(found);
        LogEvent(logPrefix, await api.UpdateEvent(new UpdateEventRequest { EventDto = found }));
    }
}
