/*
 * Casts rays, spheres and boxes at entities in a world and checks which are hit, where and in what
 * order. House creates an entity with a transform and a box collider, the casts write their
 * results to a shared list, and Entities reads the entities from it. A cast goes from one point to
 * another, and a hit's Fraction is the part of that way covered before the contact. An overlap is
 * tested as a cast whose two points are the same.
 */
using System.Numerics;
using Korvex.Engine.Entities;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Tests.Physics;

public sealed class EntityCollidersTests
{
    /// <summary>
    /// xUnit creates a new instance for each test, so each starts with an empty world.
    /// </summary>
    private readonly EntityWorld _world = new();
    /// <summary>
    /// A cast replaces the previous contents, so results must be read before the next one.
    /// </summary>
    private readonly List<RayHit> _hits = [];

    [Fact]
    public void Casts_see_every_change_at_once()
    {
        var house = House(new Vector3(10f, 0f, 0f));
        Assert.Equal([house], HitAt(10f));

        // No update step runs between a change and the next cast, so the colliders must follow by
        // themselves.
        _world.Set(house, new EntityTransform(new Vector3(40f, 0f, 0f), Quaternion.Identity));
        Assert.Empty(HitAt(10f));
        Assert.Equal([house], HitAt(40f));

        _world.Destroy(house);
        Assert.Empty(HitAt(40f));
    }

    [Fact]
    public void A_box_stands_on_its_origin_and_turns_with_the_entity()
    {
        var house = House(Vector3.Zero);
        // Replaces the box that House has set.
        _world.Set(house, EntityCollider.Box(new Vector3(10f, 4f, 2f)));

        Cast(new(0f, 9f, 0f), new(0f, -1f, 0f));
        Assert.Equal(new Vector3(0f, 4f, 0f), _hits[0].Position);
        Assert.Equal(Vectors.Up, _hits[0].Normal);
        // The way is 10 long and the top is met after 9 − 4 = 5.
        Assert.Equal(0.5f, _hits[0].Fraction, 5);

        // At x = 4 the ray is within the half width of 5. After the quarter turn the long side
        // lies along Z and the box reaches only 1 along X, so the same ray misses.
        Cast(new(4f, 9f, 0f), new(4f, -1f, 0f));
        Assert.Single(_hits);
        _world.Set(house, new EntityTransform(Vector3.Zero, Rotations.Euler(0f, 90f, 0f)));
        Cast(new(4f, 9f, 0f), new(4f, -1f, 0f));
        Assert.Empty(_hits);
    }

    /// <summary>
    /// The capsule's axis ends at a height of 6 and its radius is 0.5. In the third row the ray
    /// passes 0.4 above that end, so it meets the cap at x = −√(0.25 − 0.16) = −0.3. That is 4.7 of
    /// 10 along the way, and the normal is (−0.3, 0.4) / 0.5. A ray that begins inside reports
    /// fraction 0 and a normal against its direction.
    /// </summary>
    [Theory]
    [InlineData(-5, 3, 0, 5, 3, 0, 0.45f, -1, 0, 0)]       // the side
    [InlineData(0, 10, 0, 0, 0, 0, 0.35f, 0, 1, 0)]        // the tip, half a metre above the end of the axis
    [InlineData(-5, 6.4f, 0, 5, 6.4f, 0, 0.47f, -0.6f, 0.8f, 0)]
    [InlineData(0.2f, 3, 0, 9, 3, 0, 0, -1, 0, 0)]         // begins inside
    public void A_capsule_is_round(
        float fromX, float fromY, float fromZ, float toX, float toY, float toZ, float fraction, float nX, float nY, float nZ)
    {
        var tree = House(Vector3.Zero);
        _world.Set(tree, EntityCollider.Capsule(0.5f, 6f));

        Cast(new(fromX, fromY, fromZ), new(toX, toY, toZ));

        Assert.Equal(fraction, _hits[0].Fraction, 3);
        Assert.True(Vector3.Distance(new(nX, nY, nZ), _hits[0].Normal) < 0.01f, $"{_hits[0].Normal}");
    }

    [Fact]
    public void Along_a_ray_the_nearest_comes_first_and_each_entity_once()
    {
        var front = House(new Vector3(10f, 0f, 0f));
        var back = House(new Vector3(30f, 0f, 0f));
        (Vector3, Vector3)[] rays =
        [
            (new(-10f, 1f, 0f), new(5f, 1f, 0f)),       // ends before the houses
            (new(50f, 1f, 0f), new(-10f, 1f, 0f)),
            (new(0f, 1f, 0f), new(50f, 1f, 0f)),
        ];

        _world.Colliders.Raycast(rays, onlyNearest: false, _hits);
        // An entity counts only for the first ray that meets it. Ray 1 comes from the far side and
        // finds both houses, back one first, so nothing is left for ray 2.
        Assert.Equal([(back, 1), (front, 1)], _hits.Select(hit => (hit.Entity, hit.Ray)));

        _world.Colliders.Raycast(rays, onlyNearest: true, _hits);
        // Here each ray stops at its nearest house, so ray 1 no longer claims the front one and
        // ray 2 reports it.
        Assert.Equal([(back, 1), (front, 2)], _hits.Select(hit => (hit.Entity, hit.Ray)));
    }

    [Fact]
    public void Rays_cast_on_worker_threads_keep_their_order()
    {
        var houses = Enumerable.Range(0, 501).Select(i => House(new Vector3(10f * i, 0f, 0f))).ToList();
        // Two identical rays fall on each house, except for a single one on the last.
        var rays = Enumerable.Range(0, 1001).Select(i => (new Vector3(10f * (i / 2), 99f, 0f), new Vector3(10f * (i / 2), -9f, 0f))).ToArray();

        _world.Colliders.Raycast(rays, onlyNearest: false, _hits);

        // Only the first ray of each pair reports its house, so house i belongs to ray 2 × i, in
        // ascending order.
        Assert.Equal(houses.Select((house, i) => (house, 2 * i)), _hits.Select(hit => (hit.Entity, hit.Ray)));
    }

    [Fact]
    public void Sweeps_report_every_hit()
    {
        var first = House(new Vector3(10f, 0f, 0f));
        var second = House(new Vector3(20f, 0f, 0f));
        House(new Vector3(10f, 0f, 20f));

        // The sphere's centre passes 0.5 beside the houses' faces at z = 2, so a radius of 1
        // touches them.
        _world.Colliders.SphereCast(new(0f, 1f, 2.5f), new(30f, 1f, 2.5f), 1f, _hits);
        Assert.Equal([first, second], Entities());
        // The first edge is at x = 8. The sphere reaches it at 8 − √(1 − 0.25) ≈ 7.13, which is
        // about 0.24 of the way.
        Assert.InRange(_hits[0].Fraction, 0.2f, 0.3f);
        Assert.Equal(2f, _hits[0].Position.Z, 2);

        // The sphere's front gets to 7.9, just short of the house at 8.
        _world.Colliders.SphereCast(new(0f, 1f, 0f), new(7f, 1f, 0f), 0.9f, _hits);
        Assert.Empty(_hits);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(45, 0)]
    public void A_box_overlap_is_centred_on_its_point_and_rotated(float heading, int expected)
    {
        House(Vector3.Zero);

        // The house extends to 2 on both axes. The wide box overlaps its corner; the narrow, rotated one does not.
        _world.Colliders.BoxCast(
            new(4f, 1f, 4f), new(4f, 1f, 4f), new Vector3(4.2f, 1f, 4.2f) with { X = heading == 0 ? 4.2f : 0.2f },
            Rotations.Euler(0f, heading, 0f), _hits);

        // The sizes are full edge lengths. The wide box reaches from 4 down to 4 − 2.1 = 1.9 on
        // both axes, past the corner at 2. The narrow one points its long side at that corner but
        // gets only to about 2.44.
        Assert.Equal(expected, _hits.Count);
    }

    [Fact]
    public void A_sphere_without_radius_touches_what_contains_it()
    {
        House(Vector3.Zero);

        // Without radius or movement this asks whether a point is inside: 1.9 is within the half
        // width of 2, and 2.1 is not.
        _world.Colliders.SphereCast(new(1.9f, 1f, 0f), new(1.9f, 1f, 0f), 0f, _hits);
        Assert.Single(_hits);
        _world.Colliders.SphereCast(new(2.1f, 1f, 0f), new(2.1f, 1f, 0f), 0f, _hits);
        Assert.Empty(_hits);
    }

    [Fact]
    public void Templates_are_not_hit_but_their_copies_are()
    {
        var template = House(Vector3.Zero);
        _world.MakeTemplate(template);
        Assert.Empty(HitAt(0f));

        // The copy takes over the template's position and collider, since it is hit at the same
        // place.
        var copy = _world.Copy(template);
        Assert.Equal([copy], HitAt(0f));
    }

    [Fact]
    public void Raycasts_among_thousands_match_a_brute_force_search()
    {
        // The fixed seed gives the same houses and rays in each run.
        var random = new Random(2);
        var houses = new List<(Entity Entity, Vector3 Position)>();
        for (var i = 0; i < 2000; i++)
        {
            var position = new Vector3(random.Next(1000), 0f, random.Next(1000));
            houses.Add((House(position), position));
        }

        for (var i = 0; i < 500; i++)
        {
            // House faces lie at whole numbers, so the added halves keep the ends of a ray, and
            // rays parallel to a face, off them. There, rounding could make the two searches
            // disagree.
            var from = new Vector3(random.Next(1000) + 0.5f, 50f, random.Next(1000) + 0.5f);
            var to = new Vector3(random.Next(1000) + 0.5f, 1f, random.Next(1000) + 0.5f);
            var expected = houses.Where(house => MeetsBox(from, to, house.Position)).Select(house => house.Entity);

            Cast(from, to);

            // The search lists houses as they were created and the cast lists them by distance, so
            // both are sorted to compare only the membership.
            Assert.Equal(expected.OrderBy(e => e.Index), Entities().OrderBy(e => e.Index));
            // Sorting changes nothing only if the hits already ascend by fraction; ties pass
            // because OrderBy is stable.
            Assert.Equal(_hits.OrderBy(hit => hit.Fraction), _hits);
        }
    }

    [Fact]
    public void Casting_allocates_nothing()
    {
        for (var i = 0; i < 100; i++)
            House(new Vector3(i * 5f, 0f, 0f));
        // This unmeasured run lets the hit list grow to its needed capacity, which would otherwise
        // count as an allocation.
        CastAll();

        Assert.Equal(0, Allocations.Of(CastAll));

        void CastAll()
        {
            Cast(new(-9f, 1f, 0f), new(900f, 1f, 0f));
            _world.Colliders.SphereCast(new(0f, 1f, 0f), new(90f, 1f, 0f), 2f, _hits);
            _world.Colliders.BoxCast(new(9f, 1f, 0f), new(9f, 1f, 0f), Vector3.One, Quaternion.Identity, _hits);
        }
    }

    /// <summary>
    /// Clips the way against the box one axis at a time, independently of the collider code. For a
    /// way from x = 0 to 50 and a house at 10, the X axis leaves 0.16 to 0.24. The box is met if
    /// something remains after all three axes.
    /// </summary>
    private static bool MeetsBox(Vector3 from, Vector3 to, Vector3 house)
    {
        float enter = 0f, exit = 1f;
        // These extents must match the box that House sets.
        var min = house - new Vector3(2f, 0f, 2f);
        var max = house + new Vector3(2f, 3f, 2f);
        for (var axis = 0; axis < 3; axis++)
        {
            var way = to[axis] - from[axis];
            // A way parallel to the faces would divide by zero. It either stays between them, so
            // that this axis sets no limit, or misses the box.
            if (way == 0f)
            {
                if (from[axis] < min[axis] || from[axis] > max[axis]) return false;
                continue;
            }

            var first = (min[axis] - from[axis]) / way;
            var second = (max[axis] - from[axis]) / way;
            // The latest entry and the earliest exit count. Starting from 0 and 1 confines them to
            // the way between the points.
            enter = MathF.Max(enter, MathF.Min(first, second));
            exit = MathF.Min(exit, MathF.Max(first, second));
        }

        return enter <= exit;
    }

    /// <summary>
    /// The house reaches 2 to each side of its position and from 0 to 3 above it.
    /// </summary>
    private Entity House(Vector3 position)
    {
        var house = _world.Create();
        _world.Set(house, new EntityTransform(position, Quaternion.Identity));
        _world.Set(house, EntityCollider.Box(new Vector3(4f, 3f, 4f)));
        return house;
    }

    private void Cast(Vector3 from, Vector3 to) => _world.Colliders.Raycast([(from, to)], onlyNearest: false, _hits);

    private IEnumerable<Entity> HitAt(float x)
    {
        Cast(new(x, 99f, 0f), new(x, -9f, 0f));
        return Entities();
    }

    /// <summary>
    /// Copies the entities, so the result stays valid when a later cast overwrites the list.
    /// </summary>
    private Entity[] Entities() => [.. _hits.Select(hit => hit.Entity)];
}
