namespace Korvex.Engine.Entities;

/// <summary>All components of one type side by side, found by the entity's index.</summary>
internal sealed class ComponentStore<T>(UInt128 bit) : IComponentStore
{
    private T[] _values = new T[16];
    private int[] _owners = new int[16];

    // One more than the place in the two rows, so that 0 says "has none".
    private int[] _places = new int[64];

    public event Action<Entity>? Changed;
    public event Action<Entity>? Removing;

    public UInt128 Bit => bit;
    public int Count { get; private set; }
    public int Revision { get; private set; }
    public ReadOnlySpan<int> Owners => _owners.AsSpan(0, Count);

    public bool Has(int index) => (uint)index < (uint)_places.Length && _places[index] != 0;

    public ref T Get(int index) => ref _values[_places[index] - 1];

    public void Set(Entity entity, T value)
    {
        Place(entity.Index) = value;
        Changed?.Invoke(entity);
    }

    public void Remove(Entity entity)
    {
        Removing?.Invoke(entity);
        var place = _places[entity.Index] - 1;
        var last = --Count;
        _values[place] = _values[last];
        _owners[place] = _owners[last];
        _places[_owners[last]] = place + 1;
        _places[entity.Index] = 0;
        _values[last] = default!;
        Revision++;
    }

    public void Copy(int from, int to, EntityCopies copies)
    {
        var value = Get(from);
        Place(to) = value is ICopiedComponent<T> copied ? copied.CopyFor(copies) : value;
    }

    public void Announce(Entity entity) => Changed?.Invoke(entity);

    private ref T Place(int index)
    {
        GrowingArray.Reserve(ref _places, index + 1);
        if (_places[index] == 0)
        {
            GrowingArray.Reserve(ref _values, Count + 1);
            GrowingArray.Reserve(ref _owners, Count + 1);
            _owners[Count] = index;
            _places[index] = ++Count;
            Revision++;
        }

        return ref Get(index);
    }
}
