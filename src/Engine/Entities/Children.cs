namespace Korvex.Engine.Entities;

/// <summary>The entities that are a <see cref="ChildOf"/> this one. The world keeps the list.</summary>
public sealed class Children : ICopiedComponent<Children>
{
    public IReadOnlyList<Entity> Entities => List;

    internal List<Entity> List { get; } = [];

    // The children's copies enter themselves.
    public Children CopyFor(EntityCopies copies) => new();
}
