namespace Korvex.Engine.Entities;

/// <summary>A component that is a list, edited in place. A copied entity gets its own list.</summary>
public sealed class EntityBuffer<T> : List<T>, ICopiedComponent<EntityBuffer<T>>
    where T : struct
{
    public EntityBuffer<T> CopyFor(EntityCopies copies) => [.. this];
}
