using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Core.Shared.ReferenceGetters;

namespace Korvex.Vantor.Core.Shared.ListManagers;

/// <summary>Fills a pooled list display.</summary>
public interface IResourceListManager : IDisposable
{
    void HandlePopulate(IResourceListDisplay listDisplay);
}

/// <summary>Base of the managers of pooled lists. The set of resources is read once, at construction.</summary>
public abstract class ResourceListManager<TReferenceGetter, TReference>(SceneObjectPool listItemPool) : IResourceListManager
    where TReferenceGetter : IReferenceGetter<TReference>, new()
{
    private readonly List<TReference> _sortedResources = [];

    protected ResourceListManager(SceneObject listItemTemplate, Transform objectPoolParent)
        : this(new SceneObjectPool(listItemTemplate, objectPoolParent))
    {
    }

    protected IReadOnlyList<TReference> ResourceRefs { get; } = new TReferenceGetter().GetAllRefs();

    protected SceneObjectPool ListItemPool => listItemPool;

    /// <summary>Null keeps the getter's order.</summary>
    protected virtual IComparer<TReference>? Comparer => null;

    public abstract void HandlePopulate(IResourceListDisplay listDisplay);

    public virtual void Dispose()
    {
        listItemPool.Dispose();
        GC.SuppressFinalize(this);
    }

    protected virtual IReadOnlyList<TReference> GetFilteredResources() => ResourceRefs;

    /// <summary>Filtered and sorted; the list is reused by the next call.</summary>
    protected List<TReference> GetResources()
    {
        _sortedResources.Clear();
        _sortedResources.AddRange(GetFilteredResources());
        if (Comparer is { } comparer) _sortedResources.Sort(comparer);
        return _sortedResources;
    }
}
