/*
 * Holds the setters through which ChallengesService changes the model that ChallengesDataReader
 * reads. Most of them replace a whole value or collection, while single submissions and top lists
 * are written per event id, overwriting an earlier entry. Collections are stored as passed,
 * without a copy, so the caller should not change them afterwards.
 */
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>Updates the cached challenge data. The caller publishes the notifications.</summary>
public sealed class ChallengesDataWriter(ChallengesTransientModel model) : IDataWriter
{
    public void SetViewableChallenges(IList<ChallengeData> challenges) => model.ViewableChallenges = challenges;

    public void UpdateUserSubmission(ScheduleEventId eventId, UserSubmissionData submission) => model.UserSubmissions[eventId] = submission;

    /// <summary>
    /// The flag is set only here, together with the new collection. Updating a single submission
    /// does not make the rest current.
    /// </summary>
    public void SetUserSubmissions(IDictionary<ScheduleEventId, UserSubmissionData> submissions)
    {
        model.UserSubmissions = submissions;
        model.AreUserSubmissionsCurrent = true;
    }

    /// <summary>Call it before they are requested again.</summary>
    public void SetUserSubmissionsOutdated() => model.AreUserSubmissionsCurrent = false;

    public void SetTopSubmissionsForChallenge(ScheduleEventId eventId, List<TopSubmissionData> submissions) =>
        model.TopSubmissionsData[eventId] = submissions;

    public void SetCurrentChallenge(ChallengeData challenge) => model.CurrentChallenge = challenge;

    public void SetDebugChallenges(IReadOnlyList<ChallengeData> challenges) => model.DebugChallenges = challenges;

    public void SetHideDebugChallenges(bool hide) => model.HideDebugChallenges = hide;
}
