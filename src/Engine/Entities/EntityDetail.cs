using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>The level-of-detail distances of a group, measured from a point in the local space of the group's entity.</summary>
public readonly record struct EntityDetailGroup(DetailLevels Levels, Vector3 Center);

/// <summary>
/// The levels of detail at which an entity is visible; bit 0 is the finest. The entity must be a child of the group's entity.
/// </summary>
public readonly record struct EntityDetail(Entity Group, int Mask) : ICopiedComponent<EntityDetail>
{
    public EntityDetail CopyFor(EntityCopies copies) => this with { Group = copies[Group] };
}
