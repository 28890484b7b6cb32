/*
 * Answers questions about the cached challenges from the model that ChallengesDataWriter fills,
 * and sends no requests itself. Lookups of the player's own submission go through
 * GetUserSubmissionForChallenge, and the getters for a single value add a logged fallback to it.
 * The time-based answers compare a challenge's stored times with the current clock, so they can
 * change without any write to the model. Whether a challenge still takes designs and when its next
 * change is due both depend on GetHidingTime, and so agree on the moment it closes.
 */
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Meta.Challenges.Config;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>Reads challenge data. The returned collections are live: do not keep them across a refresh.</summary>
public sealed class ChallengesDataReader(ChallengesTransientModel model) : IDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<ChallengesDataReader>();

    private readonly ChallengesGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<ChallengesGlobalConfig>();

    private static IReadOnlyList<ChallengeData> EmptyChallengeData { get; } = [];

    private static DateTime Now => Time.UtcNow;

    /// <inheritdoc cref="ChallengesTransientModel.AreUserSubmissionsCurrent"/>
    public bool AreUserSubmissionsCurrent => model.AreUserSubmissionsCurrent;

    public IList<ChallengeData> GetViewableChallenges() => model.ViewableChallenges;

    public IDictionary<ScheduleEventId, UserSubmissionData> GetUserSubmissions() => model.UserSubmissions;

    /// <summary>Null when they were never fetched.</summary>
    public List<TopSubmissionData>? GetTopSubmissionsForChallenge(ScheduleEventId eventId) =>
        model.TopSubmissionsData.GetValueOrDefault(eventId);

    /// <summary>Null when the player submitted nothing.</summary>
    public UserSubmissionData? GetUserSubmissionForChallenge(ScheduleEventId eventId) =>
        model.UserSubmissions.TryGetValue(eventId, out var submission) ? submission : null;

    /// <summary>
    /// Returns -1 and logs an error when the player has no submission for the event. A submission
    /// that is not rated yet returns the value it was stored with, so check Rated first.
    /// </summary>
    public int GetFinalRatingForChallenge(ScheduleEventId eventId)
    {
        if (GetUserSubmissionForChallenge(eventId) is { } submission) return submission.FinalRating;
        _logger.Error($"There was no final rating found for the scheduled eventId: {eventId}");
        return -1;
    }

    public int GetUserRatingBeforeChallenge(ScheduleEventId eventId)
    {
        if (GetUserSubmissionForChallenge(eventId) is { } submission) return submission.UserRatingBefore;
        _logger.Error($"There was no user rating before the challenge found for the scheduled eventId: {eventId}");
        return -1;
    }

    /// <summary>
    /// Returns an empty string in two cases: without a submission, which is logged as an error, and
    /// for a submission without a screenshot, which is not.
    /// </summary>
    public string GetUsersSubmittedScreenshotLocationForChallenge(ScheduleEventId eventId)
    {
        if (GetUserSubmissionForChallenge(eventId) is { } submission) return submission.ScreenshotLocation ?? "";
        _logger.Error($"There was no screenshot location found for the scheduleEventId: {eventId}");
        return "";
    }

    /// <summary>
    /// The list is a new one and keeps its members when phases advance, but the challenges in it
    /// are the shared instances and may move to another phase.
    /// </summary>
    public List<ChallengeData> GetViewableChallengesForPhase(ChallengePhase phase) =>
        [.. model.ViewableChallenges.Where(challenge => challenge.ChallengePhase == phase)];

    /// <summary>False once the player has submitted a design, and already shortly before the run closes.</summary>
    public bool TakesDesign(ChallengeData run) =>
        run.ChallengePhase == ChallengePhase.Submission && Now < GetHidingTime(run) && GetUserSubmissionForChallenge(run.ScheduleEventId) is null;

    /// <summary>
    /// The run itself while the backend accepts designs for it, then the open run of the same challenge, which continues the same
    /// saved design. Null when there is none.
    /// </summary>
    public ChallengeData? FindOpenRun(ChallengeData run) => Now < run.LastSubmissionTimeUtc
        ? run
        : model.ViewableChallenges.FirstOrDefault(other => other.ResourceRef == run.ResourceRef && TakesDesign(other));

    public ChallengeData GetCurrentChallenge() => model.CurrentChallenge;

    /// <summary>The next phase change of any challenge that the player can see.</summary>
    public DateTime? GetNextChallengePhaseChangeDateTime()
    {
        // Stays null when no viewable challenge has a change ahead, for example when the list is
        // empty or all of them are finished.
        DateTime? earliest = null;
        foreach (var challenge in model.ViewableChallenges)
            if (GetNextPhaseChangeDateTimeForChallenge(challenge) is { } change && (earliest is null || change < earliest))
                earliest = change;
        return earliest;
    }

    public DateTime? GetNextPhaseChangeDateTimeForChallenge(ChallengeData challenge)
    {
        switch (challenge.ChallengePhase)
        {
            case ChallengePhase.Voting:
                return challenge.EndVotingTimeUtc;
            case ChallengePhase.Submission:
                // Hiding counts as a change although the phase stays Submission. With voting at
                // 12:00 and 60 seconds of hiding, the answer is 11:59 until that time is reached,
                // and 12:00 from then on.
                var hidden = GetHidingTime(challenge);
                return Now >= hidden ? challenge.VotingTimeUtc : hidden;
            case ChallengePhase.NotVisibleYet:
                return challenge.SubmissionTimeUtc;
            case ChallengePhase.Preview or ChallengePhase.Finished or ChallengePhase.FinishedNotVisible or ChallengePhase.Archived:
                return null;
            default:
                // Reachable because ChallengeDTOMapper casts a computed number to the enum without
                // a range check. An event with three phases that is not yet in preview gives 3 + 4
                // = 7, which has no name.
                _logger.Error("Unknown ChallengePhase {0}", challenge.ChallengePhase);
                return null;
        }
    }

    /// <summary>
    /// Gives an empty list, not null, both when the debug challenges are hidden and when none were
    /// created.
    /// </summary>
    public IReadOnlyList<ChallengeData> GetDebugChallenges() =>
        model.HideDebugChallenges ? EmptyChallengeData : model.DebugChallenges ?? EmptyChallengeData;

    private DateTime GetHidingTime(ChallengeData run) => run.VotingTimeUtc.AddSeconds(-_config.HideSecondsBeforeSubmissionEnds);
}
