using Nimbral.Common.Scheduling.Model;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>The data of one row of the schedule editor.</summary>
public sealed class ScheduleEditorEntity(ScheduleEventDto scheduleEventDto, bool local)
{
    public ScheduleEventDto ScheduleEventDto { get; } = scheduleEventDto;

    /// <summary>Created in the editor and not stored by the backend yet.</summary>
    public bool Local { get; } = local;

    /// <summary>Whether the row's own push and delete buttons work.</summary>
    public bool InputEnabled { get; set; } = true;

    /// <summary>Keeps the event from being sent twice.</summary>
    public bool IsRequestPending { get; set; }
}

/// <summary>Receives the events that the form prepares.</summary>
public interface IScheduleEventInputListener
{
    void Create(ScheduleEventDto scheduleEventDto);
}

/// <summary>Receives the actions of a row.</summary>
public interface IScheduleEventTemplateListener
{
    void ArchiveChange(ScheduleEditorEntity entity);

    void Delete(ScheduleEditorEntity entity);

    void Submit(ScheduleEditorEntity entity);
}

/// <summary>Receives the buttons above the list.</summary>
public interface IScheduleHeaderListener
{
    void SortById();

    void SortByName();

    void SortByPreview();

    void SortBySubmission();

    void SortByVoting();

    void SortByEnd();

    void ResetSort();

    void DeleteLocal();

    void PushLocal();
}
