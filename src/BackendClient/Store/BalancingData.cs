/*
 * Holds the loaded balancing resources in memory. Create passes each one to Add, which rejects
 * unusable entries and indexes the rest; no resource is added afterwards. Get and Resolve throw on
 * a miss, the Null variants return null, and the list queries return an empty list.
 */
using System.Collections;
using Korvex.Library.Logging;
using Nimbral.Common.Balancing.Model;

namespace Korvex.Nimbral.Libs.Core.Balancing;

/// <summary>Indexes the resources once, so that every query is a dictionary lookup.</summary>
public sealed class BalancingData : IBalancingData
{
    private readonly Dictionary<Guid, AbstractResource> _byId = [];
    /// <summary>
    /// Each value is a List of exactly its key type, which is what lets GetAll cast it.
    /// </summary>
    private readonly Dictionary<Type, IList> _byType = [];
    private readonly Dictionary<Type, AbstractSingleton> _singletons = [];
    private readonly Dictionary<Type, object> _references = [];

    private BalancingData()
    {
    }

    /// <summary>
    /// For duplicate ids the first resource wins, so the backend cannot override client-defined resources that are listed
    /// first.
    /// </summary>
    public static BalancingData Create(ILogger logger, IEnumerable<AbstractResource> resources)
    {
        logger.Info("Loading balancing data");
        var data = new BalancingData();
        foreach (var resource in resources)
            data.Add(logger, resource);
        logger.Info("Resource system initialized, total: {0}", data._byId.Count);
        return data;
    }

    /// <summary>
    /// The cast goes through the interface because C# has no direct conversion from
    /// AbstractResource to T. A resource of another class throws InvalidCastException, where
    /// ResolveNull returns null.
    /// </summary>
    public T Resolve<T>(ResourceRef<T> reference) where T : class, IAbstractResource =>
        (T)(IAbstractResource)Get(ResourceId.Of(reference));

    public T? ResolveNull<T>(ResourceRef<T> reference) where T : class, IAbstractResource =>
        _byId.GetValueOrDefault(reference.Guid) as T;

    public AbstractResource Get(ResourceId resId)
    {
        if (!resId.IsValid()) throw new BalancingException("Cannot resolve empty reference");

        return GetNull(resId) ?? throw new BalancingException($"Cannot resolve resourceId: {resId}");
    }

    public AbstractResource? GetNull(ResourceId resId) => _byId.GetValueOrDefault(resId.Guid);

    /// <summary>
    /// An interface as T finds nothing, since Add lists resources only under classes.
    /// </summary>
    public IReadOnlyList<T> GetAll<T>() where T : class =>
        _byType.TryGetValue(typeof(T), out var all) ? (List<T>)all : new List<T>();

    public IReadOnlyList<ResourceRef<T>> GetAllRefs<T>() where T : class, IAbstractResource
    {
        // Built on the first request for a type and then reused, which relies on no resource being
        // added after Create.
        if (!_references.TryGetValue(typeof(T), out var references))
            _references[typeof(T)] = references = GetAll<T>().Select(ResourceRef<T>.Of).ToList();
        return (List<ResourceRef<T>>)references;
    }

    public T Get<T>() where T : class, IAbstractResource =>
        _singletons.GetValueOrDefault(typeof(T)) as T
        ?? throw new BalancingException($"Unable to find singleton resource of type: {typeof(T).Name}");

    private void Add(ILogger logger, AbstractResource resource)
    {
        var type = resource.GetType();
        if (!resource.Id.IsValid())
        {
            logger.Warn("Resource of type {0} has an empty id, skipping", type.Name);
            return;
        }

        if (_byId.ContainsKey(resource.Id.Guid))
        {
            logger.Warn("Duplicate id: {0}, ignoring", resource.Id);
            return;
        }

        // Must stay the last check: TryAdd already stores the singleton, so a later rejection
        // would leave it half registered. A rejected duplicate enters no index, so its id does not
        // resolve either.
        if (resource is AbstractSingleton singleton && !_singletons.TryAdd(type, singleton))
        {
            logger.Warn("Duplicate singleton of type: {0}, id: {1} - ignoring", type.FullName, resource.Id);
            return;
        }

        _byId.Add(resource.Id.Guid, resource);
        // With C derived from B, a C resource is listed under C, B and every further base up to
        // object.
        for (var listed = type; listed is not null; listed = listed.BaseType)
            ListOf(listed).Add(resource);
    }

    private IList ListOf(Type type)
    {
        if (!_byType.TryGetValue(type, out var list))
            _byType[type] = list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(type))!;
        return list;
    }
}
