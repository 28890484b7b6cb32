using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Korvex.Engine.Splines;

/// <summary>
/// A <see cref="Spline"/>'s polyline in the XZ plane, stored so that queries test several pieces at a time. Terrain shaping makes
/// millions of them while a scenario opens.
/// </summary>
internal sealed class FlatPolyline
{
    // Tiered compilation would optimize the loops below only after most of the work is done.
    private const MethodImplOptions Hot = MethodImplOptions.AggressiveOptimization;

    private static readonly Vector<int> _lanes = Vector<int>.Indices;

    private float[] _x = [];
    private float[] _z = [];
    private int _pieces;

    /// <param name="positions">The samples, of which every one at a multiple of the stride is a vertex.</param>
    public void Build(ReadOnlySpan<Vector3> positions, int stride)
    {
        _pieces = (positions.Length - 1) / stride;
        var size = _pieces + 1 + Vector<float>.Count;
        if (size > _x.Length)
        {
            _x = new float[size * 2];
            _z = new float[size * 2];
        }

        for (var i = 0; i <= _pieces; i++)
        {
            _x[i] = positions[i * stride].X;
            _z[i] = positions[i * stride].Z;
        }

        // A piece that ends at NaN has no distance and is never crossed.
        _x.AsSpan(_pieces + 1, Vector<float>.Count).Fill(float.NaN);
        _z.AsSpan(_pieces + 1, Vector<float>.Count).Fill(float.NaN);
    }

    /// <summary>Returns the last of the pieces that are equally near; -1 if the point is not a number.</summary>
    [MethodImpl(Hot)]
    public int FindNearest(Vector3 point)
    {
        ref var firstX = ref MemoryMarshal.GetArrayDataReference(_x);
        ref var firstZ = ref MemoryMarshal.GetArrayDataReference(_z);
        var (pointX, pointZ) = (new Vector<float>(point.X), new Vector<float>(point.Z));
        var nearest = new Vector<float>(float.MaxValue);
        var found = new Vector<int>(-1);
        for (var i = 0; i < _pieces; i += Vector<float>.Count)
        {
            var fromX = Vector.LoadUnsafe(ref firstX, (nuint)i);
            var fromZ = Vector.LoadUnsafe(ref firstZ, (nuint)i);
            var toX = Vector.LoadUnsafe(ref firstX, (nuint)i + 1);
            var toZ = Vector.LoadUnsafe(ref firstZ, (nuint)i + 1);

            // The same formula as in SplineSamples.FindNearest, which must find the same distance for a single segment.
            var x = toX - fromX;
            var z = toZ - fromZ;
            var squared = x * x + z * z;
            var along = (pointX - fromX) * x + (pointZ - fromZ) * z;
            var fraction = Vector.ConditionalSelect(Vector.GreaterThanOrEqual(along, squared), Vector<float>.One, along / squared);
            fraction = Vector.ConditionalSelect(Vector.LessThanOrEqual(along, Vector<float>.Zero), Vector<float>.Zero, fraction);
            var isAtEnd = Vector.Equals(fraction, Vector<float>.One);
            var offX = Vector.ConditionalSelect(isAtEnd, pointX - toX, pointX - fromX - x * fraction);
            var offZ = Vector.ConditionalSelect(isAtEnd, pointZ - toZ, pointZ - fromZ - z * fraction);
            var distance = offX * offX + offZ * offZ;

            var isNearer = Vector.LessThanOrEqual(distance, nearest);
            nearest = Vector.ConditionalSelect(isNearer, distance, nearest);
            found = Vector.ConditionalSelect(isNearer, _lanes + new Vector<int>(i), found);
        }

        var (piece, best) = (-1, float.MaxValue);
        for (var lane = 0; lane < Vector<float>.Count; lane++)
        {
            if (nearest[lane] > best || (nearest[lane] == best && found[lane] < piece)) continue;
            (piece, best) = (found[lane], nearest[lane]);
        }

        return piece;
    }

    /// <summary>Point-in-polygon test by counting ray crossings.</summary>
    [MethodImpl(Hot)]
    public bool Contains(Vector3 point)
    {
        ref var firstX = ref MemoryMarshal.GetArrayDataReference(_x);
        ref var firstZ = ref MemoryMarshal.GetArrayDataReference(_z);
        var (pointX, pointZ) = (new Vector<float>(point.X), new Vector<float>(point.Z));
        var crossings = Vector<int>.Zero;
        for (var i = 0; i < _pieces; i += Vector<float>.Count)
        {
            var fromX = Vector.LoadUnsafe(ref firstX, (nuint)i);
            var fromZ = Vector.LoadUnsafe(ref firstZ, (nuint)i);
            var toX = Vector.LoadUnsafe(ref firstX, (nuint)i + 1);
            var toZ = Vector.LoadUnsafe(ref firstZ, (nuint)i + 1);
            var spans = Vector.GreaterThan(fromZ, pointZ) ^ Vector.GreaterThan(toZ, pointZ);
            crossings -= spans & Vector.LessThan(pointX, fromX + (toX - fromX) * (pointZ - fromZ) / (toZ - fromZ));
        }

        return (Vector.Sum(crossings) & 1) != 0;
    }
}
