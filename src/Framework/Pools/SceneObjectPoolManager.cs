/*
 * Hands out and takes back instances of scene object and component templates, with one pool per
 * template. A request looks up the pool by the id of the template's scene object, creates it on
 * first use with its own root under the manager's root, and then goes through the pool's Acquire.
 * A returned instance carries no link to its template, so Destroy asks the pools in turn which one
 * contains it. The dictionary serves the lookup by template and the list the walks over the pools,
 * so both must hold the same pools.
 */
using System.Globalization;
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <inheritdoc/>
public class SceneObjectPoolManager : ISceneObjectPoolManager
{
    private const string PoolRootNameFormat = "{0}_{1}_Pool";

    private readonly Transform _root;
    /// <summary>
    /// Keyed by the Id of the template's scene object, also for component templates, so a component
    /// and its owner share one pool.
    /// </summary>
    private readonly Dictionary<int, SceneObjectPool> _pools = [];
    private readonly List<SceneObjectPool> _poolList = [];

    public SceneObjectPoolManager(Transform root) => _root = root;

    public SceneObject Instantiate(SceneObject template, Transform? parent = null) =>
        GetPool<SceneObjectPool>(template).Acquire(null, parent, activate: true);

    public SceneObject InstantiateInactive(SceneObject template, Transform? parent = null) =>
        GetPool<SceneObjectPool>(template).Acquire(null, parent, activate: false);

    public SceneObject Instantiate(
        SceneObject template, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        GetPool<SceneObjectPool>(template).Acquire(new(position, rotation), parent, activate: true);

    public SceneObject InstantiateInactive(
        SceneObject template, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        GetPool<SceneObjectPool>(template).Acquire(new(position, rotation), parent, activate: false);

    public TComponent? Instantiate<TComponent>(TComponent template, Transform? parent = null)
        where TComponent : Component =>
        Acquire(template, null, parent, activate: true);

    public TComponent? InstantiateInactive<TComponent>(TComponent template, Transform? parent = null)
        where TComponent : Component =>
        Acquire(template, null, parent, activate: false);

    public TComponent? Instantiate<TComponent>(
        TComponent template, Vector3 position, Quaternion rotation, Transform? parent = null)
        where TComponent : Component =>
        Acquire(template, new(position, rotation), parent, activate: true);

    public TComponent? InstantiateInactive<TComponent>(
        TComponent template, Vector3 position, Quaternion rotation, Transform? parent = null)
        where TComponent : Component =>
        Acquire(template, new(position, rotation), parent, activate: false);

    /// <summary>
    /// An instance that no pool contains is left untouched: it is neither freed nor destroyed.
    /// </summary>
    public void Destroy(SceneObject instance) => _poolList.Find(pool => pool.Contains(instance))?.Free(instance);

    public void Destroy<TComponent>(TComponent instance)
        where TComponent : Component
    {
        // Pools made for exactly this component type are asked first, because they can take the
        // component itself.
        foreach (var pool in _poolList)
        {
            if (pool is not ComponentPool<TComponent> own || !own.Contains(instance)) continue;
            own.Free(instance);
            return;
        }

        // Reached when the template's pool is a plain one or was made for another component type;
        // the search then goes by the component's scene object.
        Destroy(instance.Owner);
    }

    public void Populate(SceneObject template, int amount) => GetPool<SceneObjectPool>(template).Populate(amount);

    public void Populate(SceneObject template, IReadOnlyList<SceneObject> instances) =>
        GetPool<SceneObjectPool>(template).Populate(instances);

    public void Populate<TComponent>(TComponent template, int amount)
        where TComponent : Component =>
        GetPool<ComponentPool<TComponent>>(template.Owner).Populate(amount);

    public void Populate<TComponent>(TComponent template, IReadOnlyList<SceneObject> instances)
        where TComponent : Component =>
        GetPool<ComponentPool<TComponent>>(template.Owner).Populate(instances);

    /// <summary>
    /// The cast is needed because GetPool returns an existing pool whatever its type. The
    /// template's pool must therefore be new or already made for TComponent; otherwise this throws
    /// an InvalidCastException.
    /// </summary>
    public void Populate<TComponent>(TComponent template, IReadOnlyList<TComponent> instances)
        where TComponent : Component =>
        ((ComponentPool<TComponent>)GetPool<ComponentPool<TComponent>>(template.Owner)).Populate(instances);

    /// <summary>The template's pool, whatever its type; a new one of the given type when there is none.</summary>
    public SceneObjectPool GetPool<TPool>(SceneObject template)
        where TPool : SceneObjectPool =>
        _pools.TryGetValue(template.Id, out var pool) ? pool : CreatePool<TPool>(template);

    public TPool CreatePool<TPool>(SceneObject template)
        where TPool : SceneObjectPool
    {
        // A template named Crate with id 42 gets a root named Crate_42_Pool. The id keeps the
        // roots of templates with equal names apart.
        var name = string.Format(CultureInfo.InvariantCulture, PoolRootNameFormat, template.Name, template.Id);
        var poolRoot = new SceneObject(name);
        poolRoot.SetParent(_root.Owner, keepWorldPlacement: false);
        // The pool is built by reflection, so each pool type needs a public constructor that
        // accepts the template and the root transform, in this order.
        var pool = (TPool)Activator.CreateInstance(typeof(TPool), template, poolRoot.Transform)!;
        // Add throws if the template already has a pool, so call this method directly only for
        // templates without one; GetPool checks that first.
        _pools.Add(template.Id, pool);
        _poolList.Add(pool);
        return pool;
    }

    public void Clear()
    {
        foreach (var pool in _poolList)
        {
            // The root may already have been destroyed from outside, and then only the pool itself
            // is left to dispose.
            if (!EngineObject.IsMissing(pool.GetRoot())) EngineObject.Destroy(pool.GetRoot().Owner);
            pool.Dispose();
        }

        // With the entries gone, the next request for a template creates a new pool instead of
        // finding a disposed one.
        _pools.Clear();
        _poolList.Clear();
    }

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (disposing) Clear();
    }

    private TComponent? Acquire<TComponent>(
        TComponent template, SceneObjectPool.Placement? placement, Transform? parent, bool activate)
        where TComponent : Component
    {
        var pool = GetPool<ComponentPool<TComponent>>(template.Owner);
        var instance = pool.Acquire(placement, parent, activate);
        // A template first used as a scene object has a plain pool, which knows nothing of
        // components. The component is then looked up on the instance, and the result is null if
        // it has none.
        return pool is ComponentPool<TComponent> own
            ? own.GetMatchingComponent(instance)
            : instance.GetComponent<TComponent>();
    }
}
