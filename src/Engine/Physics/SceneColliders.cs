/*
 * Keeps a ColliderTree in step with the active colliders. Moves are only queued, and reading Tree
 * applies them, so several changes between two queries cost one update.
 */
namespace Korvex.Engine.Physics;

/// <summary>The active scene colliders of a host.</summary>
internal sealed class SceneColliders
{
    private readonly ColliderTree _tree = new();
    private readonly List<Collider> _moved = [];

    /// <summary>The tree, after applying all pending moves.</summary>
    public ColliderTree Tree
    {
        get
        {
            foreach (var collider in _moved)
            {
                collider.HasMoved = false;
                collider.Place(collider.Body!);
                _tree.Update(collider.Body!);
            }

            _moved.Clear();
            return _tree;
        }
    }

    public void Add(Collider collider) => _tree.Add(collider.Body!);

    /// <summary>
    /// The caller must check HasMoved first, as Collider.MarkMoved does, or the collider is queued
    /// twice.
    /// </summary>
    public void MarkMoved(Collider collider)
    {
        collider.HasMoved = true;
        _moved.Add(collider);
    }

    public void Remove(Collider collider)
    {
        // A collider left in the queue would be updated after its body had left the tree.
        if (collider.HasMoved) _moved.Remove(collider);
        collider.HasMoved = false;
        _tree.Remove(collider.Body!);
    }
}
