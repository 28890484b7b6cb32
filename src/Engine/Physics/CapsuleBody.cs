using System.Numerics;
using Jitter2.Collision;

namespace Korvex.Engine.Physics;

/// <summary>An oriented capsule.</summary>
internal sealed class CapsuleBody : ColliderBody
{
    private Vector3 _center;
    private float _radius;
    private float _halfLength;
    private Quaternion _rotation = Quaternion.Identity;
    private Quaternion _inverse = Quaternion.Identity;

    protected override (Vector3 Center, Vector3 Extents) Bounds
    {
        get
        {
            var axis = Vector3.Transform(Vectors.Up * _halfLength, _rotation);
            return (_center, Vector3.Abs(axis) + new Vector3(_radius));
        }
    }

    /// <summary>The length excludes the hemispherical caps.</summary>
    public void Place(Vector3 center, float radius, float length, Quaternion rotation)
    {
        _center = center;
        _radius = MathF.Max(MathF.Abs(radius), MovingShape.MinExtent);
        _halfLength = MathF.Max(MathF.Abs(length) * 0.5f, MovingShape.MinExtent);
        _rotation = rotation;
        _inverse = Quaternion.Conjugate(rotation);
    }

    public override bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact)
    {
        contact = default;
        var from = Vector3.Transform(origin - _center, _inverse);
        if ((from - AxisPoint(from.Y)).LengthSquared() <= _radius * _radius)
        {
            contact = new Contact(0f, origin, -Vectors.Normalize(direction));
            return true;
        }

        var along = Vector3.Transform(direction, _inverse);
        var enter = MathF.Min(
            EnterSide(from, along),
            MathF.Min(EnterEnd(from, along, _halfLength), EnterEnd(from, along, -_halfLength)));
        if (!(enter <= limit)) return false;

        var place = from + along * enter;
        var normal = Vector3.Transform((place - AxisPoint(place.Y)) / _radius, _rotation);
        contact = new Contact(enter, origin + direction * enter, normal);
        return true;
    }

    public override bool Intersects(in MovingShape shape, out Contact contact) =>
        shape.Intersects(SupportPrimitives.CreateCapsule(_radius, _halfLength), _rotation, _center, out contact);

    private Vector3 AxisPoint(float height) => new(0f, Math.Clamp(height, -_halfLength, _halfLength), 0f);

    private float EnterSide(Vector3 from, Vector3 along)
    {
        var enter = Enter(
            along.X * along.X + along.Z * along.Z,
            from.X * along.X + from.Z * along.Z,
            from.X * from.X + from.Z * from.Z - _radius * _radius);
        return MathF.Abs(from.Y + along.Y * enter) <= _halfLength ? enter : float.PositiveInfinity;
    }

    private float EnterEnd(Vector3 from, Vector3 along, float height)
    {
        from.Y -= height;
        return Enter(along.LengthSquared(), Vector3.Dot(from, along), from.LengthSquared() - _radius * _radius);
    }

    // The smaller root of a t^2 + 2 b t + c; infinity if it is negative or does not exist.
    private static float Enter(float a, float b, float c)
    {
        var root = b * b - a * c;
        if (a <= 0f || root < 0f) return float.PositiveInfinity;

        var enter = (-b - MathF.Sqrt(root)) / a;
        return enter >= 0f ? enter : float.PositiveInfinity;
    }
}
