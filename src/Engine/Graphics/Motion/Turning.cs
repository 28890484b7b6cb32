using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Graphics;

/// <summary>Rotates a part of a placed structure, such as a mill's sails. Unlike the motion controllers, it also works on entities.</summary>
public sealed class Turning : Component, IConvertsToEntity
{
    /// <summary>Degrees per second about each local axis.</summary>
    [Authored] private Vector3 _speed = new(0, 0, 12);

    /// <summary>The object to rotate; defaults to this one.</summary>
    [Authored] private SceneObject? _part;

    private SceneObject Target => IsMissing(_part) ? Owner : _part;

    public void OnConverted(EntityConversion conversion)
    {
        if (!Enabled || conversion.EntitiesOf(Target) is not [var entity, ..]) return;
        conversion.World.Set(entity, new Spin(_speed));
        conversion.World.System<SpinSystem>();
    }

    protected override void OnUpdate() => Target.Transform.LocalRotation = Advance(Target.Transform.LocalRotation, _speed);

    private static Quaternion Advance(Quaternion rotation, Vector3 speed) => Quaternion.Normalize(rotation * Rotations.Euler(speed * Time.Delta));

    private readonly record struct Spin(Vector3 Speed);

    /// <summary>Rotates the entities converted from such objects.</summary>
    private sealed class SpinSystem : EntitySystem
    {
        protected override EntityQuery CreateQuery() => World.Query(typeof(Spin), typeof(EntityTransform));

        protected override void OnUpdate()
        {
            foreach (var entity in Query)
            {
                var transform = World.Get<EntityTransform>(entity);
                World.Set(entity, transform with { Rotation = Advance(transform.Rotation, World.Get<Spin>(entity).Speed) });
            }
        }
    }
}
