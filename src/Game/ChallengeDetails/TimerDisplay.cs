/*
 * Shows the time left until a target date and refreshes it in each update, but rewrites the text
 * and tint just when the whole minute changes.
 */
using Korvex.Vantor.Meta.Challenges.DisplayElements;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Header;

/// <summary>Counts down in hours and minutes. It drops whole days and turns negative after the target.</summary>
public sealed class TimerDisplay : ChallengeDetailsPart
{
    [Authored] private Label _text = null!;
    [Authored] private UrgencyTint? _urgency = null;

    private DateTime? _dateTime;
    private long? _shownMinutes;

    public void SetTargetDate(DateTime targetUtc)
    {
        _dateTime = targetUtc;
        // Forces a redraw even if the new target leaves the same number of minutes.
        _shownMinutes = null;
        UpdateText();
    }

    protected override void OnUpdate() => UpdateText();

    private void UpdateText()
    {
        // Also returns while no target is set, as the difference is then null.
        if (_dateTime - Time.UtcNow is not { } left || (long)left.TotalMinutes == _shownMinutes) return;
        _shownMinutes = (long)left.TotalMinutes;
        // With 26 hours and 5 minutes left, 1565 total minutes are compared but "2h 5m" is shown.
        _text.Text = FormattableString.Invariant($"{left.Hours}h {left.Minutes}m");
        _urgency?.Show(left);
    }
}
