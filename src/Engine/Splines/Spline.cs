using System.Numerics;
using System.Runtime.InteropServices;

namespace Korvex.Engine.Splines;

/// <summary>
/// A line on the ground through control points: a road's course, an area's outline, a fence. Every question is
/// answered from one row of samples, so that lengths, nearest points and meshes agree with each other.
/// The parameter t is the share of the length: 0 at the first point, 1 at the end.
/// </summary>
public sealed class Spline
{
    /// <summary>From one control point to the next lie this many pieces, however far it is.</summary>
    public const int PiecesPerGap = SplineSamples.PiecesPerGap;

    private readonly List<ControlPoint> _points = [];
    private readonly SplineSamples _samples = new();
    private bool _isOutdated = true;

    /// <summary>
    /// Raised by the first change after the shape was last asked for, and not again until somebody asks.
    /// Whoever draws or indexes the line notes the change and reads the new shape when it is needed.
    /// </summary>
    public event Action<Spline>? Changed;

    public int Count => _points.Count;

    /// <summary>Whether the line runs on from the last point to the first.</summary>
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

    /// <summary>Fixes the handles of a point. Null keeps one where it is now.</summary>
    public void SetHandles(int point, Vector3? inward, Vector3? outward)
    {
        var present = GetHandles(point);
        ref var changed = ref CollectionsMarshal.AsSpan(_points)[point];
        changed.Inward = inward ?? present.Inward;
        changed.Outward = outward ?? present.Outward;
        changed.HandlesAreSet = true;
        MarkChanged();
    }

    /// <summary>Lets the handles of a point follow its neighbours again.</summary>
    public void ReleaseHandles(int point)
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
        return Shape.ParameterAt(point * PiecesPerGap);
    }

    /// <summary>How far along the line t lies.</summary>
    public float DistanceAt(float t) => Floats.Clamp01(t) * Length;

    public Vector3 PositionAt(float t) => Shape.PositionAt(t);

    /// <summary>The unit direction of the line at t; zero on a line without length.</summary>
    public Vector3 TangentAt(float t) => Shape.TangentAt(t);

    /// <inheritdoc cref="TangentAt"/>
    public Vector3 TangentAtDistance(float distance) => Shape.TangentAt(Length > 0f ? distance / Length : 0f);

    /// <summary>The parameter of the place that is nearest as seen from above; heights do not count.</summary>
    public float Nearest(Vector3 point, out Vector3 position)
    {
        var nearest = NearestSample.None;
        var shape = Shape;
        for (var gap = 0; gap < shape.GapCount; gap++)
            shape.FindNearest(gap, point, ref nearest);

        position = nearest.Position;
        return nearest.Parameter;
    }

    /// <summary>Whether a point lies inside a closed line, as seen from above.</summary>
    public bool Contains(Vector3 point) => Closed && Shape.Contains(point);

    /// <summary>
    /// How far a point lies from the line as seen from above: positive inside a closed line and to the right of an
    /// open one, else negative.
    /// </summary>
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

    /// <summary>The samples from one parameter to another, those at the two ends included.</summary>
    /// <returns>A view that is valid until the line changes.</returns>
    public ReadOnlySpan<Vector3> Samples(float from, float to) => Shape.Between(from, to);

    private void MarkChanged()
    {
        if (_isOutdated) return;
        _isOutdated = true;
        Changed?.Invoke(this);
    }
}
