/*
 * Checks a manager that keeps a separate pool of copies for each scene object used as a template.
 * Pools appear as children of _root, so tests count those children to see how many exist. Destroy
 * returns a copy to its pool, and the next Instantiate of the same template hands it out again.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Quendel.Tests.Pools;

public sealed class SceneObjectPoolManagerTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly SceneObject _root = new("Pools");
    private readonly SceneObject _tree = new("Tree");
    private readonly SceneObjectPoolManager _manager;

    public SceneObjectPoolManagerTests() => _manager = new SceneObjectPoolManager(_root.Transform);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_freed_instance_is_deactivated_and_reused()
    {
        var copy = _manager.Instantiate(_tree);
        var pool = Assert.Single(_root.Children);
        Assert.Equal($"Tree_{_tree.Id}_Pool", pool.Name);

        _manager.Destroy(copy);
        // A repeated return must have no effect; otherwise the InstantiateInactive call below
        // would hand out the copy already in use.
        _manager.Destroy(copy);
        Assert.False(copy.IsActive);
        Assert.Same(pool, copy.Parent);

        var forest = new SceneObject("Forest");
        Assert.Same(copy, _manager.Instantiate(_tree, new Vector3(1, 2, 3), Quaternion.Identity, forest.Transform));
        Assert.True(copy.IsActive);
        Assert.Same(forest, copy.Parent);
        Assert.Equal(new Vector3(1, 2, 3), copy.Transform.Position);
        Assert.NotSame(copy, _manager.InstantiateInactive(_tree));
    }

    [Fact]
    public void A_destroyed_free_instance_is_skipped()
    {
        _manager.Populate(_tree, 2);
        var waiting = _root.Children[0].Children.ToList();
        // Destroying a waiting copy behind the pool's back must not surface later: the next
        // request skips it, and the one after gets a new copy.
        EngineObject.DestroyNow(waiting[0]);

        Assert.Same(waiting[1], _manager.Instantiate(_tree));
        Assert.False(EngineObject.IsMissing(_manager.Instantiate(_tree)));
    }

    [Fact]
    public void Returns_components_and_adds_missing_ones()
    {
        var leaf = new SceneObject("Leaf").AddComponent<Leaf>();

        var copy = _manager.Instantiate(leaf)!;
        _manager.Destroy(copy);

        Assert.NotSame(leaf, copy);
        Assert.Same(copy, _manager.Instantiate(leaf));

        // The tree has no Leaf, so the pool has to add one to the copy.
        var bare = new ComponentPool<Leaf>(_tree, _root.Transform);
        Assert.NotNull(bare.Get());
    }

    [Fact]
    public void A_component_requested_from_a_plain_pool_is_looked_up()
    {
        var leaf = new SceneObject("Leaf").AddComponent<Leaf>();
        // This creates a plain pool for the owner. The component request below shares it and looks
        // the leaf up on the copy, but filling a list of components from it fails.
        _manager.Instantiate(leaf.Owner);

        Assert.NotNull(_manager.Instantiate(leaf));
        Assert.Single(_root.Children);
        Assert.Throws<InvalidCastException>(() => _manager.Populate(leaf, new List<Leaf>()));
    }

    [Fact]
    public void Starts_afresh_after_it_was_cleared()
    {
        var waiting = _manager.Instantiate(_tree);
        _manager.Destroy(waiting);

        _manager.Clear();
        // The destroyed copies and pool are checked only after a frame has run.
        _test.Run();

        Assert.True(EngineObject.IsMissing(waiting));
        Assert.Empty(_root.Children);
        Assert.NotNull(_manager.Instantiate(_tree));
        Assert.Single(_root.Children);
    }

    private sealed class Leaf : Component;
}
