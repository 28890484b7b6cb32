/*
 * Samples control points into a polyline with a fixed number of pieces per segment and answers
 * length, position, tangent, range and nearest-point queries on it. Build fills parallel arrays:
 * Sample writes each segment, MeasureParameters turns travelled distance into fractions,
 * FinishTangents makes the summed tangents unit vectors, and the flat polyline receives the
 * positions last. Queries by t go through a binary search over the parameters. A later Build
 * reuses the arrays when they are large enough, so a span handed out earlier may then show the new
 * shape.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Splines;

/// <summary>
/// A <see cref="Spline"/> sampled into positions, tangents and parameters. Road meshes, footprints and nearest-point queries all
/// use these samples, so their results agree.
/// </summary>
internal sealed class SplineSamples
{
    public const int PiecesPerSegment = 12;

    private readonly FlatPolyline _flat = new();
    private Vector3[] _positions = [];
    private Vector3[] _tangents = [];
    /// <summary>
    /// Rises from 0 to 1 without falling, which both binary searches depend on.
    /// </summary>
    private float[] _parameters = [];
    /// <summary>
    /// Only the first _count array entries belong to the current shape; those beyond may be left
    /// from a longer one.
    /// </summary>
    private int _count;
    /// <summary>
    /// The samples per flat piece: 12 when straight, because one piece then covers a whole segment,
    /// otherwise 1.
    /// </summary>
    private int _stride;

    public float Length { get; private set; }

    /// <summary>The number of segments between control points; a single point counts as one.</summary>
    public int SegmentCount { get; private set; }

    public void Build(ReadOnlySpan<ControlPoint> points, bool closed, bool straight)
    {
        Length = 0f;
        // Three points give 3 segments when closed and 2 when open. A single point gives one
        // segment from the point to itself, so queries still find samples.
        SegmentCount = points.Length < 2 ? points.Length : closed ? points.Length : points.Length - 1;
        _stride = straight ? PiecesPerSegment : 1;
        // Neighbouring segments share the sample at their control point, hence one extra: 2
        // segments give 25 samples. A closed spline repeats its first point as the last sample.
        _count = points.Length == 0 ? 0 : SegmentCount * PiecesPerSegment + 1;
        if (_count > _positions.Length)
        {
            // The old contents are not copied, because the rest of the method rewrites all entries
            // below _count.
            var capacity = Math.Max(_count, _positions.Length * 2);
            _positions = new Vector3[capacity];
            _tangents = new Vector3[capacity];
            _parameters = new float[capacity];
        }

        // The flat polyline is not rebuilt here and keeps its previous shape, so queries must
        // check _count before they use it.
        if (_count == 0) return;

        // Sample adds to the tangents, so leftovers of the previous build would distort the new
        // ones.
        Array.Clear(_tangents, 0, _count);
        for (var segment = 0; segment < SegmentCount; segment++)
            Sample(segment * PiecesPerSegment, points[segment], points[segment + 1 < points.Length ? segment + 1 : 0], straight);

        MeasureParameters();
        FinishTangents();
        _flat.Build(_positions.AsSpan(0, _count), _stride);
    }

    public float ParameterAt(int sample) => _parameters[sample];

    public Vector3 PositionAt(float t)
    {
        if (_count == 0) return Vector3.Zero;

        var (sample, fraction) = Find(t);
        return fraction == 0f ? _positions[sample] : Vectors.Lerp(_positions[sample], _positions[sample + 1], fraction);
    }

    public Vector3 TangentAt(float t)
    {
        if (_count == 0) return Vector3.Zero;

        // Find returns a fraction of 0 at the last sample, so sample + 1 stays within the shape.
        var (sample, fraction) = Find(t);
        return fraction == 0f
            ? _tangents[sample]
            : Vectors.Normalize(Vector3.Lerp(_tangents[sample], _tangents[sample + 1], fraction));
    }

    /// <summary>Interpolates between a sample and the next one.</summary>
    public void ReadAt(int sample, float fraction, out Vector3 position, out Vector3 tangent, out float distance)
    {
        // At the last sample both ends are the same, so the fraction has no effect.
        var next = Math.Min(sample + 1, _count - 1);
        position = Vectors.Lerp(_positions[sample], _positions[next], fraction);
        tangent = Vectors.Normalize(Vectors.Lerp(_tangents[sample], _tangents[next], fraction));
        distance = Floats.Lerp(_parameters[sample], _parameters[next], fraction) * Length;
    }

    public ReadOnlySpan<Vector3> Between(float from, float to)
    {
        // Coincident samples share a parameter. Start at the last of them and end at the first, so that the range has no
        // zero-length pieces at its ends.
        var end = CountBelow(to);
        // CountBelow gives the first sample at or after the end of the range. If that one lies
        // beyond it, step back to the last sample inside.
        if (end == _count || _parameters[end] > to) end--;
        var start = CountUpTo(from);
        if (start > 0 && _parameters[start - 1] == from) start--;
        // Handles a range that is a single parameter shared by several samples. With parameters 0,
        // 0.5, 0.5, 1 and both limits 0.5, end is 1 and start is 2, so sample 2 alone is returned.
        // From 0.6 to 0.7 there is no sample, and the result is empty.
        if (start > end && start < _count && _parameters[start] <= to) end = start;
        return start > end ? [] : _positions.AsSpan(start, end - start + 1);
    }

    /// <summary>The nearest point of the whole spline.</summary>
    public NearestSample FindNearest(Vector3 point)
    {
        var nearest = NearestSample.None;
        var piece = _count == 0 ? -1 : _flat.FindNearest(point);
        // Converts the flat piece to its segment, which is then searched again for the exact
        // parameter and position. Piece 30 of a curve lies in segment 2; on a straight spline
        // piece and segment are equal.
        if (piece >= 0) FindNearest(piece * _stride / PiecesPerSegment, point, ref nearest);
        return nearest;
    }

    /// <summary>Updates the candidate if this segment has a point that is at least as near.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool FindNearest(int segment, Vector3 point, ref NearestSample nearest)
    {
        // Stays -1 until a piece matches the incoming candidate or beats it. After that only a
        // strictly nearer piece replaces it, so the first of equal pieces wins.
        var found = -1;
        var foundFraction = 0f;
        var best = nearest.DistanceSquared;
        var first = segment * PiecesPerSegment;
        var from = _positions[first];
        for (var i = first; i < first + PiecesPerSegment; i += _stride)
        {
            var to = _positions[i + _stride];
            var x = to.X - from.X;
            var z = to.Z - from.Z;
            var squared = x * x + z * z;
            var along = (point.X - from.X) * x + (point.Z - from.Z) * z;
            // A zero-length piece has along = 0 and takes the first case, which avoids 0 / 0. From
            // (0, 0) to (4, 0), the point (1, 3) gives 4 / 16 = 0.25 and a squared distance of 9.
            var fraction = along <= 0f ? 0f : along >= squared ? 1f : along / squared;

            // Use the exact sample at the ends of a piece, so that roads sharing an end point tie exactly.
            var offX = fraction == 1f ? point.X - to.X : point.X - from.X - x * fraction;
            var offZ = fraction == 1f ? point.Z - to.Z : point.Z - from.Z - z * fraction;
            var distance = offX * offX + offZ * offZ;
            if (distance < best || (distance == best && found < 0))
            {
                best = distance;
                found = i;
                foundFraction = fraction;
            }

            from = to;
        }

        if (found < 0) return false;

        nearest.DistanceSquared = best;
        nearest.Parameter = Floats.Lerp(_parameters[found], _parameters[found + _stride], foundFraction);
        nearest.Position = foundFraction == 1f
            ? _positions[found + _stride]
            : Vectors.Lerp(_positions[found], _positions[found + _stride], foundFraction);
        return true;
    }

    public bool Contains(Vector3 point) => _count > 0 && _flat.Contains(point);

    /// <summary>The bounding box of one segment.</summary>
    public (Vector3 Min, Vector3 Max) BoundsOf(int segment)
    {
        var min = _positions[segment * PiecesPerSegment];
        var max = min;
        // Includes the sample shared with the next segment; without it the last piece could stick
        // out of the box.
        for (var i = 1; i <= PiecesPerSegment; i++)
        {
            min = Vector3.Min(min, _positions[segment * PiecesPerSegment + i]);
            max = Vector3.Max(max, _positions[segment * PiecesPerSegment + i]);
        }

        return (min, max);
    }

    private void Sample(int first, in ControlPoint from, in ControlPoint to, bool straight)
    {
        var a = from.Position;
        // Straight segments ignore the handles. Inner points at one and two thirds make the cubic
        // advance evenly, so the samples are equally spaced.
        var b = straight ? Vectors.Lerp(from.Position, to.Position, 1f / 3f) : from.Position + from.Outward;
        var c = straight ? Vectors.Lerp(from.Position, to.Position, 2f / 3f) : to.Position + to.Inward;
        var d = to.Position;
        var chord = Vectors.Normalize(d - a);

        for (var i = 0; i <= PiecesPerSegment; i++)
        {
            var t = (float)i / PiecesPerSegment;
            var s = 1f - t;

            // Computed relative to a, so that coincident points give identical samples even far from the origin.
            _positions[first + i] = i == PiecesPerSegment ? d
                : a + (b - a) * (3f * s * s * t) + (c - a) * (3f * s * t * t) + (d - a) * (t * t * t);

            // A control point accumulates the tangents of both adjacent segments, which averages them.
            var tangent = Vectors.Normalize((b - a) * (s * s) + (c - b) * (2f * s * t) + (d - c) * (t * t));
            // The curve's derivative vanishes where a handle has zero length, for example at t = 0
            // when b equals a. The chord then supplies the direction.
            _tangents[first + i] += tangent == Vector3.Zero ? chord : tangent;
        }
    }

    private void MeasureParameters()
    {
        _parameters[0] = 0f;
        for (var i = 1; i < _count; i++)
        {
            // The parameters hold plain distances until the total is known; the second loop
            // divides by it. This relies on Build having reset Length to 0.
            Length += Vector3.Distance(_positions[i - 1], _positions[i]);
            _parameters[i] = Length;
        }

        // On a zero-length spline, space the parameters evenly to keep the points ordered.
        for (var i = 1; i < _count; i++)
            _parameters[i] = Length > 0f ? _parameters[i] / Length : i / (_count - 1f);
    }

    private void FinishTangents()
    {
        for (var i = 0; i < _count; i++)
        {
            _tangents[i] = Vectors.Normalize(_tangents[i]);
            // A sum is zero where the points coincide or where opposite directions cancel. The
            // previous sample's tangent fills the gap, and the backward pass below covers gaps at
            // the start.
            if (_tangents[i] == Vector3.Zero && i > 0) _tangents[i] = _tangents[i - 1];
        }

        for (var i = _count - 2; i >= 0; i--)
        {
            if (_tangents[i] == Vector3.Zero) _tangents[i] = _tangents[i + 1];
        }
    }

    private (int Sample, float Fraction) Find(float t)
    {
        // Takes the last sample at or before t, so the next parameter is strictly greater and the
        // division below cannot be by zero. With parameters 0, 0.25, 0.5, 1, t = 0.3 gives sample
        // 1 and fraction 0.2.
        var sample = Math.Max(CountUpTo(Floats.Clamp01(t)) - 1, 0);
        if (sample == _count - 1) return (sample, 0f);
        return (sample, Floats.Clamp01((t - _parameters[sample]) / (_parameters[sample + 1] - _parameters[sample])));
    }

    /// <summary>
    /// Counts the parameters less than or equal to t, which is also the index of the first greater
    /// one. For 0, 0.5, 0.5, 1 and t = 0.5 the result is 3.
    /// </summary>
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

    /// <summary>
    /// Differs from CountUpTo only on equal values, which it leaves out: the same example gives 1.
    /// </summary>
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
