/*
 * Checks the static physics queries against colliders on scene objects. A test host lives as long
 * as each test, since xUnit creates and disposes the class once per test. The tests change layers,
 * parents and activity and query again at once, with no frame in between. Unlike the entity casts,
 * these queries take a direction and report the distance to the contact in Fraction.
 */
using System.Numerics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Tests.Physics;

public sealed class PhysicsTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Only_active_objects_on_wanted_layers_are_hit()
    {
        var box = Box("box", new Vector3(0f, 0f, 5f)).Owner;
        Assert.True(Hits());

        box.SetActive(false);
        Assert.False(Hits());
        box.SetActive(true);
        box.Layer = Layers.IgnoreRaycast;
        Assert.False(Hits());
        // A mask of −1 has every bit set, so it includes the layer that the default mask leaves
        // out.
        Assert.True(Hits(-1));
        box.Layer = Layers.Scenery;
        // Layers are numbers, and a mask has the bit of that number set.
        Assert.True(Hits(1 << Layers.Scenery));
        Assert.False(Hits(1 << Layers.Terrain));

        EngineObject.DestroyNow(box);
        Assert.False(Hits());

        static bool Hits(int mask = Layers.DefaultCastMask) => PhysicsQueries.Raycast(Vector3.Zero, Vectors.Forward, out _, layerMask: mask);
    }

    [Fact]
    public void A_collider_follows_its_parents_within_the_frame()
    {
        var parent = new SceneObject("parent");
        var box = Box("box", new Vector3(0f, 0f, 5f));
        box.Owner.SetParent(parent);
        Assert.True(PhysicsQueries.Raycast(Vector3.Zero, Vectors.Forward, out var hit));
        // The unit box at z = 5 has its near face at 4.5.
        Assert.Equal(4.5f, hit.Fraction, 4);

        parent.Transform.LocalScale = new Vector3(1f, 1f, 2f);
        Assert.True(PhysicsQueries.Raycast(Vector3.Zero, Vectors.Forward * 7f, out hit));
        // Doubling the parent's Z moves the centre to 10 and makes the box 2 deep, so its face is
        // at 9. The direction is 7 long and the result is still 9, so its length does not matter.
        Assert.Equal(9f, hit.Fraction, 4);
        Assert.Same(box, hit.Collider);

        // The parent's turn carries the box from +Z to +X.
        parent.Transform.LocalRotation = Rotations.Euler(0f, 90f, 0f);
        Assert.False(PhysicsQueries.Raycast(Vector3.Zero, Vectors.Forward, out hit));
        // A miss clears the hit of the earlier query.
        Assert.Equal(default, hit);
        Assert.True(PhysicsQueries.Raycast(Vector3.Zero, Vectors.Right, out _));
    }

    [Fact]
    public void A_small_buffer_receives_the_nearest_hits()
    {
        // The farthest box is created first, so creation order cannot pass for order by distance.
        for (var i = 5; i > 0; i--)
            Box($"{i}", new Vector3(0f, 0f, i * 3f));
        var hits = new RayHit[3];

        Assert.Equal(3, PhysicsQueries.SphereCastAll(Vector3.Zero, 0.1f, Vectors.Forward, hits, distance: 20f));
        Assert.Equal(["1", "2", "3"], hits.Select(hit => hit.Collider!.Name));
        // The small sphere meets the boxes after 2.4, 5.4 and 8.4, so a distance of 6 reaches two.
        Assert.Equal(2, PhysicsQueries.SphereCastAll(Vector3.Zero, 0.1f, Vectors.Forward, hits, distance: 6f));
    }

    [Fact]
    public void Spheres_and_boxes_find_what_they_touch()
    {
        var trunk = new SceneObject("trunk").AddComponent<CapsuleCollider>();
        trunk.Height = 4f;
        trunk.Center = Vectors.Up * 2f;
        var found = new Collider[50];

        // The trunk's radius is 0.5. A sphere of radius 1 comes within 0.4 of the axis from x =
        // 1.4, but only within 0.6 from 1.6.
        Assert.Equal(1, PhysicsQueries.OverlapSphere(new Vector3(1.4f, 2f, 0f), 1f, found));
        Assert.Same(trunk, found[0]);
        Assert.Equal(0, PhysicsQueries.OverlapSphere(new Vector3(1.6f, 2f, 0f), 1f, found));
        // The sphere's lowest point is at 4.1. The trunk ends at 4, as its height includes the
        // round caps.
        Assert.Equal(0, PhysicsQueries.OverlapSphere(new Vector3(0f, 5.1f, 0f), 1f, found));
        Assert.Equal(1, PhysicsQueries.OverlapBox(new Vector3(1.4f, 2f, 0f), new Vector3(2f), Quaternion.Identity, found));

        var hits = new RayHit[4];
        Assert.Equal(1, PhysicsQueries.SphereCastAll(new Vector3(-9f, 2f, 0f), 1f, Vectors.Right, hits, 20f));
        // The surfaces meet when the centre is at −0.5 − 1 = −1.5, which is 7.5 from the start.
        Assert.Equal(7.5f, hits[0].Fraction, 2);
    }

    /// <summary>
    /// The collider keeps its default size, a unit cube centred on the object.
    /// </summary>
    private static BoxCollider Box(string name, Vector3 position)
    {
        var box = new SceneObject(name);
        box.Transform.Position = position;
        return box.AddComponent<BoxCollider>();
    }
}
