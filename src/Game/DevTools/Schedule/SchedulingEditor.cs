/*
 * Keeps one list of schedule entities, stored and local, and redraws the rows, summary and headers
 * from it. Refresh fills the list from the backend, while Create and ScheduleRecurrentChallenges
 * add local entities that exist only here until Send passes them to the API. Send and
 * ArchiveChange share Await, which marks the entity as pending and swaps it for the stored event
 * when the response arrives. Nearly every change ends in SortAndShow, which sorts the list before
 * showing it, so row positions hold only until the next call.
 */
using Korvex.Vantor.Global.UI;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>A developer's screen that lists the backend's schedule, archives its events, and prepares new ones locally before pushing them.</summary>
public sealed class SchedulingEditor : Component, IController, IScheduleEventInputListener, IScheduleEventTemplateListener, IScheduleHeaderListener
{
    private const string RecurrenceStart = "21/04/2020 16:00";

    private static readonly ILogger _logger = LoggerProvider.Get<SchedulingEditor>();

    private static readonly Guid[] _recurrentChallenges =
    [
        new("5ffdede3-b23a-93b0-7928-89000fb14e9c"),
        new("a32f7083-57b5-baa5-92b4-0e21287c075e"),
        new("bb65f582-e5a3-42ad-9250-59e34bdb2f7f"),
        new("e004a14b-f231-4394-8ced-3dedf8bb1d5a"),
        new("a32f7083-57b5-b335-92b4-0e24487c075e"),
    ];

    [Authored] private ScheduleEventList _list = null!;
    [Authored] private ListStatusView _listStatus = null!;
    [Authored] private ScheduleEventInput _input = null!;
    [Authored] private Label _summary = null!;
    [Authored] private Label _error = null!;

    /// <summary>Column titles in the order of <see cref="Column"/>.</summary>
    [Authored] private Label[] _headers = [];

    [Authored] private Color _headerColor;
    [Authored] private Color _sortedHeaderColor;

    [Inject] private IVantorRestServiceAsync _rest = null!;

    /// <summary>
    /// SortAndShow replaces this list with a new, sorted one, so an index or a reference taken
    /// before that call is out of date after it.
    /// </summary>
    private List<ScheduleEditorEntity> _entities = [];
    private SchedulingApiAsync _api = null!;
    private Column _sortColumn = Column.State;
    /// <summary>
    /// Shown only while the list is empty. Refresh sets it to Loading, and the response turns it
    /// into Empty or Failed.
    /// </summary>
    private ListStatus _statusWithoutRows = ListStatus.Loading;

    /// <summary>
    /// The numeric value of a column is also its index in _headers, so a new or moved member needs
    /// the same change in the authored labels.
    /// </summary>
    private enum Column
    {
        Id,
        Name,
        Preview,
        Submission,
        Voting,
        End,
        State,
    }

    /// <summary>In the order shown.</summary>
    public IReadOnlyList<ScheduleEditorEntity> Entities => _entities;

    public void InitializeController(ServiceLocator services)
    {
        // Leaves before the API client exists and before any request starts, so a release build
        // never contacts the backend from here.
        if (Environment.IsReleaseBuild)
        {
            Destroy(Owner);
            return;
        }

        _api = new SchedulingApiAsync(_rest);
        _logger.Warn("Setup");
        Reset();
        _input.Setup(this);
    }

    public void Reset()
    {
        _logger.Warn("Reset");
        _input.UpdateView();
        _input.PopulateDropDown();
        Refresh();
    }

    /// <summary>Replaces the list, local events included, unless the backend has no events.</summary>
    public void Refresh()
    {
        _error.Text = "";
        _statusWithoutRows = ListStatus.Loading;
        // Redraws before the response arrives: an empty list shows the loading status, while
        // existing rows stay visible.
        SortAndShow();
        TaskRunner.Start(
            _api.ListEvents(),
            response =>
            {
                _statusWithoutRows = ListStatus.Empty;
                if (response.Events is { Count: > 0 } events) _entities = events.ConvertAll(static stored => new ScheduleEditorEntity(stored, local: false));
                SortAndShow();
            },
            exception =>
            {
                _statusWithoutRows = ListStatus.Failed;
                ShowFailure(exception, "Failed to refresh data");
            });
    }

    public void DeleteLocal() => Refresh();

    public void PushLocal()
    {
        // FindAll makes a separate list, so a request that completes early can change _entities
        // without breaking this loop. Send skips entities that are already on their way.
        foreach (var entity in _entities.FindAll(static entity => entity.Local)) Send(entity);
        SortAndShow();
    }

    public void SortById() => SortBy(Column.Id);

    public void SortByName() => SortBy(Column.Name);

    public void SortByPreview() => SortBy(Column.Preview);

    public void SortBySubmission() => SortBy(Column.Submission);

    public void SortByVoting() => SortBy(Column.Voting);

    public void SortByEnd() => SortBy(Column.End);

    public void ResetSort() => SortBy(Column.State);

    /// <summary>
    /// Finds the first running event in the current sort order. Without one the index is -1, which
    /// ScrollTo ignores.
    /// </summary>
    public void ScrollToRunning() => ScrollTo(_entities.FindIndex(static entity => entity.ScheduleEventDto.IsRunning()));

    public void Create(ScheduleEventDto scheduleEventDto)
    {
        if (string.IsNullOrWhiteSpace(scheduleEventDto.Name)) return;

        _logger.Warn("Create::{0}", scheduleEventDto.Name);
        var entity = new ScheduleEditorEntity(scheduleEventDto, local: true);
        _entities.Add(entity);
        _logger.Warn("Length::{0}", _entities.Count);
        SortAndShow();
        // The index is looked up only now because sorting has just moved the new entity from the
        // end of the list.
        ScrollTo(_entities.IndexOf(entity));
    }

    public void Delete(ScheduleEditorEntity entity)
    {
        // Removes the entity from the list only and sends nothing to the backend. The row offers
        // its delete button for local events alone.
        _entities.Remove(entity);
        SortAndShow();
    }

    public void Submit(ScheduleEditorEntity entity)
    {
        Send(entity);
        SortAndShow();
    }

    /// <summary>The entity's flag has already been changed. A local event includes it when it is pushed.</summary>
    public void ArchiveChange(ScheduleEditorEntity entity)
    {
        var scheduleEvent = entity.ScheduleEventDto;
        _logger.Warn("ArchiveChange::{0}", scheduleEvent.Id);
        entity.InputEnabled = false;
        if (!entity.Local)
        {
            Await(entity, _api.UpdateEvent(new UpdateEventRequest { EventDto = scheduleEvent }), exception =>
            {
                // The row changed the flag before the request, so one flip restores it. The toggle
                // is locked while the request is pending, so no second change can come between.
                scheduleEvent.Archived = !scheduleEvent.Archived;
                ShowFailure(exception, "Failed to Archive Change");
            });
        }

        // Not sorted yet, so that the row stays under the pointer.
        _list.Show(this, _entities);
    }

    /// <summary>Prepares five local events for each phase; the voting on one group runs while the next accepts designs.</summary>
    public void ScheduleRecurrentChallenges(int phaseDurationInHours, int totalDaysToFulfill)
    {
        // With a duration of zero or less, group * phase would never reach a positive total, and
        // the loop below would not end.
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(phaseDurationInHours);
        var phase = TimeSpan.FromHours(phaseDurationInHours);
        var start = ScheduleDates.Parse(RecurrenceStart);
        // The number of groups is rounded up: phases of 48 hours over 5 days give groups 0, 1 and
        // 2, since 96 hours is below 120 and 144 is not. That makes 15 events. A total of zero
        // days gives none.
        for (var group = 0; group * phase < TimeSpan.FromDays(totalDaysToFulfill); group++)
        {
            foreach (var challenge in _recurrentChallenges)
            {
                var name = $"Recurrent_{group}_{Balancing.GetNull(ResourceId.Of(challenge))?.Name}";
                // Each group starts one phase after the previous one and lasts two. With 24 hours,
                // group 1 accepts designs from 22/04 16:00, votes from 23/04 16:00 and ends on
                // 24/04 16:00, so its submission coincides with the voting of group 0.
                var scheduleEvent = ScheduleEvents.Create(name, challenge, start + group * phase, TimeSpan.Zero, phase, phase, TimeSpan.Zero);
                _entities.Add(new ScheduleEditorEntity(scheduleEvent, local: true));
            }
        }

        SortAndShow();
    }

    private void Send(ScheduleEditorEntity entity)
    {
        // Pushing one row and then all local ones would otherwise create the same event twice.
        if (entity.IsRequestPending) return;

        _logger.Warn("Submit::{0}", entity.ScheduleEventDto.Id);
        entity.InputEnabled = false;
        Await(entity, _api.CreateEvent(new CreateEventRequest { EventDto = entity.ScheduleEventDto }), exception =>
        {
            // The entity is still local after a failure, so its buttons come back for another
            // attempt.
            entity.InputEnabled = true;
            ShowFailure(exception, "Failed to submit schedule editor entity");
        });
    }

    /// <summary>Replaces the entity with the event in the backend's response.</summary>
    private void Await(ScheduleEditorEntity entity, Task<ScheduleEventDto> request, Action<Exception> onFailure)
    {
        _error.Text = "";
        // Stays true after a success, because the entity is then dropped in favor of a new one;
        // only a failure clears it.
        entity.IsRequestPending = true;
        TaskRunner.Start(
            request,
            stored =>
            {
                // A refresh in the meantime may already have listed the stored event.
                _entities.RemoveAll(other => other == entity || other.ScheduleEventDto.Id == stored.Id);
                _entities.Add(new ScheduleEditorEntity(stored, local: false));
                SortAndShow();
            },
            exception =>
            {
                // Must come before onFailure, which redraws the row: the archive toggle is usable
                // only when no request is pending.
                entity.IsRequestPending = false;
                onFailure(exception);
            });
    }

    private void ShowFailure(Exception exception, string message)
    {
        _logger.Error(exception, message);
        // A request can outlast the screen. The failure is still logged, but the destroyed labels
        // are left alone.
        if (IsDestroyed) return;

        _error.Text = $"{message}: {exception.Message}";
        SortAndShow();
    }

    private void SortBy(Column column)
    {
        _sortColumn = column;
        SortAndShow();
        ScrollTo(0);
    }

    private void ScrollTo(int index)
    {
        if (index >= 0 && index < _entities.Count) _list.ScrollTo(index, 0.5f, 0.5f);
    }

    private void SortAndShow()
    {
        if (IsDestroyed) return;

        // The spread runs the whole sort before the field is assigned. OrderBy is stable, so
        // entities with equal keys, such as local events that share NoId, keep their previous
        // relative order.
        _entities = [.. Sorted()];
        _list.Show(this, _entities);
        _listStatus.Show(_entities.Count > 0 ? ListStatus.None : _statusWithoutRows);
        var local = _entities.Count(static entity => entity.Local);
        _summary.Text = $"{_entities.Count - local} on the backend, {local} local";
        for (var i = 0; i < _headers.Length; i++) _headers[i].Color = i == (int)_sortColumn ? _sortedHeaderColor : _headerColor;
    }

    /// <summary>
    /// Column.State is handled by the last arm. Under Voting, an event without a second phase has a
    /// null key, which sorts before the dates.
    /// </summary>
    private IOrderedEnumerable<ScheduleEditorEntity> Sorted() => _sortColumn switch
    {
        Column.Id => _entities.OrderBy(static entity => entity.ScheduleEventDto.Id),
        Column.Name => _entities.OrderBy(static entity => entity.ScheduleEventDto.Name, StringComparer.OrdinalIgnoreCase),
        Column.Preview => _entities.OrderBy(static entity => entity.ScheduleEventDto.PreviewDate),
        Column.Submission => _entities.OrderBy(static entity => entity.ScheduleEventDto.StartDate),
        Column.Voting => _entities.OrderBy(static entity => entity.ScheduleEventDto.PhaseStart(1)),
        Column.End => _entities.OrderBy(static entity => entity.ScheduleEventDto.EndDate),

        // Archived events have the lowest index, so they come last.
        _ => _entities.OrderByDescending(static entity => entity.ScheduleEventDto.ScheduleVisibilityIndex())
            .ThenBy(static entity => entity.ScheduleEventDto.StartDate),
    };
}
