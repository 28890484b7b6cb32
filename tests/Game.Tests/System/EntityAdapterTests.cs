/*
 * Checks what EcsAdapterBase offers its subclasses: turning scene objects into entity templates,
 * hiding and showing entities, and creating colliders that rays and shapes can hit. The nested
 * Adapter makes the protected members callable. Entities live in the default EntityWorld, which
 * the tests inspect directly.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Utilities;
using Korvex.Vantor.System.Entities;

namespace Korvex.Vantor.Tests.System;

public sealed class EntityAdapterTests : IDisposable
{
    private readonly TestHost _test = TestHost.OfContent("Gallery");
    private readonly Adapter _adapter = new();

    private static EntityWorld World => EntityWorld.Default;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_house_is_converted_once_and_its_copies_are_scenery()
    {
        var house = _test.Load<SceneObject>("House_Windmill")!;
        var template = _adapter.TemplateOf(house);
        Assert.Equal(template, _adapter.TemplateOf(house));
        Assert.True(World.Has<Template>(template));

        // A copy loses the Template mark but keeps ScheduledToFreeze on its members, and the next
        // World.Update turns that into frozen scenery. The template itself stays scheduled, so
        // that later copies start out the same way.
        var copy = World.Copy(template);

        Assert.False(World.Has<Template>(copy));
        Assert.Null(house.GetComponent<AddFrozenTagOnConvert>());
        var members = World.Get<LinkedGroup>(copy).Members;
        Assert.All(members, static member => Assert.True(World.Has<ScheduledToFreeze>(member)));

        World.Update();

        // Makes sure there is at least one rendered member; without one the next check would pass
        // on an empty list.
        Assert.Contains(members, World.Has<RenderMesh>);
        Assert.All(members.Where(World.Has<RenderMesh>), static member => Assert.NotEqual(default, World.Get<FrozenScenery>(member).Scene));
        Assert.DoesNotContain(members, World.Has<ScheduledToFreeze>);
        Assert.True(World.Has<ScheduledToFreeze>(template));
        // Counted relative to the state before, as the world also holds the copy, which outlives
        // the adapter.
        var before = World.Count;
        _adapter.Dispose();
        Assert.True(World.Count < before);
        Assert.False(World.Exists(template));
        Assert.True(World.Exists(copy));
    }

    [Fact]
    public void An_object_of_the_scene_is_converted_itself_and_stays_where_it_is()
    {
        var shed = new SceneObject("Shed");
        shed.Transform.Position = new Vector3(3, 0, 4);

        // With isInstantiated the object itself receives the conversion component and stays active
        // in place, whereas the loaded house above was left without that component.
        var template = _adapter.TemplateOf(shed, isInstantiated: true);

        Assert.NotNull(shed.GetComponent<AddFrozenTagOnConvert>());
        Assert.True(shed.IsActive);
        Assert.Equal(new Vector3(3, 0, 4), shed.Transform.Position);
        _adapter.OnPlayModeChange(PlayModeChangeUtils.PlayModeStateChange.EnteredPlayMode);
        Assert.True(World.Exists(template));
        // Leaving play mode destroys the template; entering it just before did not.
        _adapter.OnPlayModeChange(PlayModeChangeUtils.PlayModeStateChange.ExitingPlayMode);
        Assert.False(World.Exists(template));
    }

    [Fact]
    public void A_collider_makes_its_entity_kinematic_until_that_is_switched_off()
    {
        var bodies = World.Query([.. EcsExtensions.KinematicComponents]);
        var box = _adapter.Box(Vector3.One, Vector3.Zero);
        Assert.False(bodies.IsEmpty);

        // Removes the kinematic components but not the collider, so the ray below still hits the
        // box.
        World.SetKinematic(box, false);

        Assert.All(EcsExtensions.KinematicComponents, static type => Assert.True(World.Query(type).IsEmpty));
        Assert.Equal([(box, 0)], Hits((new(-5, 0.5f, 0), new(5, 0.5f, 0))));
    }

    [Fact]
    public void Hiding_twice_and_showing_once_restores_the_layers()
    {
        var copy = World.Copy(_adapter.TemplateOf(_test.Load<SceneObject>("House_Windmill")!));
        int[] LayersNow() => [.. World.Get<LinkedGroup>(copy).Members.Where(World.Has<RenderMesh>).Select(static m => World.Get<RenderMesh>(m).Layer)];
        var layers = LayersNow();
        Assert.NotEmpty(layers);

        _adapter.Hide(copy);
        // The second call finds the layers already at 0. It must not store those as the ones to
        // restore, or Show would leave the copy hidden.
        _adapter.Hide(copy);
        Assert.All(LayersNow(), static layer => Assert.Equal(0, layer));

        _adapter.Show(copy);
        Assert.Equal(layers, LayersNow());
    }

    [Fact]
    public void Colliders_start_at_ground_level_and_are_hit_in_the_same_frame()
    {
        var box = _adapter.Box(new Vector3(2, 4, 2), new Vector3(10, 0, 0));
        var tree = World.Create();
        // The scale of 2 applies to the capsule as well: a height of 3 reaches up to 6, which the
        // ray at 5.9 relies on.
        World.Set(tree, new EntityTransform(new Vector3(20, 0, 0), Quaternion.Identity, 2));
        _adapter.Capsule(tree, 0.5f, 3);

        // The box stands on its position and spans y 0 to 4, so ray 0 at 4.1 passes over it and
        // ray 1 at 3.9 hits. No World.Update is needed between creating a collider and casting.
        Assert.Equal([(box, 1), (tree, 2)], Hits((new(10, 4.1f, -9), new(10, 4.1f, 9)), (new(10, 3.9f, -9), new(10, 3.9f, 9)), (new(20, 5.9f, -9), new(20, 5.9f, 9))));
        // Both rays cross the box, but an entity is reported once, with the index of the first ray
        // that hits it.
        Assert.Equal([(box, 0)], Hits((new(0, 1, 0), new(15, 1, 0)), (new(0, 2, 0), new(15, 2, 0))));
        Assert.Equal([tree], _adapter.Casts.SphereColliderCast(new(20, 1, -9), new(20, 1, 9), 1).Select(static hit => hit.HitEntity));
        // Start and end are equal, so this tests a box at rest. The turn lays its long z side
        // along x, where from x 15 it reaches both the box at 10 and the tree at 20. Sorting by
        // index keeps the check independent of the order of hits.
        Assert.Equal([box, tree], _adapter.Casts.BoxColliderCast(new(15, 1, 0), new(15, 1, 0), new(1, 1, 12), Rotations.Euler(0, 90, 0)).Select(static hit => hit.HitEntity).Order(Comparer<Entity>.Create(static (a, b) => a.Index - b.Index)));
        Assert.Empty(_adapter.Casts.SphereColliderCast(new(50, 1, -9), new(50, 1, 9), 1));
    }

    private (Entity Entity, int Ray)[] Hits(params (Vector3 From, Vector3 To)[] rays) =>
        [.. _adapter.Rays.Raycast([.. rays], onlyFirstHit: false).Select(static hit => (hit.Entity, hit.HitRayIndex))];

    private sealed class Adapter : EcsAdapterBase
    {
        public EcsRaycasts Rays => EcsRaycast;

        public EcsColliderCast Casts => EcsColliderCast;

        public Entity TemplateOf(SceneObject source, bool isInstantiated = false) => GetEntityTemplateFrom(source, isInstantiated);

        public void Hide(Entity entity) => SetInvisible(entity);

        public void Show(Entity entity) => SetVisible(entity);

        public Entity Box(Vector3 size, Vector3 position) => CreateDynamicCollider(size, position, Quaternion.Identity);

        public void Capsule(Entity entity, float radius, float height) => AddPhysicsCollider(entity, radius, height);
    }
}
