using Korvex.Engine.Entities;
using Korvex.Engine.Physics;

namespace Korvex.Vantor.System.Entities;

/// <summary>Entity operations that the adapters share.</summary>
public static class EcsExtensions
{
    /// <summary>The components that <see cref="SetKinematic"/> adds and removes; usable as a query.</summary>
    public static IReadOnlyList<Type> KinematicComponents { get; } = [typeof(PhysicsGravityFactor), typeof(PhysicsMass), typeof(PhysicsVelocity)];

    /// <summary>A kinematic body is at rest, and unaffected by gravity and forces.</summary>
    public static void SetKinematic(this EntityWorld entityManager, Entity entity, bool value)
    {
        if (value)
        {
            entityManager.Set(entity, new PhysicsGravityFactor(0));
            entityManager.Set(entity, new PhysicsMass(0, Vector3.Zero));
            entityManager.Set(entity, new PhysicsVelocity(Vector3.Zero, Vector3.Zero));
        }
        else
        {
            entityManager.Remove<PhysicsGravityFactor>(entity);
            entityManager.Remove<PhysicsMass>(entity);
            entityManager.Remove<PhysicsVelocity>(entity);
        }
    }

    /// <summary>True when the entity has a list component, such as its <see cref="LinkedGroup"/>.</summary>
    public static bool HasBuffer<T>(this EntityWorld entityManager, Entity entity) => entityManager.Has<T>(entity);
}
