namespace Korvex.Engine.Entities;

/// <summary>Ties an entity's place to that of another one.</summary>
public readonly record struct ChildOf(Entity Parent) : ICopiedComponent<ChildOf>
{
    public ChildOf CopyFor(EntityCopies copies) => new(copies[Parent]);
}
