/*
 * Compares ray casts on the engine's entity colliders with the same casts on the physics library's
 * DynamicTree. BuildTown puts each of the 20,000 boxes into both, with equal size and rotation,
 * and prepares 256 rays. Two benchmarks query the library, for the nearest hit and for the
 * candidates, and two query the entity world, for the nearest hit and for all hits. They take
 * their rays in turn from NextRay and reuse the lists for results.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Jitter2.Collision;
using Jitter2.LinearMath;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Benchmarks;

/// <summary>
/// Casts slanted rays, like the camera's, into 20,000 boxes. Budget: 1.5 times the same query on the physics library's own tree.
/// </summary>
[MemoryDiagnoser]
public class RaycastBenchmarks
{
    private const int Boxes = 20_000;
    /// <summary>
    /// Boxes and ray targets lie on a square of this side, which leaves an average of 200 square
    /// units per box.
    /// </summary>
    private const int Side = 2000;

    /// <summary>
    /// The filter rejects each pair, as the benchmarks only query the tree and need no pairs.
    /// </summary>
    private readonly DynamicTree _library = new((_, _) => false);
    private readonly EntityWorld _world = new();
    private readonly List<IDynamicTreeProxy> _candidates = [];
    private readonly List<RayHit> _hits = [];
    private readonly (Vector3 From, Vector3 To)[] _rays = new (Vector3, Vector3)[256];
    private int _next;

    [GlobalSetup]
    public void BuildTown()
    {
        var random = new Random(1);
        for (var i = 0; i < Boxes; i++)
        {
            var position = new Vector3(random.Next(Side), 0f, random.Next(Side));
            var size = new Vector3(4f + random.Next(8), 3f + random.Next(9), 4f + random.Next(8));
            var rotation = Rotations.Euler(0f, random.Next(360), 0f);
            // The library box is placed by its centre, so it is raised by half its height: a box 6
            // high at ground level has its centre at 3.
            _library.AddProxy(new LibraryBox(position + Vectors.Up * (size.Y / 2f), size, rotation), false);

            var entity = _world.Create();
            _world.Set(entity, new EntityTransform(position, rotation));
            _world.Set(entity, EntityCollider.Box(size));
        }

        for (var i = 0; i < _rays.Length; i++)
        {
            var ground = new Vector3(random.Next(Side), 0f, random.Next(Side));
            // The eye is 90 above the ground and 100 away from the target, turned about it by a
            // random angle.
            var eye = ground + Vector3.Transform(new Vector3(0f, 90f, -100f), Rotations.Euler(0f, random.Next(360), 0f));
            // The ray goes a tenth beyond the target and ends at a height of -9, so it passes
            // through the ground level instead of just touching it.
            _rays[i] = (eye, ground + (ground - eye) * 0.1f);
        }
    }

    [Benchmark(Baseline = true)]
    public float LibraryNearest()
    {
        var (from, to) = NextRay();
        // The direction is the whole segment, not a unit vector. The limit of 1 therefore ends the
        // ray at its end point, and the fraction is a share of the segment.
        _library.RayCast(from, to - from, 1f, null, null, out _, out _, out var fraction);
        return fraction;
    }

    [Benchmark]
    public int LibraryCandidates()
    {
        var (from, to) = NextRay();
        // The query appends to the list, so without this the count would include earlier rays.
        _candidates.Clear();
        JVector origin = from, direction = to - from;
        _library.Query(_candidates, origin, direction);
        return _candidates.Count;
    }

    [Benchmark]
    public int EntityNearest()
    {
        _world.Colliders.Raycast([NextRay()], onlyNearest: true, _hits);
        return _hits.Count;
    }

    [Benchmark]
    public int EntityAll()
    {
        _world.Colliders.Raycast([NextRay()], onlyNearest: false, _hits);
        return _hits.Count;
    }

    private (Vector3 From, Vector3 To) NextRay() => _rays[_next++ % _rays.Length];

    /// <summary>
    /// Lets the library's tree hold a box and cast rays at it: the tree uses the bounds to find
    /// candidates and RayCast for the exact test.
    /// </summary>
    private sealed class LibraryBox(Vector3 center, Vector3 size, Quaternion rotation) : IDynamicTreeProxy, IRayCastable
    {
        /// <summary>
        /// The library takes half extents, hence the factor.
        /// </summary>
        private readonly SupportPrimitives.Box _box = SupportPrimitives.CreateBox(size * 0.5f);
        private readonly JVector _center = center;
        private readonly JQuaternion _rotation = rotation;

        public int SetIndex { get; set; } = -1;
        public int NodePtr { get; set; }
        public JVector Velocity => JVector.Zero;

        public JBoundingBox WorldBoundingBox
        {
            get
            {
                // Rotates the box about the origin before moving it to its centre, so the rotation
                // does not shift it. A base of 4 by 4 turned by 45 degrees gets bounds of about
                // 5.7 by 5.7.
                var bounds = Bounds.Around(Vector3.Zero, size).Transformed(Matrix4x4.CreateFromQuaternion(rotation));
                return new JBoundingBox(center + bounds.Min, center + bounds.Max);
            }
        }

        /// <summary>
        /// The narrow phase returns the fraction before the normal, the reverse of this method's
        /// order.
        /// </summary>
        public bool RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda) =>
            NarrowPhase.RayCast(_box, _rotation, _center, origin, direction, out lambda, out normal);
    }
}
