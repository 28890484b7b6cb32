using System.Numerics;

namespace Korvex.Quendel.UI;

/// <summary>An infinite line in the plane: all points p with dot(p, normal) = distance. Used to intersect image and road edges.</summary>
public struct Line2d
{
    private const float MinNormalLength = 0.00001f;
    private const float ParallelToleranceSquared = 9.99999944e-11f;

    private float _distance;
    private Vector2 _normal;

    /// <summary>The line through two points. Its normal points to the left of the direction from the first to the second.</summary>
    public Line2d(Vector2 p1, Vector2 p2)
    {
        _normal = ToUnit(new Vector2(p1.Y - p2.Y, p2.X - p1.X));
        _distance = Vector2.Dot(p1, _normal);
    }

    public Line2d(Vector2 normal, float distance)
    {
        _normal = ToUnit(normal);
        _distance = distance;
    }

    /// <summary>Signed distance from the origin along the normal.</summary>
    public float Distance
    {
        readonly get => _distance;
        set => _distance = value;
    }

    /// <summary>A unit vector, or zero when the given vector was too short to normalize.</summary>
    public Vector2 Normal
    {
        readonly get => _normal;
        set => _normal = ToUnit(value);
    }

    public readonly Line2d Inverted => new(-_normal, -_distance);

    /// <summary>Positive on the side that the normal points to.</summary>
    public static float SignedDistance(Vector2 point, Line2d line) => Vector2.Dot(point, line._normal) - line._distance;

    /// <summary>The intersection; null for parallel lines.</summary>
    public static Vector2? Collision(Line2d l1, Line2d l2)
    {
        if (l1.IsParallel(l2)) return null;
        var a = l1._normal;
        var b = l2._normal;
        var determinant = b.Y * a.X - b.X * a.Y;
        return new Vector2(
            (b.Y * l1._distance - l2._distance * a.Y) / determinant,
            (l2._distance * a.X - b.X * l1._distance) / determinant);
    }

    public static bool TryCollision(Line2d l1, Line2d l2, out Vector2 point)
    {
        var collision = Collision(l1, l2);
        point = collision.GetValueOrDefault();
        return collision.HasValue;
    }

    /// <summary>Interpolates normals and distances as they are; opposite normals cancel out half-way.</summary>
    public static Line2d TrueLerp(Line2d l1, Line2d l2, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new Line2d(l1._normal + (l2._normal - l1._normal) * t, l1._distance + (l2._distance - l1._distance) * t);
    }

    /// <summary>Interpolates after orienting the second line like the first.</summary>
    public static Line2d Lerp(Line2d l1, Line2d l2, float t)
    {
        if (Vector2.Dot(l1._normal, l2._normal) < 0) l2.Invert();
        return TrueLerp(l1, l2, t);
    }

    public void Invert()
    {
        _distance = -_distance;
        _normal = -_normal;
    }

    public readonly bool IsParallel(Line2d other) =>
        Vector2.DistanceSquared(_normal, other._normal) < ParallelToleranceSquared ||
        Vector2.DistanceSquared(_normal, -other._normal) < ParallelToleranceSquared;

    /// <summary>The intersection; the origin for parallel lines.</summary>
    public readonly Vector2 Collision(Line2d other) => Collision(this, other).GetValueOrDefault();

    private static Vector2 ToUnit(Vector2 normal)
    {
        var length = normal.Length();
        return length > MinNormalLength ? normal / length : Vector2.Zero;
    }
}
