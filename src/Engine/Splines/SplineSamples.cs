using System.Numerics;
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Splines;

/// <summary>
/// The shape of a <see cref="Spline"/> as a row of positions, directions and parameters. Roads, footprints and
/// nearest points all use this row, so a place found on a road is on the road for everybody else, too.
/// </summary>
internal sealed class SplineSamples
{
    // Land is shaped by a million questions for the nearest place while a scene loads. The runtime would optimize these
    // methods only when that is over; marked ones are fast at once.

    public const int PiecesPerGap = 12;

    private Vector3[] _positions = [];
    private Vector3[] _tangents = [];
    private float[] _parameters = [];
    private int _count;
    private int _stride;

    public float Length { get; private set; }

    /// <summary>How many stretches between control points there are; a single point counts as one.</summary>
    public int GapCount { get; private set; }

    public void Build(ReadOnlySpan<ControlPoint> points, bool closed, bool straight)
    {
        Length = 0f;
        GapCount = points.Length < 2 ? points.Length : closed ? points.Length : points.Length - 1;
        _stride = straight ? PiecesPerGap : 1;
        _count = points.Length == 0 ? 0 : GapCount * PiecesPerGap + 1;
        if (_count > _positions.Length)
        {
            var capacity = Math.Max(_count, _positions.Length * 2);
            _positions = new Vector3[capacity];
            _tangents = new Vector3[capacity];
            _parameters = new float[capacity];
        }

        if (_count == 0) return;

        Array.Clear(_tangents, 0, _count);
        for (var gap = 0; gap < GapCount; gap++)
            Sample(gap * PiecesPerGap, points[gap], points[gap + 1 < points.Length ? gap + 1 : 0], straight);

        MeasureParameters();
        FinishTangents();
    }

    public float ParameterAt(int sample) => _parameters[sample];

    public Vector3 PositionAt(float t)
    {
        if (_count == 0) return Vector3.Zero;

        var (sample, share) = Find(t);
        return share == 0f ? _positions[sample] : Vectors.Lerp(_positions[sample], _positions[sample + 1], share);
    }

    public Vector3 TangentAt(float t)
    {
        if (_count == 0) return Vector3.Zero;

        var (sample, share) = Find(t);
        return share == 0f
            ? _tangents[sample]
            : Vectors.Normalize(Vector3.Lerp(_tangents[sample], _tangents[sample + 1], share));
    }

    /// <summary>What lies at a share of the way from one sample to the next.</summary>
    public void ReadAt(int sample, float share, out Vector3 position, out Vector3 tangent, out float distance)
    {
        var next = Math.Min(sample + 1, _count - 1);
        position = Vectors.Lerp(_positions[sample], _positions[next], share);
        tangent = Vectors.Normalize(Vectors.Lerp(_tangents[sample], _tangents[next], share));
        distance = Floats.Lerp(_parameters[sample], _parameters[next], share) * Length;
    }

    public ReadOnlySpan<Vector3> Between(float from, float to)
    {
        // Points that lie on one spot share a parameter. The stretch begins at the last of them and ends at the
        // first, so that it never contains pieces without length.
        var end = CountBelow(to);
        if (end == _count || _parameters[end] > to) end--;
        var start = CountUpTo(from);
        if (start > 0 && _parameters[start - 1] == from) start--;
        if (start > end && start < _count && _parameters[start] <= to) end = start;
        return start > end ? [] : _positions.AsSpan(start, end - start + 1);
    }

    /// <summary>Improves the answer by what lies between two control points, if that is at least as near.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool FindNearest(int gap, Vector3 point, ref NearestSample nearest)
    {
        var found = -1;
        var foundShare = 0f;
        var best = nearest.DistanceSquared;
        var first = gap * PiecesPerGap;
        var from = _positions[first];
        for (var i = first; i < first + PiecesPerGap; i += _stride)
        {
            var to = _positions[i + _stride];
            var x = to.X - from.X;
            var z = to.Z - from.Z;
            var squared = x * x + z * z;
            var along = (point.X - from.X) * x + (point.Z - from.Z) * z;
            var share = along <= 0f ? 0f : along >= squared ? 1f : along / squared;

            // At its ends a piece gives exactly the sample: roads that share an end are then equally near.
            var offX = share == 1f ? point.X - to.X : point.X - from.X - x * share;
            var offZ = share == 1f ? point.Z - to.Z : point.Z - from.Z - z * share;
            var distance = offX * offX + offZ * offZ;
            if (distance < best || (distance == best && found < 0))
            {
                best = distance;
                found = i;
                foundShare = share;
            }

            from = to;
        }

        if (found < 0) return false;

        nearest.DistanceSquared = best;
        nearest.Parameter = Floats.Lerp(_parameters[found], _parameters[found + _stride], foundShare);
        nearest.Position = foundShare == 1f
            ? _positions[found + _stride]
            : Vectors.Lerp(_positions[found], _positions[found + _stride], foundShare);
        return true;
    }

    /// <summary>Counts how often the way from the point to the right crosses the line.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool Contains(Vector3 point)
    {
        var isInside = false;
        for (var i = 0; i + _stride < _count; i += _stride)
        {
            var a = _positions[i];
            var b = _positions[i + _stride];
            if (a.Z > point.Z != b.Z > point.Z && point.X < a.X + (b.X - a.X) * (point.Z - a.Z) / (b.Z - a.Z))
                isInside = !isInside;
        }

        return isInside;
    }

    /// <summary>The rectangle on the ground around one stretch between control points.</summary>
    public (Vector3 Min, Vector3 Max) BoundsOf(int gap)
    {
        var min = _positions[gap * PiecesPerGap];
        var max = min;
        for (var i = 1; i <= PiecesPerGap; i++)
        {
            min = Vector3.Min(min, _positions[gap * PiecesPerGap + i]);
            max = Vector3.Max(max, _positions[gap * PiecesPerGap + i]);
        }

        return (min, max);
    }

    private void Sample(int first, in ControlPoint from, in ControlPoint to, bool straight)
    {
        var a = from.Position;
        var b = straight ? Vectors.Lerp(from.Position, to.Position, 1f / 3f) : from.Position + from.Outward;
        var c = straight ? Vectors.Lerp(from.Position, to.Position, 2f / 3f) : to.Position + to.Inward;
        var d = to.Position;
        var chord = Vectors.Normalize(d - a);

        for (var i = 0; i <= PiecesPerGap; i++)
        {
            var t = (float)i / PiecesPerGap;
            var s = 1f - t;

            // Measured from a, so that points on one spot give samples on that spot, however far out it lies.
            _positions[first + i] = i == PiecesPerGap ? d
                : a + (b - a) * (3f * s * s * t) + (c - a) * (3f * s * t * t) + (d - a) * (t * t * t);

            // A control point gets the directions of both its sides here, which gives the one between them.
            var tangent = Vectors.Normalize((b - a) * (s * s) + (c - b) * (2f * s * t) + (d - c) * (t * t));
            _tangents[first + i] += tangent == Vector3.Zero ? chord : tangent;
        }
    }

    private void MeasureParameters()
    {
        _parameters[0] = 0f;
        for (var i = 1; i < _count; i++)
        {
            Length += Vector3.Distance(_positions[i - 1], _positions[i]);
            _parameters[i] = Length;
        }

        // Without length the points still have their order.
        for (var i = 1; i < _count; i++)
            _parameters[i] = Length > 0f ? _parameters[i] / Length : i / (_count - 1f);
    }

    private void FinishTangents()
    {
        for (var i = 0; i < _count; i++)
        {
            _tangents[i] = Vectors.Normalize(_tangents[i]);
            if (_tangents[i] == Vector3.Zero && i > 0) _tangents[i] = _tangents[i - 1];
        }

        for (var i = _count - 2; i >= 0; i--)
        {
            if (_tangents[i] == Vector3.Zero) _tangents[i] = _tangents[i + 1];
        }
    }

    private (int Sample, float Share) Find(float t)
    {
        var sample = Math.Max(CountUpTo(Floats.Clamp01(t)) - 1, 0);
        if (sample == _count - 1) return (sample, 0f);
        return (sample, Floats.Clamp01((t - _parameters[sample]) / (_parameters[sample + 1] - _parameters[sample])));
    }

    private int CountUpTo(float t)
    {
        int low = 0, high = _count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_parameters[middle] <= t)
                low = middle + 1;
            else
                high = middle;
        }

        return low;
    }

    private int CountBelow(float t)
    {
        int low = 0, high = _count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_parameters[middle] < t)
                low = middle + 1;
            else
                high = middle;
        }

        return low;
    }
}
