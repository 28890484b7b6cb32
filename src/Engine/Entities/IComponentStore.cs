namespace Korvex.Engine.Entities;

/// <summary>All components of one type, as the <see cref="EntityWorld"/> handles them without knowing the type.</summary>
internal interface IComponentStore
{
    /// <summary>The type's bit in the set that is kept per entity.</summary>
    UInt128 Bit { get; }

    int Count { get; }

    /// <summary>Changes with every component that comes or goes, so that a walk can notice.</summary>
    int Revision { get; }

    /// <summary>The indices of the entities that have the component.</summary>
    ReadOnlySpan<int> Owners { get; }

    void Remove(Entity entity);

    /// <summary>Copies silently; <see cref="Announce"/> follows when the whole entity is there.</summary>
    void Copy(int from, int to, EntityCopies copies);

    void Announce(Entity entity);
}
