/*
 * Supplies the tabs, templates and list managers that the generic base menu works with. The four
 * tag tabs each map to a list manager and to a tag group whose name becomes the header. The
 * Requirements tab has no manager, so PopulateList handles it apart and leaves the list empty. The
 * base class creates the object pools before it calls InitializeListManagers, and it disposes the
 * managers before the pools.
 */
using Korvex.Vantor.Core.FilterMenu.Data;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.FilterMenu.ListManagers;
using Korvex.Vantor.Core.FilterMenu.ReferenceGetters;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ListManagers;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.Controllers;

/// <summary>The filter menu of the building screen: four tabs of tags, and one that makes room for the challenge's requirements.</summary>
public sealed class FilterMenuController : FilterMenuControllerBase<FilterTab>
{
    private static readonly ILogger _logger = LoggerProvider.Get<FilterMenuController>();

    /// <summary>
    /// The base class makes this the active tab on initialization and switches its toggle on.
    /// </summary>
    [Authored] private FilterTab _defaultTab = FilterTab.Category;
    [Authored] private List<FilterTabToggle> _filterTabToggles = [];
    [Authored] private Label _contentListHeader = null!;
    [Authored] private FilterSelectionListDisplay _filterSelectionDisplay = null!;
    [Authored] private LabelFilterListItem _labelFilterTemplate = null!;
    [Authored] private ColorFilterListItem _colorFilterTemplate = null!;
    /// <summary>
    /// The managers exist only after InitializeListManagers, which the base class calls during
    /// initialization.
    /// </summary>
    private ColorTagListManager _colorListManager = null!;
    private LabelTagListManager<MaterialTagGetter> _materialListManager = null!;
    private LabelTagListManager<CategoryTagGetter> _categoryListManager = null!;
    private LabelTagListManager<SpecializationTagGetter> _specializationListManager = null!;

    protected override FilterTab DefaultTab => _defaultTab;

    protected override IReadOnlyList<FilterTabToggleBase<FilterTab>> FilterTabToggles => _filterTabToggles;

    protected override IResourceListDisplay FilterSelectionDisplay => _filterSelectionDisplay;

    protected override LabelFilterListItem LabelFilterTemplate => _labelFilterTemplate;

    protected override ColorFilterListItem ColorFilterTemplate => _colorFilterTemplate;

    public override void PopulateList()
    {
        // The base method has the same check, but the header and the Requirements branch come
        // before that call and must not run on an uninitialized menu either.
        if (!IsInitialized) return;
        _contentListHeader.Text = GetLocalizedListHeader(ActiveTab);
        if (ActiveTab != FilterTab.Requirements)
        {
            base.PopulateList();
            return;
        }

        // GetListManager throws for this tab, so it must not reach the base method. Without an
        // active manager, later filter notifications have no list to update and are ignored.
        ActiveListManager = null;
        _logger.Info("Requirements tab not yet implemented");
        _filterSelectionDisplay.ClearList();
    }

    protected override void InitializeListManagers()
    {
        // Colours have their own item template and therefore their own pool. The three label
        // managers share one, as only one tab's list is shown at a time.
        _colorListManager = new(FilteringService, ColorObjectPool);
        _categoryListManager = new(FilteringService, LabelObjectPool);
        _materialListManager = new(FilteringService, LabelObjectPool);
        _specializationListManager = new(FilteringService, LabelObjectPool);
    }

    protected override void DisposeListManagers()
    {
        _colorListManager.Dispose();
        _categoryListManager.Dispose();
        _materialListManager.Dispose();
        _specializationListManager.Dispose();
    }

    /// <summary>
    /// Requirements ends in the exception; PopulateList keeps that tab away from here. A new tab
    /// needs a case both here and in GetLocalizedListHeader.
    /// </summary>
    protected override IResourceListManager GetListManager(FilterTab tab) => tab switch
    {
        FilterTab.Category => _categoryListManager,
        FilterTab.Specialization => _specializationListManager,
        FilterTab.Color => _colorListManager,
        FilterTab.Material => _materialListManager,
        _ => throw new ArgumentOutOfRangeException(nameof(tab), tab, null),
    };

    protected override void OnFilterTabToggled(FilterTab tab, bool isOn)
    {
        // Comes first because it stores the new active tab, which PopulateList reads below.
        base.OnFilterTabToggled(tab, isOn);
        TutorialService.FireTutorialEvent(TutorialEvent.TutorialTabWillBeChanged);
        TutorialService.FireTutorialEvent(TutorialEvent.TutorialTabChanged);
        // Limited to switching on: when Requirements is switched off, another tab may already be
        // active, and it would be populated instead.
        if (tab == FilterTab.Requirements && isOn) PopulateList();
    }

    /// <summary>
    /// Requirements has no tag group, so its header is the enum member's name and is not localized.
    /// </summary>
    private string GetLocalizedListHeader(FilterTab group) => group switch
    {
        FilterTab.Requirements => nameof(FilterTab.Requirements),
        FilterTab.Category => GetGroupName(BalancingConstants.TagGroupCategory),
        FilterTab.Specialization => GetGroupName(BalancingConstants.TagGroupSpecialization),
        FilterTab.Color => GetGroupName(BalancingConstants.TagGroupColor),
        FilterTab.Material => GetGroupName(BalancingConstants.TagGroupMaterial),
        _ => throw new ArgumentOutOfRangeException(nameof(group), group, null),
    };

    /// <summary>
    /// A group that cannot be resolved gives an empty header instead of an exception.
    /// </summary>
    private string GetGroupName(ResourceRef<TagGroupResource> group) => group.GetNull()?.GetLocalizedName(LocaDataReader) ?? "";
}
