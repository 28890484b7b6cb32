/*
 * Fills a content parent with pooled toggle items and later returns them to their pool. The public
 * Populate wraps the caller's callbacks and passes them to the protected overload, which takes an
 * item from the pool, initializes it and then runs that wrapper. ClearList undoes this and relies
 * on the item list and the pool remembered by the last Populate.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Vantor.Core.Shared.DisplayElements;

/// <inheritdoc cref="IResourceListDisplay"/>
public class ResourceListDisplay : Component, IResourceListDisplay
{
    private static readonly ILogger _logger = LoggerProvider.Get<ResourceListDisplay>();

    /// <summary>Leave it unset when several items may be on at once.</summary>
    [Authored] private ToggleGroup? _toggleGroup;

    [Authored] private Transform _contentParent = null!;

    public virtual Transform ContentParent => _contentParent;

    protected List<SceneObject> InstancedItems { get; } = [];

    /// <summary>
    /// Only one pool is remembered, so call ClearList before populating from a different one.
    /// </summary>
    protected SceneObjectPool? LastUsedListItemPool { get; private set; }

    public virtual void Populate<TListItem, TResource>(
        SceneObjectPool listItemPool, IReadOnlyList<TResource> resources, Action<bool, TResource> itemToggledCallback,
        Action<TListItem>? onListItemInitialized)
        where TListItem : Component, ITogglableResourceListItem<TResource> =>
        Populate<TListItem, TResource>(listItemPool, resources, item =>
        {
            // Runs before the subscription below, so a toggle state set here is not reported to
            // itemToggledCallback.
            onListItemInitialized?.Invoke(item);
            item.OnToggled += itemToggledCallback;
            if (item.TryGetComponent<Toggle>(out var toggle)) toggle.Group = _toggleGroup;
            else _logger.Error("List item '{0}' does not have a Toggle component attached", item);
        });

    public virtual void ClearList()
    {
        _logger.Debug("Clearing inventory list '{0}'", Name);
        foreach (var item in InstancedItems)
        {
            // Detached so that an item waiting in the pool no longer belongs to this list's group.
            item.GetComponent<Toggle>()?.Group = null;
            // Drops the subscription made in Populate; otherwise a reused item would call the old
            // callback as well as the new one.
            item.GetComponent<IResettableItem>()?.Reset();
            LastUsedListItemPool?.Free(item);
        }

        InstancedItems.Clear();
        LastUsedListItemPool = null;
    }

    /// <summary>An item that fails to initialize is logged and hidden; the others are still created.</summary>
    protected virtual void Populate<TListItem, TResourceRef>(
        SceneObjectPool listItemPool, IReadOnlyList<TResourceRef> resources, Action<TListItem> onListItemInitialized)
        where TListItem : Component, IResourceListItem<TResourceRef>
    {
        LastUsedListItemPool = listItemPool;
        for (var i = 0; i < resources.Count; i++)
        {
            SceneObject? instance = null;
            try
            {
                instance = listItemPool.Get(_contentParent);
                instance.SetSiblingIndex(i);
                // Recorded before the steps that depend on the resource, so that ClearList also
                // frees an item whose initialization failed.
                InstancedItems.Add(instance);
                // A missing component ends in the catch below, like any other failed item.
                var item = instance.GetComponent<TListItem>() ??
                    throw new InvalidOperationException($"'{instance.Name}' has no {typeof(TListItem).Name}.");
                item.Initialize(resources[i]);
                onListItemInitialized(item);
            }
            catch (Exception exception)
            {
                _logger.Error(exception, "Failed to load inventory item {0}", resources[i]);
                // The instance is still null when the pool itself failed to supply one.
                instance?.SetActive(false);
            }
        }
    }
}
