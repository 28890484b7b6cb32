using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Global.Tutorial;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>A requirement row of the build view. Switched on, it narrows the build menu to the structures that count for it.</summary>
public sealed class FilterRequirementListItem : RequirementListItem
{
    private const string FilterName = "Requirements";

    [Authored] private Toggle? _toggle = null;
    [Authored] private Image? _progressBarFill = null;

    private IFilteringService _filteringService = null!;
    private FilteringDataReader _filteringDataReader = null!;
    private ITutorialService _tutorialService = null!;

    private bool IsFilterApplied => _filteringDataReader.IsCustomStructureFilterActive(ProgressInfo.FilterDefinition);

    public void Initialize(
        RequirementProgressInfo info,
        ToggleGroup? toggleGroup,
        IFilteringService filteringService,
        FilteringDataReader filteringDataReader,
        ITutorialService tutorialService,
        float delay)
    {
        _filteringService = filteringService;
        _filteringDataReader = filteringDataReader;
        _tutorialService = tutorialService;
        InitializeRow(info, delay);
        if (_toggle is null) return;
        _toggle.Group = toggleGroup;
        _toggle.OnValueChanged.AddListener(OnToggled);
    }

    public override void SetProgress(RequirementProgressInfo info)
    {
        base.SetProgress(info);
        _progressBarFill?.FillAmount = info.Fraction;
    }

    /// <summary>Switches the row on exactly when its filter is the applied one.</summary>
    public void SyncToggle()
    {
        if (IsFilterApplied) _toggle?.IsOn = true;
        else Untoggle();
    }

    /// <summary>Acts like a click: a filter of this row that is still applied is cleared.</summary>
    public void Untoggle() => _toggle?.IsOn = false;

    private void OnToggled(bool isOn)
    {
        if (isOn == IsFilterApplied) return;
        if (!isOn)
        {
            _filteringService.ResetFilters();
            _filteringService.UpdateFilteredStructures();
            return;
        }

        if (!_filteringDataReader.IsCustomStructureFilterActive()) _filteringService.ResetFilters();
        _filteringService.ApplyCustomStructureFilter(ProgressInfo.FilterDefinition, FilterName);
        _tutorialService.FireTutorialEvent(TutorialEvent.RequirementFilterWillBeSelected);
        _tutorialService.FireTutorialEvent(TutorialEvent.RequirementFilterSelected);
    }
}
