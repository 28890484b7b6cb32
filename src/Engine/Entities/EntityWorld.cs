using System.Runtime.CompilerServices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Entities;

/// <summary>
/// The entity component system that holds scenery in the thousands: houses, trees, fences. An entity is only an id; its data is
/// in its components. Main thread only.
/// </summary>
public sealed class EntityWorld
{
    private const int MaxComponentTypes = 128;

    private static readonly HostValue<EntityWorld> _default = new(CreateDefault);

    private readonly List<IComponentStore> _stores = [];
    private readonly List<EntitySystem> _systems = [];
    private readonly Stack<int> _free = new();
    private readonly EntityCopies _copies = new();
    private IComponentStore?[] _storesByType = new IComponentStore?[64];

    // Odd while the entity exists, even while its slot is free.
    private int[] _versions = new int[64];
    private UInt128[] _components = new UInt128[64];
    private int _used;

    public EntityWorld()
    {
        Placement = new EntityPlacement(this);
        Colliders = new EntityColliders(this);
    }

    /// <summary>The running host's world, which is updated and drawn in every frame.</summary>
    public static EntityWorld Default => _default.Value;

    /// <summary>The number of entities, templates included.</summary>
    public int Count => _used - _free.Count;

    /// <summary>Rays, sweeps and overlaps against the entities that have an <see cref="EntityCollider"/>.</summary>
    public EntityColliders Colliders { get; }

    internal EntityPlacement Placement { get; }

    private UInt128 NextBit => UInt128.One << _stores.Count;

    public Entity Create()
    {
        if (!_free.TryPop(out var index))
        {
            index = _used++;
            GrowingArray.Reserve(ref _versions, _used);
            GrowingArray.Reserve(ref _components, _used);
        }

        _versions[index]++;
        return EntityAt(index);
    }

    /// <summary>
    /// Clones an entity. A group's root clones the whole group, and references between members are remapped to the copies.
    /// </summary>
    public Entity Copy(Entity template)
    {
        Check(template);
        if (!Has<LinkedGroup>(template)) return CopyGroup([template]);
        return CopyGroup(Get<LinkedGroup>(template).Members);
    }

    public bool Exists(Entity entity) =>
        (uint)entity.Index < (uint)_used && _versions[entity.Index] == entity.Version;

    /// <summary>Destroys an entity and its group. Destroying again is harmless.</summary>
    public void Destroy(Entity entity)
    {
        if (!Exists(entity)) return;

        var group = Has<LinkedGroup>(entity) ? Get<LinkedGroup>(entity).Members : [];
        foreach (var store in _stores)
        {
            if ((_components[entity.Index] & store.Bit) != 0) store.Remove(entity);
        }

        _components[entity.Index] = 0;
        _versions[entity.Index]++;
        _free.Push(entity.Index);
        foreach (var member in group)
            Destroy(member);
    }

    public void DestroyAll()
    {
        for (var index = 0; index < _used; index++)
        {
            if (int.IsOddInteger(_versions[index])) Destroy(EntityAt(index));
        }
    }

    public bool Has<T>(Entity entity) => Exists(entity) && Store<T>().Has(entity.Index);

    /// <summary>Reads a component. Writes must go through <see cref="Set"/>, so that observers are notified.</summary>
    public ref readonly T Get<T>(Entity entity)
    {
        var store = Store<T>();
        if (!Exists(entity) || !store.Has(entity.Index))
            throw new KeyNotFoundException($"{entity} has no {typeof(T).Name}.");
        return ref store.Get(entity.Index);
    }

    /// <summary>Adds or replaces a component.</summary>
    public void Set<T>(Entity entity, T value)
    {
        Check(entity);
        var store = Store<T>();
        _components[entity.Index] |= store.Bit;
        store.Set(entity, value);
    }

    /// <summary>Adds a tag component.</summary>
    public void Set<T>(Entity entity)
        where T : struct => Set(entity, default(T));

    public void Remove<T>(Entity entity)
    {
        var store = Store<T>();
        if (!Exists(entity) || !store.Has(entity.Index)) return;

        store.Remove(entity);
        _components[entity.Index] &= ~store.Bit;
    }

    /// <summary>Makes an entity and its group a template.</summary>
    public void MakeTemplate(Entity root)
    {
        Set<Template>(root);
        if (!Has<LinkedGroup>(root)) return;
        foreach (var member in Get<LinkedGroup>(root).Members)
            Set<Template>(member);
    }

    public EntityQuery Query(params ReadOnlySpan<Type> all)
    {
        ArgumentOutOfRangeException.ThrowIfZero(all.Length, nameof(all));
        var stores = new IComponentStore[all.Length];
        for (var i = 0; i < all.Length; i++)
            stores[i] = Store(all[i]);
        return new EntityQuery(this, stores);
    }

    /// <summary>
    /// Registers callbacks that run after a component of this type is set or copied, and before one is removed. For code that
    /// mirrors the world, such as physics and rendering.
    /// </summary>
    public void Observe<T>(Action<Entity> changed, Action<Entity> removing)
    {
        Store<T>().Changed += changed;
        Store<T>().Removing += removing;
    }

    /// <summary>Returns the world's system of this type, creating it on first use.</summary>
    public T System<T>()
        where T : EntitySystem, new()
    {
        foreach (var existing in _systems)
        {
            if (existing.GetType() == typeof(T)) return (T)existing;
        }

        var system = new T();
        var place = _systems.FindIndex(other => other.Order > system.Order);
        _systems.Insert(place < 0 ? _systems.Count : place, system);
        system.Initialize(this);
        return system;
    }

    /// <summary>Runs the systems once, in order, skipping those whose query is empty.</summary>
    public void Update()
    {
        // A system may create other systems, which are inserted into this list during the loop.
        for (var i = 0; i < _systems.Count; i++)
        {
            var system = _systems[i];
            system.Update();
            while (_systems[i] != system)
                i++;
        }
    }

    /// <summary>Updates the systems one last time, shuts them down and destroys all entities.</summary>
    public void Stop()
    {
        Update();
        for (var i = _systems.Count - 1; i >= 0; i--)
            _systems[i].Shutdown();
        _systems.Clear();
        DestroyAll();
    }

    internal UInt128 ComponentsOf(int index) => _components[index];

    internal Entity EntityAt(int index) => new(index, _versions[index]);

    internal ComponentStore<T> Store<T>()
    {
        var type = ComponentType<T>.Index;
        if (type < _storesByType.Length && _storesByType[type] is { } store) return Unsafe.As<ComponentStore<T>>(store);
        return CreateStore<T>(type);
    }

    internal IComponentStore Store(Type type) => ComponentType.StoreOf(this, type);

    private ComponentStore<T> CreateStore<T>(int type)
    {
        if (_stores.Count == MaxComponentTypes)
            throw new InvalidOperationException($"A world holds at most {MaxComponentTypes} types of components.");
        GrowingArray.Reserve(ref _storesByType, type + 1);
        var store = new ComponentStore<T>(NextBit);
        _storesByType[type] = store;
        _stores.Add(store);
        return store;
    }

    private static EntityWorld CreateDefault()
    {
        var world = new EntityWorld();
        _ = new EntityDrawing(world, DrawnWorld.Current);
        var host = EngineHost.Current;
        host.AddStep(FrameStep.Entities, world.Update);
        host.AddStep(FrameStep.End, () =>
        {
            if (host.IsQuitting) world.Stop();
        });
        return world;
    }

    private Entity CopyGroup(IReadOnlyList<Entity> members)
    {
        foreach (var member in members)
            _copies[member] = Create();

        var template = Store<Template>().Bit;
        foreach (var member in members)
        {
            var copy = _copies[member];
            _components[copy.Index] = _components[member.Index] & ~template;
            foreach (var store in _stores)
            {
                if ((_components[copy.Index] & store.Bit) != 0) store.Copy(member.Index, copy.Index, _copies);
            }
        }

        var root = _copies[members[0]];
        foreach (var member in members)
        {
            var copy = _copies[member];
            foreach (var store in _stores)
            {
                if ((_components[copy.Index] & store.Bit) != 0) store.NotifyChanged(copy);
            }
        }

        _copies.Clear();
        return root;
    }

    private void Check(Entity entity)
    {
        if (!Exists(entity)) throw new ArgumentException($"{entity} does not exist.", nameof(entity));
    }
}
