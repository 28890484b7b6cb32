using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Vantor.Core.Shared.DisplayElements;

/// <summary>A short list whose toggle items all exist at once and come from a pool.</summary>
public interface IResourceListDisplay
{
    Transform ContentParent { get; }

    /// <summary>Appends one item per resource; call <see cref="ClearList"/> first to replace the items.</summary>
    void Populate<TListItem, TResource>(
        SceneObjectPool listItemPool, IReadOnlyList<TResource> resources, Action<bool, TResource> itemToggledCallback,
        Action<TListItem>? onListItemInitialized)
        where TListItem : Component, ITogglableResourceListItem<TResource>;

    void ClearList();
}
