/*
 * Works out the time left on every update, but touches plate and label only when the whole minute
 * or the phase changes. InitializeController picks the challenge that OnUpdate counts down, and
 * Dispose clears it, which stops the updates.
 */
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.DisplayElements;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>
/// Shows the time left to submit to the current run: until its deadline, then until the end of the backend's grace period.
/// Hidden without a run, as in the sandbox and the practice challenge.
/// </summary>
public sealed class ChallengeDeadlineDisplay : Component, IController
{
    [Authored] private UrgencyTint _plate = null!;
    [Authored] private Label _text = null!;

    [Inject] private LocaDataReader _texts = null!;
    [Inject(Optional = true)] private ChallengesDataReader? _challenges;

    private ChallengeData? _challenge;
    private long? _shownMinutes;
    private bool _showsExtraTime;

    public void InitializeController(ServiceLocator services)
    {
        var challenge = _challenges?.GetCurrentChallenge();
        // A missing challenge also ends up as null here, because comparing null with 0 yields
        // false.
        _challenge = challenge?.ScheduleEventId.Id > 0 ? challenge : null;
        // Null equals no minute count, so the first update after initialization draws.
        _shownMinutes = null;
        _plate.Owner.SetActive(_challenge is not null);
    }

    public void Dispose() => _challenge = null;

    protected override void OnUpdate()
    {
        if (_challenge is null) return;
        var isExtraTime = Time.UtcNow >= _challenge.VotingTimeUtc;
        var left = (isExtraTime ? _challenge.LastSubmissionTimeUtc : _challenge.VotingTimeUtc) - Time.UtcNow;
        // Rounds down: 59 seconds left give 0, one second past the end gives -1. The floor of -1
        // keeps the value constant from then on, so the closed text is set once.
        var minutes = Math.Max((long)Math.Floor(left.TotalMinutes), -1);
        if (minutes == _shownMinutes && isExtraTime == _showsExtraTime) return;
        _shownMinutes = minutes;
        _showsExtraTime = isExtraTime;
        // Measured to the first deadline even in extra time, when it is zero or negative.
        _plate.Show(_challenge.VotingTimeUtc - Time.UtcNow);
        // The first two cases apply in both phases. Before the deadline, 135 minutes become 2
        // hours and 15 minutes; extra time passes 135 unsplit.
        _text.Text = minutes switch
        {
            < 0 => _texts.Tr("Submission_Closed"),
            0 => _texts.Tr("Submission_LastMinute"),
            _ when isExtraTime => _texts.Tr("Submission_ExtraTime", new Dictionary<string, object> { ["minutes"] = minutes }),
            _ => _texts.Tr("Submission_TimeLeft", new Dictionary<string, object> { ["hours"] = minutes / 60, ["minutes"] = minutes % 60 }),
        };
    }
}
