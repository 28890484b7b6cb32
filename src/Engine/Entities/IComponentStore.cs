namespace Korvex.Engine.Entities;

/// <summary>The type-erased interface through which the <see cref="EntityWorld"/> manages a component store.</summary>
internal interface IComponentStore
{
    /// <summary>The type's bit in each entity's component mask.</summary>
    UInt128 Bit { get; }

    int Count { get; }

    /// <summary>Incremented when a component is added or removed, so that iterators can detect modification.</summary>
    int Revision { get; }

    /// <summary>The indices of the entities that have the component.</summary>
    ReadOnlySpan<int> Owners { get; }

    void Remove(Entity entity);

    /// <summary>Copies without notifying observers; <see cref="NotifyChanged"/> does that once the whole entity is copied.</summary>
    void Copy(int from, int to, EntityCopies copies);

    void NotifyChanged(Entity entity);
}
