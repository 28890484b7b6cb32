namespace Korvex.Engine.Entities;

/// <summary>The entities that are a <see cref="ChildOf"/> this one. Maintained by the world.</summary>
public sealed class Children : ICopiedComponent<Children>
{
    public IReadOnlyList<Entity> Entities => List;

    internal List<Entity> List { get; } = [];

    // Starts empty: the copied children add themselves.
    public Children CopyFor(EntityCopies copies) => new();
}
