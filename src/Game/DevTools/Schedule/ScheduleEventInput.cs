using System.Globalization;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>The schedule editor's form for one new event.</summary>
public sealed class ScheduleEventInput : Component
{
    [Authored] private TextField _eventName = null!;
    [Authored] private TextField _referenceDate = null!;
    [Authored] private TextField _referenceTime = null!;
    [Authored] private TextField _previewDuration = null!;
    [Authored] private TextField _submissionDuration = null!;
    [Authored] private TextField _votingDuration = null!;
    [Authored] private Dropdown _challenge = null!;
    [Authored] private Label _error = null!;

    private IScheduleEventInputListener _listener = null!;
    private List<ChallengeResource> _challenges = [];

    public void Setup(IScheduleEventInputListener listener)
    {
        _listener = listener;
        ResetInput();
        UpdateView();
        PopulateDropDown();
        Owner.SetActive(true);
    }

    public void ResetInput()
    {
        EngineLog.Warning("ResetInput");
        _previewDuration.Text = "0";
        _submissionDuration.Text = "1440";
        _votingDuration.Text = "1440";
    }

    public void UpdateView()
    {
        _referenceDate.Text = ScheduleDates.FormatNow(ScheduleDates.DateFormat);
        _referenceTime.Text = ScheduleDates.FormatNow(ScheduleDates.TimeFormat);
    }

    public void PopulateDropDown()
    {
        _challenges = ScheduleEvents.SchedulableChallenges();
        _challenge.ClearOptions();
        _challenge.AddOptions(_challenges.Select(static challenge => challenge.Name ?? ""));
    }

    public void Create()
    {
        if (_challenges.Count == 0) return;

        try
        {
            _listener.Create(ScheduleEvents.Create(
                _eventName.Text, _challenges[_challenge.Value].Id.Guid, ScheduleDates.Parse($"{_referenceDate.Text} {_referenceTime.Text}"),
                Minutes(_previewDuration), Minutes(_submissionDuration), Minutes(_votingDuration), ScheduleEvents.DefaultPostview));
            _error.Text = string.IsNullOrWhiteSpace(_eventName.Text) ? "The event needs a name." : "";
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            _error.Text = $"Write the date as {ScheduleDates.DateFormat}, the time as {ScheduleDates.TimeFormat} and durations as whole minutes.";
        }
    }

    private static TimeSpan Minutes(TextField field) => TimeSpan.FromMinutes(int.Parse(field.Text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture));
}
