using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>
/// Pools instances of one template. Free instances are kept inactive under the pool's root; destroyed ones are skipped.
/// </summary>
public class SceneObjectPool : ObjectPool<SceneObject>
{
    private readonly SceneObject _template;
    private readonly Transform _root;

    public SceneObjectPool(SceneObject template, Transform root)
        : base(null!)
    {
        _template = template;
        _root = root;
        FactoryMethod = () => CreateInstance(_root);
    }

    public override SceneObject Get() => Get(null);

    /// <param name="parent">Null for the pool's root.</param>
    public SceneObject Get(Transform? parent) => Acquire(null, parent, activate: true);

    /// <inheritdoc cref="Get(Transform)"/>
    public SceneObject GetInactive(Transform? parent = null) => Acquire(null, parent, activate: false);

    /// <summary>Gets an instance at a world position.</summary>
    /// <param name="parent">Null for the pool's root.</param>
    public SceneObject Get(Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Acquire(new Placement(position, rotation), parent, activate: true);

    /// <inheritdoc cref="Get(Vector3, Quaternion, Transform)"/>
    public SceneObject GetInactive(Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Acquire(new Placement(position, rotation), parent, activate: false);

    /// <summary>An object that is not from this pool is deactivated too, but never reused.</summary>
    public override void Free(SceneObject instance)
    {
        base.Free(instance);
        if (EngineObject.IsMissing(instance)) return;
        instance.SetActive(false);
        instance.SetParent(_root.Owner, keepWorldPlacement: false);
    }

    public override void Populate(int amount)
    {
        ThrowIfDisposed();
        var instances = new List<SceneObject>(amount);
        for (var i = 0; i < amount; i++) instances.Add(FactoryMethod());
        Store(instances);
    }

    /// <summary>Adds existing objects to the pool without reparenting them.</summary>
    public virtual void Populate(IReadOnlyList<SceneObject> instances)
    {
        ThrowIfDisposed();
        Store(instances);
    }

    /// <summary>Destroys the free instances; those in use can still be returned.</summary>
    public override void Clear()
    {
        while (AvailablePool.TryDequeue(out var free)) EngineObject.Destroy(free);
    }

    public Transform GetRoot() => _root;

    /// <summary>Shared by all Get overloads. Without a placement, a new instance keeps the template's transform.</summary>
    internal SceneObject Acquire(Placement? placement, Transform? parent, bool activate)
    {
        ThrowIfDisposed();
        parent ??= _root;
        var instance = GetFromPool();
        if (instance is null)
        {
            instance = placement is null
                ? CreateInstance(parent)
                : CreateInstance(placement.Value.Position, placement.Value.Rotation, parent);
        }
        else
        {
            if (!ReferenceEquals(parent, _root)) instance.SetParent(parent.Owner, keepWorldPlacement: false);
            if (placement is not null)
            {
                instance.Transform.SetPositionAndRotation(placement.Value.Position, placement.Value.Rotation);
            }
        }

        instance.SetActive(activate);
        return HandOut(instance);
    }

    protected SceneObject? GetFromPool()
    {
        while (AvailablePool.TryDequeue(out var free))
        {
            if (!EngineObject.IsMissing(free)) return free;
        }

        return null;
    }

    protected virtual SceneObject CreateInstance(Transform parent) => Templates.Instantiate(_template, parent.Owner);

    protected virtual SceneObject CreateInstance(Vector3 position, Quaternion rotation, Transform parent) =>
        Templates.Instantiate(_template, position, rotation, parent.Owner);

    private protected void Store(IReadOnlyList<SceneObject> instances)
    {
        foreach (var instance in instances)
        {
            instance.SetActive(false);
            AvailablePool.Enqueue(instance);
        }
    }

    internal readonly record struct Placement(Vector3 Position, Quaternion Rotation);
}
