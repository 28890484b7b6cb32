namespace Korvex.Engine.Entities;

/// <summary>Parents an entity's transform to another entity.</summary>
public readonly record struct ChildOf(Entity Parent) : ICopiedComponent<ChildOf>
{
    public ChildOf CopyFor(EntityCopies copies) => new(copies[Parent]);
}
