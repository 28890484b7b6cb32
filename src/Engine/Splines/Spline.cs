using System.Numerics;
using System.Runtime.InteropServices;

namespace Korvex.Engine.Splines;

/// <summary>
/// A Bézier spline on the ground, such as a road, an area outline or a fence. All queries use the same sampled polyline, so
/// lengths, nearest points and meshes agree. The parameter t is the fraction of the length, 0 to 1.
/// </summary>
public sealed class Spline
{
    /// <summary>The number of polyline pieces between two control points, regardless of their distance.</summary>
    public const int PiecesPerSegment = SplineSamples.PiecesPerSegment;

    private readonly List<ControlPoint> _points = [];
    private readonly SplineSamples _samples = new();
    private bool _isOutdated = true;

    /// <summary>
    /// Raised on the first change after the shape was last queried, and not again until the next query. Listeners should mark
    /// themselves dirty and read the shape later.
    /// </summary>
    public event Action<Spline>? Changed;

    public int Count => _points.Count;

    /// <summary>Whether the last point connects back to the first.</summary>
    public bool Closed
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    /// <summary>Whether the points are joined by straight lines instead of one smooth curve.</summary>
    public bool Straight
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    }

    public float Length => Shape.Length;

    internal SplineSamples Shape
    {
        get
        {
            if (_isOutdated)
            {
                _isOutdated = false;
                var points = CollectionsMarshal.AsSpan(_points);
                SplineHandles.Place(points, Closed);
                _samples.Build(points, Closed, Straight);
            }

            return _samples;
        }
    }

    public Vector3 this[int point]
    {
        get => _points[point].Position;
        set
        {
            if (_points[point].Position == value) return;
            CollectionsMarshal.AsSpan(_points)[point].Position = value;
            MarkChanged();
        }
    }

    public void Add(Vector3 position)
    {
        _points.Add(new ControlPoint(position));
        MarkChanged();
    }

    public void RemoveAt(int point)
    {
        _points.RemoveAt(point);
        MarkChanged();
    }

    public void Clear()
    {
        _points.Clear();
        MarkChanged();
    }

    /// <summary>The handles of a point, as offsets from it.</summary>
    public (Vector3 Inward, Vector3 Outward) GetHandles(int point)
    {
        _ = Shape;
        return (_points[point].Inward, _points[point].Outward);
    }

    /// <summary>Sets a point's handles explicitly. Null keeps that handle's current value.</summary>
    public void SetHandles(int point, Vector3? inward, Vector3? outward)
    {
        var present = GetHandles(point);
        ref var changed = ref CollectionsMarshal.AsSpan(_points)[point];
        changed.Inward = inward ?? present.Inward;
        changed.Outward = outward ?? present.Outward;
        changed.HandlesAreSet = true;
        MarkChanged();
    }

    /// <summary>Makes a point's handles automatic again.</summary>
    public void ResetHandles(int point)
    {
        if (!_points[point].HandlesAreSet) return;
        CollectionsMarshal.AsSpan(_points)[point].HandlesAreSet = false;
        MarkChanged();
    }

    /// <summary>Rebuilds the samples now instead of at the next query.</summary>
    public void Refresh() => _ = Shape;

    public float ParameterOf(int point)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)point, (uint)Count, nameof(point));
        return Shape.ParameterAt(point * PiecesPerSegment);
    }

    /// <summary>The distance along the spline at t.</summary>
    public float DistanceAt(float t) => Floats.Clamp01(t) * Length;

    public Vector3 PositionAt(float t) => Shape.PositionAt(t);

    /// <summary>The unit tangent at t; zero for a zero-length spline.</summary>
    public Vector3 TangentAt(float t) => Shape.TangentAt(t);

    /// <inheritdoc cref="TangentAt"/>
    public Vector3 TangentAtDistance(float distance) => Shape.TangentAt(Length > 0f ? distance / Length : 0f);

    /// <summary>Returns the parameter of the nearest point in the XZ plane.</summary>
    public float Nearest(Vector3 point, out Vector3 position)
    {
        var nearest = Shape.FindNearest(point);
        position = nearest.Position;
        return nearest.Parameter;
    }

    /// <summary>Whether a point is inside a closed spline, in the XZ plane.</summary>
    public bool Contains(Vector3 point) => Closed && Shape.Contains(point);

    /// <summary>The signed distance in the XZ plane: positive inside a closed spline or to the right of an open one.</summary>
    public float SignedDistance(Vector3 point, out Vector3 nearest)
    {
        var t = Nearest(point, out nearest);
        var x = point.X - nearest.X;
        var z = point.Z - nearest.Z;
        var distance = MathF.Sqrt(x * x + z * z);
        if (Closed) return Contains(point) ? distance : -distance;

        var along = TangentAt(t);
        return x * along.Z - z * along.X >= 0f ? distance : -distance;
    }

    /// <summary>The samples between two parameters, inclusive.</summary>
    /// <returns>A view that is valid until the line changes.</returns>
    public ReadOnlySpan<Vector3> Samples(float from, float to) => Shape.Between(from, to);

    private void MarkChanged()
    {
        if (_isOutdated) return;
        _isOutdated = true;
        Changed?.Invoke(this);
    }
}
