/*
 * Links a pooled list display to a subclass that reacts to toggles. HandlePopulate passes the
 * display the pool, the filtered and sorted resources and the two item callbacks.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ReferenceGetters;

namespace Korvex.Vantor.Core.Shared.ListManagers;

/// <summary>Manages a pooled list of toggle items and receives their changes.</summary>
public abstract class ToggleableResourceListManager<TListItem, TReferenceGetter, TReference> : ResourceListManager<TReferenceGetter, TReference>
    where TListItem : Component, ITogglableResourceListItem<TReference>
    where TReferenceGetter : IReferenceGetter<TReference>, new()
{
    /// <summary>
    /// The base disposes the pool together with the manager, so do not share it with a longer-lived
    /// owner.
    /// </summary>
    protected ToggleableResourceListManager(SceneObjectPool listItemPool)
        : base(listItemPool)
    {
    }

    protected ToggleableResourceListManager(SceneObject listItemTemplate, Transform objectPoolParent)
        : base(listItemTemplate, objectPoolParent)
    {
    }

    /// <summary>
    /// GetResources reuses its list, so a display must not keep it after Populate returns.
    /// </summary>
    public override void HandlePopulate(IResourceListDisplay listDisplay) =>
        listDisplay.Populate<TListItem, TReference>(ListItemPool, GetResources(), OnListItemToggled, OnListItemInitialized);

    /// <summary>Also called for changes made from code.</summary>
    protected abstract void OnListItemToggled(bool selected, TReference reference);

    /// <summary>
    /// ResourceListDisplay calls this before it subscribes OnListItemToggled, so initial toggle
    /// states can be set here quietly.
    /// </summary>
    protected virtual void OnListItemInitialized(TListItem listItem)
    {
    }
}
