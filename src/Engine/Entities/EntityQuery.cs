namespace Korvex.Engine.Entities;

/// <summary>
/// The entities that have all of some components and none of others; templates only when they are asked for. Ask the
/// world once and keep the query: walking it allocates nothing.
/// </summary>
public sealed class EntityQuery
{
    private readonly EntityWorld _world;
    private readonly IComponentStore[] _all;
    private readonly UInt128 _required;
    private UInt128 _refused;

    internal EntityQuery(EntityWorld world, IComponentStore[] all)
    {
        _world = world;
        _all = all;
        foreach (var store in all)
            _required |= store.Bit;
        _refused = world.Store<Template>().Bit & ~_required;
    }

    /// <summary>Whether nothing matches.</summary>
    public bool IsEmpty => !GetEnumerator().MoveNext();

    /// <summary>Narrows the query to entities without these components.</summary>
    public EntityQuery Without(params ReadOnlySpan<Type> none)
    {
        foreach (var type in none)
            _refused |= _world.Store(type).Bit;
        return this;
    }

    /// <summary>Fills a list. Who adds, removes or destroys on the way walks the list instead of the query.</summary>
    public void CopyTo(List<Entity> list)
    {
        list.Clear();
        foreach (var entity in this)
            list.Add(entity);
    }

    public Enumerator GetEnumerator() => new(this, Rarest());

    private IComponentStore Rarest()
    {
        var rarest = _all[0];
        foreach (var store in _all)
        {
            if (store.Count < rarest.Count) rarest = store;
        }

        return rarest;
    }

    /// <summary>Walks the matching entities in the order in which they got the rarest component.</summary>
    public struct Enumerator
    {
        private readonly EntityQuery _query;
        private readonly IComponentStore _store;
        private readonly int _revision;
        private int _next;

        internal Enumerator(EntityQuery query, IComponentStore store)
        {
            _query = query;
            _store = store;
            _revision = store.Revision;
        }

        public Entity Current { get; private set; }

        public bool MoveNext()
        {
            if (_store.Revision != _revision)
                throw new InvalidOperationException("The query's entities changed during the walk; walk a copy.");

            var owners = _store.Owners;
            while (_next < owners.Length)
            {
                var index = owners[_next++];
                var components = _query._world.ComponentsOf(index);
                if ((components & _query._required) != _query._required || (components & _query._refused) != 0)
                    continue;

                Current = _query._world.EntityAt(index);
                return true;
            }

            return false;
        }
    }
}
