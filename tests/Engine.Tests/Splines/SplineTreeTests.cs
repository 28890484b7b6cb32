/*
 * Tests the nearest-point search of `SplineTree` over many splines against asking each spline in
 * turn. Splines are changed after being added, without telling the tree, so the queries also prove
 * that it notices edits by itself. Distances are compared in the ground plane through `Ground`, as
 * the search ignores height. Random roads come from fixed seeds, which keeps failures repeatable.
 */
using System.Numerics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Tests.Splines;

public sealed class SplineTreeTests
{
    [Fact]
    public void Matches_a_brute_force_search_while_the_splines_change()
    {
        var random = new Random(5);
        var tree = new SplineTree();
        var splines = new List<Spline>();
        for (var i = 0; i < 60; i++)
        {
            splines.Add(RandomRoad(random));
            tree.Add(splines[^1]);
        }

        for (var round = 0; round < 300; round++)
        {
            var changed = splines[random.Next(splines.Count)];
            // Rounds rotate through moving a point, extending, shortening and removing. A guard
            // that fails leaves that round as a query only: a road keeps at least one point, and
            // removal stops at 30 splines.
            switch (round % 4)
            {
                case 0:
                    changed[random.Next(changed.Count)] += Step(random, 300f);
                    break;
                case 1:
                    changed.Add(changed[^1] + Step(random, 40f));
                    break;
                case 2 when changed.Count > 1:
                    changed.RemoveAt(0);
                    break;
                case 3 when splines.Count > 30:
                    Assert.True(tree.Remove(changed));
                    splines.Remove(changed);
                    break;
            }

            var point = Step(random, 1500f) with { Y = 30f };
            var expected = splines.Min(spline => DistanceTo(spline, point));

            Assert.True(tree.Nearest(point, out var place));
            Assert.Equal(expected, Ground(place.Position, point), 3);
            // A removed spline must not be returned any more, and the parameter has to match the
            // position reported with it.
            Assert.Contains(place.Spline, splines);
            Assert.True(Vector3.Distance(place.Position, place.Spline.PositionAt(place.Parameter)) < 0.01f);
        }
    }

    [Fact]
    public void Roads_that_meet_are_equally_near_and_the_last_one_is_taken()
    {
        var tree = new SplineTree();
        var meeting = new Vector3(7.3f, 0f, 11.9f);
        Spline? last = null;
        for (var i = 0; i < 4; i++)
        {
            last = new Spline();
            // Even roads start at the meeting point and odd ones end there. The last has index 3,
            // hence the parameter of exactly 1.
            last.Add(i % 2 == 0 ? meeting : meeting + new Vector3(50f * i, 0f, 31f));
            last.Add(i % 2 == 0 ? meeting + new Vector3(-20f * i, 0f, 77f) : meeting);
            tree.Add(last);
        }

        // All four roads lead towards larger Z, so from 3 units on the other side the meeting
        // point is the nearest place on each. The tie goes to the road added last.
        Assert.True(tree.Nearest(meeting + new Vector3(0f, 0f, -3f), out var place));

        Assert.Same(last, place.Spline);
        Assert.Equal(1f, place.Parameter);
    }

    [Fact]
    public void Without_points_there_is_no_nearest_point()
    {
        var tree = new SplineTree();
        Assert.False(tree.Nearest(Vector3.Zero, out _));

        var empty = new Spline();
        tree.Add(empty);
        Assert.False(tree.Nearest(Vector3.Zero, out _));

        // The spline gets its first point while already in the tree, and a single point is enough
        // to be found.
        empty.Add(Vectors.Right);
        Assert.True(tree.Nearest(Vector3.Zero, out var place));
        Assert.Equal(Vectors.Right, place.Position);
    }

    [Fact]
    public void Queries_during_a_drag_allocate_nothing()
    {
        var random = new Random(3);
        var tree = new SplineTree();
        var dragged = RandomRoad(random);
        tree.Add(dragged);
        for (var i = 0; i < 50; i++)
            tree.Add(RandomRoad(random));
        // One drag before measuring lets buffers grow. The end moves by 60 and back, so after 200
        // steps it is where it started and the measured run repeats the same work.
        Drag();

        Assert.Equal(0, Allocations.Of(Drag));

        void Drag()
        {
            for (var i = 0; i < 200; i++)
            {
                dragged[^1] += new Vector3(i % 2 == 0 ? 60f : -60f, 0f, 0f);
                tree.Nearest(dragged[^1], out _);
            }
        }
    }

    private static Spline RandomRoad(Random random)
    {
        var road = new Spline();
        var position = Step(random, 1000f);
        // Gives 2 to 8 points, as the upper bound of `Next` is exclusive.
        for (var i = random.Next(2, 9); i > 0; i--, position += Step(random, 40f))
            road.Add(position);
        return road;
    }

    /// <summary>
    /// X and Z fall within plus or minus `size`, while Y stays between 0 and 5.
    /// </summary>
    private static Vector3 Step(Random random, float size) =>
        new((random.NextSingle() - 0.5f) * size * 2f, random.NextSingle() * 5f, (random.NextSingle() - 0.5f) * size * 2f);

    private static float DistanceTo(Spline spline, Vector3 point)
    {
        spline.Nearest(point, out var position);
        return Ground(position, point);
    }

    private static float Ground(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));
}
