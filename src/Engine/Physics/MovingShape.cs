/*
 * Describes a sweep in the form ColliderTree.Sweep needs: a start, a movement and the half extents
 * by which node boxes are widened to find candidates. Intersects then makes the exact test against
 * one shape, first for overlap at the start and then along the movement. Contact fractions are
 * relative to the movement, so 1 is its end.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Korvex.Engine.Physics;

/// <summary>A sphere or oriented box swept along a straight line; with zero movement it is an overlap test.</summary>
internal readonly struct MovingShape
{
    /// <summary>The physics library rejects zero-sized shapes.</summary>
    public const float MinExtent = 0.0001f;

    private readonly bool _isBox;
    private readonly Vector3 _half;
    private readonly Quaternion _rotation;

    private MovingShape(Vector3 start, Vector3 end, Vector3 half, Quaternion rotation, bool isBox)
    {
        Start = start;
        Movement = end - start;
        Extents = isBox ? ExtentsOfBox(half, rotation) : half;
        _isBox = isBox;
        _half = half;
        _rotation = rotation;
    }

    public Vector3 Start { get; }
    public Vector3 Movement { get; }

    /// <summary>The half extents of the shape's axis-aligned bounding box.</summary>
    public Vector3 Extents { get; }

    public static MovingShape Sphere(Vector3 start, Vector3 end, float radius) =>
        new(start, end, new Vector3(MathF.Max(radius, MinExtent)), Quaternion.Identity, isBox: false);

    /// <summary>
    /// Halves the size and raises each axis to MinExtent: size (2, 0, 4) gives half extents (1,
    /// 0.0001, 2).
    /// </summary>
    public static MovingShape Box(Vector3 start, Vector3 end, Vector3 size, Quaternion rotation) =>
        new(start, end, Vector3.Max(size * 0.5f, new Vector3(MinExtent)), rotation, isBox: true);

    /// <summary>
    /// Rotates each half axis and sums the absolute components. Half extents (2, 1, 1) turned 90
    /// degrees about Z become (1, 2, 1).
    /// </summary>
    public static Vector3 ExtentsOfBox(Vector3 half, Quaternion rotation) =>
        Vector3.Abs(Vector3.Transform(new Vector3(half.X, 0f, 0f), rotation))
        + Vector3.Abs(Vector3.Transform(new Vector3(0f, half.Y, 0f), rotation))
        + Vector3.Abs(Vector3.Transform(new Vector3(0f, 0f, half.Z), rotation));

    /// <summary>Tests whether the sweep hits a stationary shape.</summary>
    public bool Intersects<T>(in T other, Quaternion rotation, Vector3 position, out Contact contact)
        where T : ISupportMappable =>
        _isBox
            ? Intersects(SupportPrimitives.CreateBox(_half), other, rotation, position, out contact)
            : Intersects(SupportPrimitives.CreateSphere(_half.X), other, rotation, position, out contact);

    private bool Intersects<TOwn, TOther>(
        in TOwn own, in TOther other, Quaternion rotation, Vector3 position, out Contact contact)
        where TOwn : ISupportMappable
        where TOther : ISupportMappable
    {
        JQuaternion ownRotation = _rotation;
        JQuaternion otherRotation = rotation;
        JVector start = Start;
        JVector place = position;
        // An overlap at the start has fraction 0, the shape's start as position and no normal.
        // This value also remains when the method returns false, so callers must check the result
        // first.
        contact = new Contact(0f, Start, Vector3.Zero);
        if (NarrowPhase.Overlap(own, other, ownRotation, otherRotation, start, place)) return true;
        // Without movement there is no path to sweep, so the failed overlap test is final.
        if (Movement == Vector3.Zero) return false;

        JVector movement = Movement;
        // A contact past the end of the movement is a miss: with a movement of 10, fraction 1.2
        // would lie at 12.
        if (!NarrowPhase.Sweep(own, other, ownRotation, otherRotation, start, place, movement, JVector.Zero,
                out _, out var touch, out var normal, out var fraction) || fraction > 1f)
            return false;

        // The library's normal points from the moving shape to the other.
        contact = new Contact(fraction, touch, -(Vector3)normal);
        return true;
    }
}
