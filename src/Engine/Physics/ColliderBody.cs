using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Physics;

/// <summary>A solid shape at its place in the world, as a leaf of a <see cref="ColliderTree"/>.</summary>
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

    /// <summary>The last query that reported this body; spares each query a set of what it has seen.</summary>
    public long LastQuery { get; set; }

    public int SetIndex { get; set; } = -1;
    public int NodePtr { get; set; }
    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox
    {
        get
        {
            var (center, reach) = Bounds;
            return new JBoundingBox(center - reach, center + reach);
        }
    }

    protected abstract (Vector3 Center, Vector3 Reach) Bounds { get; }

    /// <summary>The first touch within limit times the direction; at 0 when the ray starts inside.</summary>
    public abstract bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact);

    public abstract bool Meets(in MovingShape shape, out Contact contact);

    public RayHit HitAt(in Contact contact) =>
        new(0, contact.Fraction, contact.Position, contact.Normal, Entity, Collider);
}
