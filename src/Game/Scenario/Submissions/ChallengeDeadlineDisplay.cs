/*
 * Takes the voting time of the current challenge once, at initialization, and compares it with the
 * UTC clock on every update. The label and plate colour are written only when the whole number of
 * minutes left changes.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>
/// Shows the time left to submit to the current run. Hidden without a run, as in the sandbox and the practice challenge.
/// </summary>
public sealed class ChallengeDeadlineDisplay : Component, IController
{
    [Authored] private Image _plate = null!;
    [Authored] private Label _text = null!;
    [Authored] private Color _urgentColor;
    [Authored] private int _urgentMinutes;

    private LocaDataReader _texts = null!;
    private Color _usualColor;
    private DateTime? _deadlineUtc;
    /// <summary>
    /// Null makes the next update write the label, whatever the minute.
    /// </summary>
    private long? _shownMinutes;

    public void InitializeController(ServiceLocator services)
    {
        _texts = DataReaders.Cache.Require<LocaDataReader>();
        var challenge = DataReaders.Cache.Find<ChallengesDataReader>()?.GetCurrentChallenge();
        // Without a challenge the comparison with null is false, so the deadline is null as well.
        _deadlineUtc = challenge?.ScheduleEventId.Id > 0 ? challenge.VotingTimeUtc : null;
        _shownMinutes = null;
        _plate.Owner.SetActive(_deadlineUtc is not null);
    }

    public void Dispose() => _deadlineUtc = null;

    /// <summary>
    /// Kept before updates can overwrite the plate's colour with the urgent one.
    /// </summary>
    protected override void OnCreated() => _usualColor = _plate.Color;

    protected override void OnUpdate()
    {
        if (_deadlineUtc - Time.UtcNow is not { } left) return;
        // Rounds down, so 90 seconds left give 1, 30 seconds give 0 and any time past the deadline
        // gives -1. The lower bound stops further writes once submission is closed.
        var minutes = Math.Max((long)Math.Floor(left.TotalMinutes), -1);
        if (minutes == _shownMinutes) return;
        _shownMinutes = minutes;
        _plate.Color = minutes < _urgentMinutes ? _urgentColor : _usualColor;
        _text.Text = minutes switch
        {
            < 0 => _texts.Tr("Submission_Closed"),
            0 => _texts.Tr("Submission_LastMinute"),
            _ => _texts.Tr("Submission_TimeLeft", new Dictionary<string, object> { ["hours"] = minutes / 60, ["minutes"] = minutes % 60 }),
        };
    }
}
