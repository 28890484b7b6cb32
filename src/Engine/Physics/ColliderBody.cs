using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Physics;

/// <summary>A collision shape in world space; a leaf of a <see cref="ColliderTree"/>.</summary>
internal abstract class ColliderBody : IDynamicTreeProxy
{
    public Entity Entity { get; init; }
    public Collider? Collider { get; init; }

    /// <summary>The bit of the object's layer. Entities are on every layer, templates on none.</summary>
    public int LayerMask
    {
        get => Collider is null ? field : 1 << Collider.Owner.Layer;
        set;
    } = -1;

    /// <summary>The last query that reported this body. Removes duplicates without a per-query set.</summary>
    public long LastQuery { get; set; }

    public int SetIndex { get; set; } = -1;
    public int NodePtr { get; set; }
    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox
    {
        get
        {
            var (center, extents) = Bounds;
            return new JBoundingBox(center - extents, center + extents);
        }
    }

    protected abstract (Vector3 Center, Vector3 Extents) Bounds { get; }

    /// <summary>Finds the first intersection within limit times the direction; at 0 if the ray starts inside.</summary>
    public abstract bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact);

    public abstract bool Intersects(in MovingShape shape, out Contact contact);

    public RayHit HitAt(in Contact contact) =>
        new(0, contact.Fraction, contact.Position, contact.Normal, Entity, Collider);
}
