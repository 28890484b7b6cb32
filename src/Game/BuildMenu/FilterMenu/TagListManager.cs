/*
 * Builds the tag lists of the filter menu and keeps their toggles in step with the filter. Each
 * population collects its items anew, and the ITagListManager methods then work on that
 * collection. A user's toggle goes to the filtering service, whose notification comes back through
 * the menu as SetTagItemToggle. OnListItemToggled compares the toggle with the filter first, which
 * stops this from going round in a circle. The derived classes only fix the item, tag and getter
 * types.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.FilterMenu.ReferenceGetters;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ListManagers;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Utilities.Comparers;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.ListManagers;

/// <summary>Lets the filter menu mirror the filter's state on the tag list that is shown.</summary>
public interface ITagListManager
{
    void SetAllItemToggles(bool isOn);

    /// <summary>
    /// Generic because the menu passes on tags by their abstract type, while each list holds a
    /// concrete one.
    /// </summary>
    void SetTagItemToggle<T>(ResourceRef<T> tagResource, bool isOn)
        where T : AbstractTagResource;

    void SetAllItemsInteractable(bool interactable);
}

/// <summary>Lists the tags of one group; toggling an item adds or removes its tag and runs the filter.</summary>
public abstract class TagListManager<TListItem, TTagResource, TReferenceGetter>(IFilteringService filteringService, SceneObjectPool listItemPool)
    : ToggleableResourceListManager<TListItem, TReferenceGetter, ResourceRef<TTagResource>>(listItemPool), ITagListManager
    where TListItem : TagFilterListItem<TTagResource>
    where TTagResource : AbstractTagResource
    where TReferenceGetter : IReferenceGetter<ResourceRef<TTagResource>>, new()
{
    /// <summary>
    /// The items of the latest population only.
    /// </summary>
    private readonly List<TListItem> _listItems = [];
    private readonly FilteringDataReader _filteringDataReader = DataReaders.Cache.Require<FilteringDataReader>();

    protected override IComparer<ResourceRef<TTagResource>> Comparer { get; } = new AbstractTagResourceRefOrderComparer<TTagResource>();

    public override void HandlePopulate(IResourceListDisplay listDisplay)
    {
        // Must come before the base call, during which OnListItemInitialized collects the new
        // items; clearing afterwards would lose them.
        _listItems.Clear();
        base.HandlePopulate(listDisplay);
    }

    public void SetAllItemToggles(bool isOn)
    {
        foreach (var item in _listItems) item.SetToggleState(isOn);
    }

    /// <summary>
    /// Compared by Guid because the two references may have different type arguments. A tag from
    /// another group finds no item, and the call does nothing.
    /// </summary>
    public void SetTagItemToggle<T>(ResourceRef<T> tagResource, bool isOn)
        where T : AbstractTagResource =>
        _listItems.Find(item => item.Resource.Guid == tagResource.Guid)?.SetToggleState(isOn);

    public void SetAllItemsInteractable(bool interactable)
    {
        // With false, an item whose tag is in the active filter still stays interactable, because
        // TagFilterListItem overrides the setter.
        foreach (var item in _listItems) item.SetInteractable(interactable);
    }

    protected override void OnListItemInitialized(TListItem listItem) => _listItems.Add(listItem);

    protected override void OnListItemToggled(bool selected, ResourceRef<TTagResource> reference)
    {
        // The toggle was only synchronized with the filter. Running it again could clear a custom filter that was applied
        // meanwhile.
        if (selected == _filteringDataReader.IsTagInActiveFilter(reference)) return;
        // Reached only when toggle and filter differ. Switching on an inactive tag gives true
        // against false and adds it; when the notification then sets the same toggle to true, both
        // are true and the check above returns.
        if (selected) filteringService.AddTagToActiveFilter(reference);
        else filteringService.RemoveTagFromActiveFilter(reference);
        // Runs once after either change, so the filtered structures reflect the new set of tags.
        filteringService.UpdateFilteredStructures();
    }
}

/// <summary>The named tags of the getter's group.</summary>
public class LabelTagListManager<TReferenceGetter>(IFilteringService filteringService, SceneObjectPool listItemPool)
    : TagListManager<LabelFilterListItem, NamedTagResource, TReferenceGetter>(filteringService, listItemPool)
    where TReferenceGetter : IReferenceGetter<ResourceRef<NamedTagResource>>, new();

/// <summary>The colour tags.</summary>
public class ColorTagListManager(IFilteringService filteringService, SceneObjectPool listItemPool)
    : TagListManager<ColorFilterListItem, ColorTagResource, ColorTagResourceReferenceGetter>(filteringService, listItemPool);
