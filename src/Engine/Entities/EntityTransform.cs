using System.Numerics;

namespace Korvex.Engine.Entities;

/// <summary>An entity's transform: relative to its <see cref="ChildOf"/> parent if it has one, otherwise in world space.</summary>
public readonly record struct EntityTransform(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public EntityTransform(Vector3 position, Quaternion rotation, float scale = 1f)
        : this(position, rotation, new Vector3(scale))
    {
    }
}
