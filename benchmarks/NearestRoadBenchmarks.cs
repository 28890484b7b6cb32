using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Splines;

namespace Korvex.Benchmarks;

/// <summary>A finger moves over a town of 300 roads. Asking the tree has to be 20 times faster than looking at all samples.</summary>
[MemoryDiagnoser]
public class NearestRoadBenchmarks
{
    private const int Roads = 300;

    private readonly Spline[] _roads = new Spline[Roads];
    private readonly SplineTree _tree = new();
    private readonly Vector3[] _fingers = new Vector3[256];
    private int _next;

    [GlobalSetup]
    public void BuildTown()
    {
        var random = new Random(1);
        for (var i = 0; i < Roads; i++)
        {
            var road = new Spline();
            var position = new Vector3(random.Next(-700, 700), 0f, random.Next(-700, 700));
            var heading = random.NextSingle() * MathF.Tau;
            for (var point = 0; point < 8; point++)
            {
                road.Add(position);
                heading += random.NextSingle() - 0.5f;
                position += new Vector3(MathF.Sin(heading), 0f, MathF.Cos(heading)) * 15f;
            }

            _roads[i] = road;
            _tree.Add(road);
        }

        for (var i = 0; i < _fingers.Length; i++)
            _fingers[i] = new Vector3(random.Next(-700, 700), 0f, random.Next(-700, 700));
    }

    [Benchmark(Baseline = true)]
    public Vector3 AllSamples()
    {
        var finger = NextFinger();
        var best = float.MaxValue;
        var nearest = Vector3.Zero;
        foreach (var road in _roads)
        {
            foreach (var sample in road.Samples(0f, 1f))
            {
                var distance = Vector3.DistanceSquared(sample, finger);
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
        _tree.Nearest(NextFinger(), out var place);
        return place.Position;
    }

    [Benchmark]
    public Vector3 TreeWhileOneRoadIsDragged()
    {
        var finger = NextFinger();
        _roads[0][7] = finger;
        _tree.Nearest(finger, out var place);
        return place.Position;
    }

    private Vector3 NextFinger() => _fingers[_next++ % _fingers.Length];
}
