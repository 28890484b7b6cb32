/*
 * Tests the entity world on its own, without a host: handles, queries, templates and copies, the
 * parent hierarchy, and systems. Each test starts with an empty world, and most changes are
 * checked right after the call, since positions and query results must be current without an
 * update. Wood and Painted are small components for the queries. Painter and Maker are systems
 * that write to a shared static log, from which the order of execution is read.
 */
using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Tests.Entities;

public sealed class EntityWorldTests
{
    private readonly EntityWorld _world = new();

    [Fact]
    public void A_stale_handle_never_refers_to_a_new_entity()
    {
        var old = _world.Create();
        _world.Set(old, new Wood(3));
        _world.Destroy(old);

        var next = _world.Create();

        // The slot is used again, so a handle must carry more than its index for the old one to be
        // recognised as stale.
        Assert.Equal(old.Index, next.Index);
        Assert.False(_world.Exists(old));
        Assert.False(_world.Has<Wood>(next));
        Assert.False(_world.Exists(Entity.None));
        // A stale handle fails loudly in both directions, with a different exception for reading
        // than for writing.
        Assert.Throws<KeyNotFoundException>(() => _world.Get<Wood>(old));
        Assert.Throws<ArgumentException>(() => _world.Set(old, new Wood(1)));
    }

    [Fact]
    public void After_destroying_all_a_second_destroy_is_harmless()
    {
        var first = _world.Create();
        _world.Create();

        _world.DestroyAll();
        // Its entity is already gone; a second removal must leave the count at 0 and not lower it
        // further.
        _world.Destroy(first);

        Assert.Equal(0, _world.Count);
    }

    [Fact]
    public void Queries_match_required_components_and_skip_templates()
    {
        var plain = Make(new Wood(1));
        var painted = Make(new Wood(2));
        _world.Set<Painted>(painted);
        // This entity has no Wood and must stay out of the results although it is painted.
        _world.Set<Painted>(_world.Create());
        var template = Make(new Wood(3));
        _world.MakeTemplate(template);

        Assert.Equal([plain, painted], Find(_world.Query(typeof(Wood))));
        Assert.Equal([painted], Find(_world.Query(typeof(Wood), typeof(Painted))));
        // Templates are left out unless the query asks for Template itself.
        Assert.Equal([template], Find(_world.Query(typeof(Wood), typeof(Template))));

        _world.Remove<Painted>(painted);
        // The query reflects the removal without any update in between.
        Assert.True(_world.Query(typeof(Wood), typeof(Painted)).IsEmpty);
    }

    [Fact]
    public void Modifying_during_iteration_throws_but_iterating_a_copy_works()
    {
        for (var i = 0; i < 4; i++)
            Make(new Wood(i));
        var query = _world.Query(typeof(Wood));

        // Destroying a matching entity changes the set that the loop is walking through, which has
        // to end in an exception instead of skipped entities.
        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var entity in query)
                _world.Destroy(entity);
        });

        var copy = new List<Entity>();
        // The list is independent of the query, so whatever entities remain can be destroyed while
        // it is walked.
        query.CopyTo(copy);
        copy.ForEach(_world.Destroy);
        Assert.True(query.IsEmpty);
    }

    [Fact]
    public void Copying_a_root_copies_its_group_and_remaps_references()
    {
        var root = _world.Create();
        var door = _world.Create();
        _world.Set(root, new EntityTransform(Vector3.Zero, Quaternion.Identity));
        _world.Set(door, new EntityTransform(Vectors.Right, Quaternion.Identity));
        _world.Set(door, new ChildOf(root));
        // The group lists the root itself first, which puts the door at index 1 in the original
        // and in the copy.
        _world.Set(root, new LinkedGroup(root, door));
        _world.MakeTemplate(root);

        var copy = _world.Copy(root);
        _world.Set(copy, new EntityTransform(new Vector3(10f, 0f, 0f), Quaternion.Identity));

        var copiedDoor = _world.Get<LinkedGroup>(copy).Members[1];
        Assert.NotEqual(door, copiedDoor);
        // The door's parent must be the copied root; a reference carried over unchanged would
        // still point at the template.
        Assert.Equal(copy, _world.Get<ChildOf>(copiedDoor).Parent);
        Assert.Equal([copiedDoor], _world.Get<Children>(copy).Entities);
        // The copy stands at 10 and the door 1 to its right, hence 11; the original door keeps its
        // place.
        Assert.Equal(new Vector3(11f, 0f, 0f), _world.Get<LocalToWorld>(copiedDoor).Position);
        Assert.Equal(Vectors.Right, _world.Get<LocalToWorld>(door).Position);
        // Copies of a template are ordinary entities, otherwise queries would skip them.
        Assert.False(_world.Has<Template>(copiedDoor));

        // Destroying a root takes its linked group with it, but only the copy's own members.
        _world.Destroy(copy);
        Assert.False(_world.Exists(copiedDoor));
        Assert.True(_world.Exists(door));
    }

    [Fact]
    public void A_child_follows_its_parent_at_once()
    {
        var parent = Place(new Vector3(0f, 0f, 10f), Rotations.Euler(0f, 90f, 0f), 2f);
        var child = Place(new Vector3(0f, 0f, 3f), Quaternion.Identity, 1f);

        _world.Set(child, new ChildOf(parent));
        // The child's 3 forward are doubled by the scale to 6, turned from z to x by the 90
        // degrees, and added to the parent's 10 on z.
        AssertNear(new Vector3(6f, 0f, 10f), child);

        _world.Set(parent, new EntityTransform(Vector3.Zero, Quaternion.Identity));
        // With the parent at the origin, unrotated and at scale 1, the child's local position is
        // also its world position.
        AssertNear(new Vector3(0f, 0f, 3f), child);

        // There is no linked group here, so the child survives its parent, keeps its place and
        // loses the link.
        _world.Destroy(parent);
        AssertNear(new Vector3(0f, 0f, 3f), child);
        Assert.False(_world.Has<ChildOf>(child));
    }

    [Fact]
    public void An_entity_cannot_be_parented_to_its_own_child()
    {
        var parent = Place(Vector3.Zero, Quaternion.Identity, 1f);
        var child = Place(Vector3.Zero, Quaternion.Identity, 1f);
        _world.Set(child, new ChildOf(parent));

        // The link would close a cycle, in which neither position could be worked out.
        Assert.Throws<ArgumentException>(() => _world.Set(parent, new ChildOf(child)));
    }

    [Fact]
    public void Systems_run_in_their_order_and_only_when_there_is_work()
    {
        // Registered before the others but run last, because systems run by their Order and not by
        // registration. The action runs once and is then gone.
        _world.System<CommandSystem>().Add(world => Log(world, "end"));
        var painter = _world.System<Painter>();
        _world.System<Maker>();
        Assert.Same(painter, _world.System<Painter>());

        _world.Update();
        // There is no Wood yet, so the painter is skipped; the maker has no query and runs
        // regardless.
        Assert.Equal(["make", "end"], Logged());

        Make(new Wood(1));
        _world.Update();
        Assert.Equal(["make", "end", "make", "paint"], Logged());

        _world.Stop();
        // Stopping performs one more update, then tells the systems that they are being destroyed
        // and empties the world.
        Assert.Equal(["make", "end", "make", "paint", "make", "paint", "painter leaves"], Logged());
        Assert.Equal(0, _world.Count);
    }

    [Fact]
    public void Iterating_and_moving_allocate_nothing()
    {
        for (var i = 0; i < 100; i++)
            _world.Set(Place(Vector3.Zero, Quaternion.Identity, 1f), new Wood(i));
        var query = _world.Query(typeof(Wood));
        // The first pass gets one-time allocations out of the way, so that the measurement below
        // sees only the repeated cost.
        MoveAll();

        Assert.Equal(0, Allocations.Of(MoveAll));

        void MoveAll()
        {
            foreach (var entity in query)
            {
                var place = _world.Get<EntityTransform>(entity);
                // Replacing a component that the entity already has does not change which entities
                // match, so it is allowed inside the loop.
                _world.Set(entity, place with { Position = place.Position + Vectors.Up });
            }
        }
    }

    private static readonly List<string> _log = [];

    /// <summary>
    /// The log is static because the nested systems have no reference to the test. xUnit calls this
    /// constructor before each test, and the tests of one class run one after another.
    /// </summary>
    public EntityWorldTests() => _log.Clear();

    private static string[] Logged() => [.. _log];

    private static void Log(EntityWorld _, string entry) => _log.Add(entry);

    private Entity Make(Wood wood)
    {
        var entity = _world.Create();
        _world.Set(entity, wood);
        return entity;
    }

    private Entity Place(Vector3 position, Quaternion rotation, float scale)
    {
        var entity = _world.Create();
        _world.Set(entity, new EntityTransform(position, rotation, scale));
        return entity;
    }

    private static List<Entity> Find(EntityQuery query)
    {
        var found = new List<Entity>();
        query.CopyTo(found);
        return found;
    }

    private void AssertNear(Vector3 expected, Entity entity) =>
        Assert.True(Vector3.Distance(expected, _world.Get<LocalToWorld>(entity).Position) < 0.0001f);

    private readonly record struct Wood(int Rings);

    private readonly record struct Painted;

    private sealed class Painter : EntitySystem
    {
        public override int Order => SystemOrder.Appearance;

        /// <summary>
        /// A system with a query is updated only while the query has a match.
        /// </summary>
        protected override EntityQuery CreateQuery() => World.Query(typeof(Wood));

        protected override void OnUpdate() => Log(World, "paint");

        protected override void OnDestroyed() => Log(World, "painter leaves");
    }

    private sealed class Maker : EntitySystem
    {
        public override int Order => SystemOrder.Generation;

        /// <summary>
        /// Null means that there is no condition, so the system runs in each update.
        /// </summary>
        protected override EntityQuery? CreateQuery() => null;

        protected override void OnUpdate() => Log(World, "make");
    }
}
