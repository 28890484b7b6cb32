namespace Korvex.Engine.Entities;

/// <summary>A sparse set that stores all components of one type contiguously, keyed by entity index.</summary>
/// <param name="bit">A reference, because publishing cannot precompile a method that passes a UInt128 by value.</param>
internal sealed class ComponentStore<T>(in UInt128 bit) : IComponentStore
{
    private T[] _values = new T[16];
    private int[] _owners = new int[16];

    // Dense index + 1 for each entity index; 0 means no component.
    private int[] _slots = new int[64];

    public event Action<Entity>? Changed;
    public event Action<Entity>? Removing;

    public UInt128 Bit { get; } = bit;
    public int Count { get; private set; }
    public int Revision { get; private set; }
    public ReadOnlySpan<int> Owners => _owners.AsSpan(0, Count);

    public bool Has(int index) => (uint)index < (uint)_slots.Length && _slots[index] != 0;

    public ref T Get(int index) => ref _values[_slots[index] - 1];

    public void Set(Entity entity, T value)
    {
        GetOrAddSlot(entity.Index) = value;
        Changed?.Invoke(entity);
    }

    public void Remove(Entity entity)
    {
        Removing?.Invoke(entity);
        var slot = _slots[entity.Index] - 1;
        var last = --Count;
        _values[slot] = _values[last];
        _owners[slot] = _owners[last];
        _slots[_owners[last]] = slot + 1;
        _slots[entity.Index] = 0;
        _values[last] = default!;
        Revision++;
    }

    public void Copy(int from, int to, EntityCopies copies)
    {
        var value = Get(from);
        GetOrAddSlot(to) = value is ICopiedComponent<T> copied ? copied.CopyFor(copies) : value;
    }

    public void NotifyChanged(Entity entity) => Changed?.Invoke(entity);

    private ref T GetOrAddSlot(int index)
    {
        GrowingArray.Reserve(ref _slots, index + 1);
        if (_slots[index] == 0)
        {
            GrowingArray.Reserve(ref _values, Count + 1);
            GrowingArray.Reserve(ref _owners, Count + 1);
            _owners[Count] = index;
            _slots[index] = ++Count;
            Revision++;
        }

        return ref Get(index);
    }
}
