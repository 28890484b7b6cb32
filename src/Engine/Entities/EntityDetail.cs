using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>
/// The distances at which the members of a group change to coarser shapes, measured from a point that moves with the
/// group's entity.
/// </summary>
public readonly record struct EntityDetailGroup(DetailLevels Levels, Vector3 Center);

/// <summary>On which levels of a group an entity shows: bit 0 is the finest. It hangs on the group's entity.</summary>
public readonly record struct EntityDetail(Entity Group, int Mask) : ICopiedComponent<EntityDetail>
{
    public EntityDetail CopyFor(EntityCopies copies) => this with { Group = copies[Group] };
}
