using Korvex.Engine.Splines;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Roads.Graph.Splines;

/// <summary>Turns a stretch of a road's spline into a chain of quadrilaterals, for placement tests and area flags.</summary>
internal readonly struct RoadFootprint
{
    /// <summary>Samples per quadrilateral on long stretches.</summary>
    private const int COLLISION_POINT_ACCURACY = 8;

    private const int SPLINE_END_TF = 1;

    // Structures get no collider for a road's first and last quadrilateral. Even spacing keeps those short, however far
    // apart the road's points are.
    private const float SampleSpacing = 0.5f;

    private readonly Spline _spline;
    private readonly float _from;
    private readonly float _to;

    public RoadFootprint(Spline spline, float from, float to)
    {
        const float roundingSlack = 0.001f;
        _spline = spline;
        _from = from;
        _to = to;
        SampleCount = (int)MathF.Ceiling((to - from) * spline.Length / SampleSpacing - roundingSlack) + 1;
    }

    /// <summary>Both ends included. <see cref="Fill"/> needs at least three.</summary>
    public int SampleCount { get; }

    public void Fill(List<Quadrilateral> area, float halfWidth, bool isStartCap, bool isEndCap, Vector3 offset)
    {
        var count = SampleCount;
        var first = Sample(0);
        var last = Sample(count - 1);
        if (isStartCap) first += Vectors.Normalize(first - Sample(Math.Min(COLLISION_POINT_ACCURACY, count - 1))) * halfWidth;
        if (isEndCap) last += Vectors.Normalize(last - Sample(Math.Max(0, count - COLLISION_POINT_ACCURACY))) * halfWidth;

        area.Clear();
        var step = Math.Min(COLLISION_POINT_ACCURACY, count / 3);
        var current = first;
        var border = Border(Sample(1) - first, halfWidth);
        for (var cut = step; cut + 1 < count; cut += step)
        {
            var next = Sample(cut);
            var nextBorder = Border(Sample(cut + 1) - next, halfWidth);
            area.Add(CreateQuadrilateral(current + offset, next + offset, border, nextBorder));
            current = next;
            border = nextBorder;
        }

        var behindEnd = _to + COLLISION_POINT_ACCURACY * SampleSpacing / _spline.Length;
        var continues = behindEnd <= SPLINE_END_TF;

        // Measured from the road's end, not the cap's: a cap longer than the look-ahead would flip the last edge.
        var endBorder = Border(continues ? _spline.PositionAt(behindEnd) - Sample(count - 1) : last - current, halfWidth);
        area.Add(CreateQuadrilateral(current + offset, last + offset, continues ? border : endBorder, endBorder));
    }

    private Vector3 Sample(int index) => _spline.PositionAt(Floats.Lerp(_from, _to, index / (SampleCount - 1f)));

    /// <summary>From the centre line to the left edge.</summary>
    private static Vector3 Border(Vector3 direction, float halfWidth) => Vectors.Normalize(Vector3.Cross(direction, Vectors.Up)) * halfWidth;

    private static Quadrilateral CreateQuadrilateral(Vector3 origin, Vector3 next, Vector3 border, Vector3 nextBorder)
    {
        var forward = Vectors.Normalize(next - origin);
        var left = Vectors.Normalize(border);
        var nextLeft = Vectors.Normalize(nextBorder);
        return new Quadrilateral(
            origin + border, origin - border, next + nextBorder, next - nextBorder,
            forward, forward, nextLeft, left, -forward, -forward, -nextLeft, -left);
    }
}
