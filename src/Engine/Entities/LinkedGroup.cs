namespace Korvex.Engine.Entities;

/// <summary>
/// The entities converted from one object tree. They are copied and destroyed together with the first member, their root.
/// </summary>
public sealed class LinkedGroup(params Entity[] members) : ICopiedComponent<LinkedGroup>
{
    public IReadOnlyList<Entity> Members => members;

    public LinkedGroup CopyFor(EntityCopies copies) => new(Array.ConvertAll(members, member => copies[member]));
}
