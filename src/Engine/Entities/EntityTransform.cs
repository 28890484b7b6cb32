using System.Numerics;

namespace Korvex.Engine.Entities;

/// <summary>Where an entity stands: in the world, or as seen from the entity that it is a <see cref="ChildOf"/>.</summary>
public readonly record struct EntityTransform(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public EntityTransform(Vector3 position, Quaternion rotation, float scale = 1f)
        : this(position, rotation, new Vector3(scale))
    {
    }
}
