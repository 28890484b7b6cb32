/*
 * Creates one row per requirement and keeps the rows and the summary up to date.
 * InitializeController builds the rows and subscribes; afterwards a requirement update, the
 * opening of the tab or the enabling of the component leads to Refresh, which starts a routine
 * that updates the rows in turn. Changes of the custom filter take a separate path and only
 * synchronize the rows' toggles. Dispose undoes the setup, so InitializeController can run again.
 */
using System.Collections;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>The list of requirements in the build view, on the card or in a tab of the filter menu. The minimum total comes last.</summary>
public sealed class ChallengeRequirementFilterController : Component, IController
{
    [Authored] private float _updateFieldsDelay = 0.25f;
    [Authored] private FilterRequirementListItem _template = null!;
    [Authored] private FilterRequirementListItem _minStructureRequirementTemplate = null!;
    [Authored] private Transform _listContentTransform = null!;
    [Authored] private ToggleGroup? _toggleGroup = null;

    /// <summary>The tab that shows the list. Without one the list is always open.</summary>
    [Authored] private ToggleEventHandler? _toggleFilters = null;

    /// <summary>Active only when the challenge has requirements.</summary>
    [Authored] private SceneObject? _card = null;

    /// <summary>Shows "2 of 4".</summary>
    [Authored] private Label? _summaryText = null;

    [Inject] private ChallengeProgressDataReader? _challengeProgressDataReader;
    [Inject] private IFilteringService _filteringService = null!;
    [Inject] private FilteringDataReader _filteringDataReader = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;

    private readonly List<FilterRequirementListItem> _filterRequirementListItems = [];
    private Action? _unsubscribeAction;
    private bool _active;

    public void InitializeController(ServiceLocator services)
    {
        CreateRows(_challengeProgressDataReader!.GetRequirementProgress());
        _card?.SetActive(_filterRequirementListItems.Count > 0);

        // The listeners report later changes only, so the tab's present state is read once here. A
        // tab without a Toggle component starts as closed.
        _active = _toggleFilters is null || _toggleFilters.GetComponent<Toggle>() is { IsOn: true };
        _toggleFilters?.OnActive.AddListener(OnActive);
        _toggleFilters?.OnInactive.AddListener(OnInactive);
        NotificationBuses.Core.Subscribe<ChallengeRequirementsUpdatedNotification>(Refresh, ref _unsubscribeAction);
        NotificationBuses.Application.Subscribe<CustomFilterStatusChangedNotification>(CustomFilterStatusChanged, ref _unsubscribeAction);
        Refresh();
    }

    /// <summary>The screen may be reused for the next challenge, so the rows go too.</summary>
    public void Dispose()
    {
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
        // With no reader Refresh starts nothing, so the component may be enabled again before the
        // next InitializeController even though _active keeps its value.
        _challengeProgressDataReader = null;
        _toggleFilters?.OnActive.RemoveListener(OnActive);
        _toggleFilters?.OnInactive.RemoveListener(OnInactive);
        foreach (var row in _filterRequirementListItems) Destroy(row.Owner);
        _filterRequirementListItems.Clear();
    }

    /// <summary>
    /// Before the first InitializeController _active is still false and this does nothing, which is
    /// why that method ends with a Refresh of its own.
    /// </summary>
    protected override void OnEnabled() => Refresh();

    private void CreateRows(IReadOnlyList<RequirementProgressInfo> progress)
    {
        // False sorts before true and OrderBy is stable, so the reader's order of total, tag,
        // structure becomes tag, structure, total. The copy keeps the loop independent of the list
        // that the reader reuses.
        foreach (var info in progress.OrderBy(IsMinimumTotal).ToArray())
        {
            var row = Templates.Instantiate(IsMinimumTotal(info) ? _minStructureRequirementTemplate : _template, _listContentTransform.Owner);
            row.Initialize(info, _toggleGroup, _filteringService, _filteringDataReader, _tutorialService, _updateFieldsDelay);
            _filterRequirementListItems.Add(row);
        }

        static bool IsMinimumTotal(RequirementProgressInfo info) =>
            info.ChallengeRequirementType == ChallengeRequirementType.MinTotalStructuresAmount;
    }

    private void OnActive()
    {
        _active = true;
        Refresh();
    }

    /// <summary>
    /// Stops new refreshes only; a routine that is already running goes on to its last row.
    /// </summary>
    private void OnInactive() => _active = false;

    private void Refresh()
    {
        if (_active && IsActiveAndEnabled && _challengeProgressDataReader is { } reader) StartRoutine(UpdateRows(reader));
    }

    private IEnumerator UpdateRows(ChallengeProgressDataReader reader)
    {
        // Counts from the infos the rows already hold, so the text is filled before the first row
        // has finished waiting.
        ShowSummary();
        // An index instead of foreach, because Dispose can clear the list while the routine is
        // suspended: foreach would throw on the changed list, but the index test just ends the
        // loop.
        for (var i = 0; i < _filterRequirementListItems.Count; i++)
        {
            // Stepped here because yielding the routine would cost a frame even for a row that does not wait.
            var update = _filterRequirementListItems[i].UpdateProgress(reader);
            while (update.MoveNext()) yield return update.Current;
            // Counted again after each row, so the number of met requirements changes in step with
            // the rows and not ahead of them.
            ShowSummary();
        }
    }

    private void ShowSummary() => _summaryText?.Text = _locaDataReader.Tr("Requirements_Summary", "{met} of {total}", new Dictionary<string, object>
    {
        ["met"] = _filterRequirementListItems.Count(static row => row.ProgressInfo.ProgressMet),
        ["total"] = _filterRequirementListItems.Count,
    });

    /// <summary>
    /// Does not depend on _active, so the toggles behind a closed tab are already right when it
    /// opens.
    /// </summary>
    private void CustomFilterStatusChanged(CustomFilterStatusChangedNotification change)
    {
        foreach (var row in _filterRequirementListItems) row.SyncToggle();
    }
}
