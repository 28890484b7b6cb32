using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Physics;

/// <summary>Makes an entity hittable by casts. The shape's base is at the entity's origin, and it rotates with the entity.</summary>
public readonly record struct EntityCollider
{
    private readonly bool _isCapsule;

    private EntityCollider(Vector3 size, bool isCapsule)
    {
        Size = size;
        _isCapsule = isCapsule;
    }

    /// <summary>Of a capsule: radius, height, radius.</summary>
    public Vector3 Size { get; }

    public static EntityCollider Box(Vector3 size) => new(size, isCapsule: false);

    /// <summary>A capsule whose axis runs from the origin up to the height; the caps extend beyond that.</summary>
    public static EntityCollider Capsule(float radius, float height) =>
        new(new Vector3(radius, height, radius), isCapsule: true);

    internal ColliderBody CreateBody(Entity entity) =>
        _isCapsule ? new CapsuleBody { Entity = entity } : new BoxBody { Entity = entity };

    internal void Place(ColliderBody body, in LocalToWorld place)
    {
        var center = place.Position + Vector3.Transform(Vectors.Up * (Size.Y * 0.5f), place.Rotation);
        if (body is CapsuleBody capsule)
            capsule.Place(center, Size.X, Size.Y, place.Rotation);
        else
            ((BoxBody)body).Place(center, Size, place.Rotation);
    }

    internal bool Fits(ColliderBody body) => body is CapsuleBody == _isCapsule;
}
