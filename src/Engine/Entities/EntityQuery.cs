namespace Korvex.Engine.Entities;

/// <summary>
/// Matches entities that have all required components. Templates match only if explicitly required.
/// Create a query once and keep it: iterating does not allocate.
/// </summary>
public sealed class EntityQuery
{
    private readonly EntityWorld _world;
    private readonly IComponentStore[] _all;
    private readonly UInt128 _required;
    private readonly UInt128 _excluded;

    internal EntityQuery(EntityWorld world, IComponentStore[] all)
    {
        _world = world;
        _all = all;
        foreach (var store in all)
            _required |= store.Bit;
        _excluded = world.Store<Template>().Bit & ~_required;
    }

    /// <summary>True if no entity matches.</summary>
    public bool IsEmpty => !GetEnumerator().MoveNext();

    /// <summary>Copies the matches to a list. Iterate over that instead of the query when adding, removing or destroying.</summary>
    public void CopyTo(List<Entity> list)
    {
        list.Clear();
        foreach (var entity in this)
            list.Add(entity);
    }

    public Enumerator GetEnumerator() => new(this, SmallestStore());

    private IComponentStore SmallestStore()
    {
        var smallest = _all[0];
        foreach (var store in _all)
        {
            if (store.Count < smallest.Count) smallest = store;
        }

        return smallest;
    }

    /// <summary>Iterates over the smallest component store and filters it by the query.</summary>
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
                throw new InvalidOperationException("The query's entities changed during iteration; iterate over a copy.");

            var owners = _store.Owners;
            while (_next < owners.Length)
            {
                var index = owners[_next++];
                var components = _query._world.ComponentsOf(index);
                if ((components & _query._required) != _query._required || (components & _query._excluded) != 0)
                    continue;

                Current = _query._world.EntityAt(index);
                return true;
            }

            return false;
        }
    }
}
