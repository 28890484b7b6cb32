namespace Korvex.Engine.Entities;

/// <summary>Maps the members of a group being copied to their copies.</summary>
public sealed class EntityCopies
{
    private readonly Dictionary<Entity, Entity> _copies = [];

    /// <summary>The copy of an entity, or the entity itself when it is not part of the copied group.</summary>
    public Entity this[Entity original]
    {
        get => _copies.GetValueOrDefault(original, original);
        internal set => _copies[original] = value;
    }

    internal void Clear() => _copies.Clear();
}
