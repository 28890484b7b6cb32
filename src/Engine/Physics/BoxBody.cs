using System.Numerics;
using Jitter2.Collision;

namespace Korvex.Engine.Physics;

/// <summary>An oriented box.</summary>
internal sealed class BoxBody : ColliderBody
{
    private Vector3 _center;
    private Vector3 _half;
    private Quaternion _rotation = Quaternion.Identity;
    private Quaternion _inverse = Quaternion.Identity;

    protected override (Vector3 Center, Vector3 Extents) Bounds => (_center, MovingShape.ExtentsOfBox(_half, _rotation));

    public void Place(Vector3 center, Vector3 size, Quaternion rotation)
    {
        // The physics library rejects zero-sized shapes.
        _half = Vector3.Max(Vector3.Abs(size) * 0.5f, new Vector3(MovingShape.MinExtent));
        _center = center;
        _rotation = rotation;
        _inverse = Quaternion.Conjugate(rotation);
    }

    public override bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact)
    {
        contact = default;
        var from = Vector3.Transform(origin - _center, _inverse);
        var along = Vector3.Transform(direction, _inverse);
        var inverse = SafeInverse.Of(along);
        var first = (-_half - from) * inverse;
        var second = (_half - from) * inverse;
        var near = Vector3.Min(first, second);
        var far = Vector3.Max(first, second);
        var enter = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
        var exit = MathF.Min(far.X, MathF.Min(far.Y, far.Z));
        if (enter > exit || exit < 0f || enter > limit) return false;

        if (enter <= 0f)
        {
            contact = new Contact(0f, origin, -Vectors.Normalize(direction));
            return true;
        }

        var normal = enter == near.X ? new Vector3(-MathF.Sign(along.X), 0f, 0f)
            : enter == near.Y ? new Vector3(0f, -MathF.Sign(along.Y), 0f)
            : new Vector3(0f, 0f, -MathF.Sign(along.Z));
        contact = new Contact(enter, origin + direction * enter, Vector3.Transform(normal, _rotation));
        return true;
    }

    public override bool Intersects(in MovingShape shape, out Contact contact) =>
        shape.Intersects(SupportPrimitives.CreateBox(_half), _rotation, _center, out contact);
}
