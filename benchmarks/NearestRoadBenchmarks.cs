/*
 * Compares ways to find the road point nearest to a pointer. BuildTown puts the same 300 random
 * splines into an array and into a SplineTree, then fills a ring of 256 pointers. AllSamples scans
 * the samples of each road as the baseline, while the other two benchmarks ask the tree, one of
 * them after moving a point of the first road. They share the ring through NextPointer, which
 * advances with each query.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine.Splines;

namespace Korvex.Benchmarks;

/// <summary>Nearest-road queries for a pointer over 300 roads. The tree must be 20 times faster than a linear search.</summary>
[MemoryDiagnoser]
public class NearestRoadBenchmarks
{
    private const int Roads = 300;

    private readonly Spline[] _roads = new Spline[Roads];
    private readonly SplineTree _tree = new();
    private readonly Vector3[] _pointers = new Vector3[256];
    private int _next;

    [GlobalSetup]
    public void BuildTown()
    {
        // The fixed seed repeats the same roads and pointers in each run, so results can be
        // compared.
        var random = new Random(1);
        for (var i = 0; i < Roads; i++)
        {
            var road = new Spline();
            var position = new Vector3(random.Next(-700, 700), 0f, random.Next(-700, 700));
            var heading = random.NextSingle() * MathF.Tau;
            for (var point = 0; point < 8; point++)
            {
                road.Add(position);
                // The heading turns by at most half a radian per point and each step is 15 long,
                // so the eight points form a gentle curve of 105 along its chords.
                heading += random.NextSingle() - 0.5f;
                position += new Vector3(MathF.Sin(heading), 0f, MathF.Cos(heading)) * 15f;
            }

            _roads[i] = road;
            _tree.Add(road);
        }

        for (var i = 0; i < _pointers.Length; i++)
            _pointers[i] = new Vector3(random.Next(-700, 700), 0f, random.Next(-700, 700));
    }

    [Benchmark(Baseline = true)]
    public Vector3 AllSamples()
    {
        var pointer = NextPointer();
        var best = float.MaxValue;
        var nearest = Vector3.Zero;
        foreach (var road in _roads)
        {
            foreach (var sample in road.Samples(0f, 1f))
            {
                var distance = Vector3.DistanceSquared(sample, pointer);
                // Squared distances sort like real ones and save the root. On a tie the earlier
                // sample stays.
                if (distance >= best) continue;
                best = distance;
                nearest = sample;
            }
        }

        return nearest;
    }

    [Benchmark]
    public Vector3 Tree()
    {
        _tree.Nearest(NextPointer(), out var place);
        return place.Position;
    }

    [Benchmark]
    public Vector3 TreeWhileOneRoadIsDragged()
    {
        var pointer = NextPointer();
        // Moves the last of the road's eight points after the road was added to the tree, so the
        // query has to deal with a changed road.
        _roads[0][7] = pointer;
        _tree.Nearest(pointer, out var place);
        return place.Position;
    }

    private Vector3 NextPointer() => _pointers[_next++ % _pointers.Length];
}
