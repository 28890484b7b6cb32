/*
 * Hands out components while the base pool works with scene objects. Instances enter the mapping
 * when CreateInstance makes them or Populate receives them; the Get methods take an instance from
 * the base class and look up its component by the instance's id. Free goes the other way and
 * passes on the component's owner. The Get methods hide the base versions, so a call through a
 * SceneObjectPool reference yields the scene object.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>
/// A <see cref="SceneObjectPool"/> that returns one component of each instance. The component is cached per instance, and
/// added if the template lacks it.
/// </summary>
public class ComponentPool<TComponent> : SceneObjectPool
    where TComponent : Component
{
    /// <summary>
    /// Keyed by the id of the owning scene object, not of the component. Free leaves the entry in
    /// place, so a reused instance needs no new component search.
    /// </summary>
    private readonly Dictionary<int, TComponent> _componentMapping = [];

    public ComponentPool(SceneObject template, Transform root)
        : base(template, root)
    {
    }

    public new TComponent? Get() => GetMatchingComponent(base.Get());

    public new TComponent? Get(Transform? parent) => GetMatchingComponent(base.Get(parent));

    public new TComponent? GetInactive(Transform? parent = null) => GetMatchingComponent(base.GetInactive(parent));

    public new TComponent? Get(Vector3 position, Quaternion rotation, Transform? parent = null) =>
        GetMatchingComponent(base.Get(position, rotation, parent));

    public new TComponent? GetInactive(Vector3 position, Quaternion rotation, Transform? parent = null) =>
        GetMatchingComponent(base.GetInactive(position, rotation, parent));

    public void Free(TComponent? component)
    {
        if (component is not null) Free(component.Owner);
    }

    public override void Populate(IReadOnlyList<SceneObject> instances)
    {
        ThrowIfDisposed();
        // Recorded before storing, so that a repeated id throws before any of the instances are
        // stored.
        foreach (var instance in instances) Record(instance);
        Store(instances);
    }

    public void Populate(IReadOnlyList<TComponent> components)
    {
        ThrowIfDisposed();
        // Takes the given component without a search, which matters if its owner has several of
        // this type.
        foreach (var component in components) _componentMapping.Add(component.Owner.Id, component);
        Store([.. components.Select(component => component.Owner)]);
    }

    public override void Clear()
    {
        base.Clear();
        _componentMapping.Clear();
    }

    /// <summary>Whether the component belongs to this pool, in use or free.</summary>
    public bool Contains(TComponent? component) =>
        component is not null && _componentMapping.ContainsKey(component.Owner.Id);

    /// <summary>
    /// Gives null for a missing instance and for an id that was not recorded.
    /// </summary>
    public TComponent? GetMatchingComponent(SceneObject? instance) =>
        EngineObject.IsMissing(instance) ? null : _componentMapping.GetValueOrDefault(instance.Id);

    protected override SceneObject CreateInstance(Transform parent) => Record(base.CreateInstance(parent));

    protected override SceneObject CreateInstance(Vector3 position, Quaternion rotation, Transform parent) =>
        Record(base.CreateInstance(position, rotation, parent));

    private SceneObject Record(SceneObject instance)
    {
        // Add throws on a known id, so an instance can be recorded only once until the mapping is
        // cleared.
        _componentMapping.Add(instance.Id, instance.GetComponent<TComponent>() ?? instance.AddComponent<TComponent>());
        return instance;
    }
}
