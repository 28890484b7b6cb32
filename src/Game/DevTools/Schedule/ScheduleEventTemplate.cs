/*
 * Displays one schedule entity and reports the developer's actions on it to a listener. Setup
 * stores the listener and the entity and activates the row, but fills in no label; UpdateView does
 * that from the entity's DTO, and again after each change. The handlers for archiving, deleting
 * and pushing send no request themselves: they pass the entity on, and the listener decides what
 * happens and redraws the row.
 */
using System.Globalization;
using Nimbral.Common.Scheduling.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>One row of the schedule editor.</summary>
public sealed class ScheduleEventTemplate : Component
{
    /// <summary>By visibility index.</summary>
    private static readonly string[] _stateTexts = ["Archived", "Over", "Postview", "Voting", "Submission", "Preview", "Not started"];

    [Authored] private Label _id = null!;
    [Authored] private Label _eventName = null!;
    [Authored] private Label _previewDate = null!;
    [Authored] private Label _submissionDate = null!;
    [Authored] private Label _votingDate = null!;
    [Authored] private Label _endDate = null!;
    [Authored] private Label _challenge = null!;
    [Authored] private Label _state = null!;
    [Authored] private Toggle _archived = null!;
    [Authored] private SceneObject _deleteButton = null!;
    [Authored] private SceneObject _pushButton = null!;
    [Authored] private Image _background = null!;
    [Authored] private Color _storedColor;
    [Authored] private Color _runningColor;
    [Authored] private Color _localColor;

    private IScheduleEventTemplateListener _listener = null!;

    public ScheduleEditorEntity Entity { get; private set; } = null!;

    public void Setup(IScheduleEventTemplateListener listener, ScheduleEditorEntity entity)
    {
        _listener = listener;
        Entity = entity;
        Owner.SetActive(true);
    }

    public void UpdateView(ScheduleEditorEntity entity)
    {
        Entity = entity;
        UpdateView();
    }

    public void UpdateView()
    {
        var scheduleEvent = Entity.ScheduleEventDto;
        _id.Text = scheduleEvent.Id.ToString(CultureInfo.InvariantCulture);
        _eventName.Text = scheduleEvent.Name;
        _previewDate.Text = ScheduleDates.Format(scheduleEvent.PreviewDate);
        _submissionDate.Text = ScheduleDates.Format(scheduleEvent.PhaseStart(0));
        _votingDate.Text = ScheduleDates.Format(scheduleEvent.PhaseStart(1));
        _endDate.Text = ScheduleDates.Format(scheduleEvent.EndDate);
        _challenge.Text = ChallengeOf(scheduleEvent)?.Name ?? "Unknown";
        // An index outside the seven texts gives "Unknown" instead of an exception; index 4, for
        // example, gives "Submission".
        _state.Text = _stateTexts.ElementAtOrDefault(scheduleEvent.ScheduleVisibilityIndex()) ?? "Unknown";
        _archived.IsOn = scheduleEvent.Archived;
        _archived.Interactable = !Entity.IsRequestPending;
        // Local takes precedence: an unpushed event keeps the local color even when its dates say
        // that it is running.
        _background.Color = Entity.Local ? _localColor : scheduleEvent.IsRunning() ? _runningColor : _storedColor;
        // Both buttons are for local events only, and disappear while InputEnabled is false, as it
        // is once the event has been sent.
        _deleteButton.SetActive(Entity is { Local: true, InputEnabled: true });
        _pushButton.SetActive(_deleteButton.IsActive);
    }

    public void ArchiveToggle(bool isOn)
    {
        // UpdateView sets the toggle from this same flag, so a call that only repeats the flag
        // must not reach the listener and cause a request.
        if (isOn == Entity.ScheduleEventDto.Archived) return;

        // The flag changes before the listener hears of it, because SchedulingEditor sends this
        // DTO as it is and flips the flag back if the request fails.
        Entity.ScheduleEventDto.Archived = isOn;
        _listener.ArchiveChange(Entity);
    }

    public void Delete()
    {
        if (Entity.InputEnabled) _listener.Delete(Entity);
    }

    public void Push()
    {
        if (Entity.InputEnabled) _listener.Submit(Entity);
    }

    private static ChallengeResource? ChallengeOf(ScheduleEventDto scheduleEvent) => (scheduleEvent.Resources?.Resources ?? [])
        .OfType<BalancingScheduleResourceDto>().Select(static entry => entry.ResourceRef.ResolveNull()).OfType<ChallengeResource>().FirstOrDefault();
}
