using Korvex.Vantor.Core.FilterMenu.Controllers;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.FilterMenu.ListManagers;
using Korvex.Vantor.Core.FilterMenu.ReferenceGetters;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ListManagers;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Inventory.Services;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.ScenarioEditor.UI.FilterMenu;

/// <summary>The editor's tag filter menu: a tab for each tag group, with counts, and the category presets of the tool bar.</summary>
public sealed class ScenarioEditorFilterMenuController : FilterMenuControllerBase<ScenarioEditorFilterTab>
{
    private readonly Dictionary<ScenarioEditorFilterTab, IResourceListManager> _listManagers = [];

    [Authored] private ScenarioEditorFilterTab _defaultTab = ScenarioEditorFilterTab.Category;
    [Authored] private ScenarioEditorFilterTabToggle[] _filterTabToggles = [];
    [Authored] private ScenarioEditorFilterSelectionListDisplay _filterSelectionDisplay = null!;
    [Authored] private LabelFilterListItem _labelFilterTemplate = null!;
    [Authored] private ColorFilterListItem _colorFilterTemplate = null!;
    [Authored] private SceneObject _filterCountDisplay = null!;
    [Authored] private Label _filterCountValue = null!;

    protected override ScenarioEditorFilterTab DefaultTab => _defaultTab;

    protected override IReadOnlyList<FilterTabToggleBase<ScenarioEditorFilterTab>> FilterTabToggles => _filterTabToggles;

    protected override IResourceListDisplay FilterSelectionDisplay => _filterSelectionDisplay;

    protected override LabelFilterListItem LabelFilterTemplate => _labelFilterTemplate;

    protected override ColorFilterListItem ColorFilterTemplate => _colorFilterTemplate;

    public static ResourceRef<TagGroupResource> GetTagGroup(ScenarioEditorFilterTab tagGroup) => tagGroup switch
    {
        ScenarioEditorFilterTab.Category => BalancingConstants.TagGroupCategory,
        ScenarioEditorFilterTab.Specialization => BalancingConstants.TagGroupSpecialization,
        ScenarioEditorFilterTab.Color => BalancingConstants.TagGroupColor,
        ScenarioEditorFilterTab.Material => BalancingConstants.TagGroupMaterial,
        ScenarioEditorFilterTab.SpecialSubject => BalancingConstants.TagGroupSpecialSubject,
        ScenarioEditorFilterTab.SpecialAttribute => BalancingConstants.TagGroupSpecialAttribute,
        ScenarioEditorFilterTab.SpecialObject => BalancingConstants.TagGroupSpecialObject,
        _ => throw new ArgumentOutOfRangeException(nameof(tagGroup), tagGroup, null),
    };

    public override void InitializeController(ServiceLocator services)
    {
        base.InitializeController(services);
        UpdateFilterCountDisplay();
    }

    public void UpdateFilterCountDisplay()
    {
        var count = FilteringDataReader.GetCurrentFilterCount();
        _filterCountDisplay.SetActive(count > 0);
        _filterCountValue.Text = $"{count}";
        foreach (var tab in _filterTabToggles)
            tab.UpdateActiveFiltersCountDisplay(FilteringDataReader.GetCurrentFilterCountForTagGroup(GetTagGroup(tab.TargetFilterTab)));
    }

    public void ResetAllFilters()
    {
        FilteringService.ResetFilters();
        FilteringService.UpdateFilteredStructures();
        UpdateFilterCountDisplay();
    }

    public void SetResidentialFilter() => SetCategoryFilter([BalancingConstants.TagCategoryResidential], complement: false);

    public void SetCommercialFilter() => SetCategoryFilter([BalancingConstants.TagCategoryCommercial], complement: false);

    public void SetIndustrialFilter() => SetCategoryFilter([BalancingConstants.TagCategoryIndustrial], complement: false);

    public void SetOtherCategoriesFilter() => SetCategoryFilter(
        [BalancingConstants.TagCategoryResidential, BalancingConstants.TagCategoryCommercial, BalancingConstants.TagCategoryIndustrial], complement: true);

    /// <summary>Activates the given categories, or all others. Tags of other groups stay as they are.</summary>
    public void SetCategoryFilter(ResourceRef<NamedTagResource>[] filterTags, bool complement)
    {
        foreach (var tag in new CategoryTagGetter().GetAllRefs())
        {
            if (filterTags.Contains(tag) == complement) FilteringService.RemoveTagFromActiveFilter(tag);
            else if (!FilteringDataReader.IsTagInActiveFilter(tag)) FilteringService.AddTagToActiveFilter(tag);
        }

        FilteringService.UpdateFilteredStructures();
    }

    protected override void InitializeListManagers()
    {
        _listManagers[ScenarioEditorFilterTab.Color] = new ColorTagListManager(FilteringService, ColorObjectPool);
        Add<CategoryTagGetter>(ScenarioEditorFilterTab.Category);
        Add<SpecializationTagGetter>(ScenarioEditorFilterTab.Specialization);
        Add<MaterialTagGetter>(ScenarioEditorFilterTab.Material);
        Add<SpecialSubjectTagGetter>(ScenarioEditorFilterTab.SpecialSubject);
        Add<SpecialAttributeTagGetter>(ScenarioEditorFilterTab.SpecialAttribute);
        Add<SpecialObjectTagGetter>(ScenarioEditorFilterTab.SpecialObject);

        void Add<TGetter>(ScenarioEditorFilterTab tab)
            where TGetter : IReferenceGetter<ResourceRef<NamedTagResource>>, new() =>
            _listManagers[tab] = new LabelTagListManager<TGetter>(FilteringService, LabelObjectPool);
    }

    protected override void DisposeListManagers()
    {
        foreach (var manager in _listManagers.Values) manager.Dispose();
        _listManagers.Clear();
    }

    protected override IResourceListManager GetListManager(ScenarioEditorFilterTab tab) =>
        _listManagers.GetValueOrDefault(tab) ?? throw new ArgumentOutOfRangeException(nameof(tab), tab, null);

    protected override void OnFilterTabToggled(ScenarioEditorFilterTab tab, bool isOn)
    {
        base.OnFilterTabToggled(tab, isOn);
        PopulateList();
    }

    protected override void OnTagAddedToFilter(TagAddedToFilterNotification notification)
    {
        base.OnTagAddedToFilter(notification);
        UpdateFilterCountDisplay();
    }

    protected override void OnTagRemovedFromFilter(TagRemovedFromFilterNotification notification)
    {
        base.OnTagRemovedFromFilter(notification);
        UpdateFilterCountDisplay();
    }
}
