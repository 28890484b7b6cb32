/*
 * Recomputes world matrices down the hierarchy when a transform or parent is set. Attach and
 * Detach keep the Children lists and the _parents map in step with ChildOf. UpdateWorldTransform
 * reads both: the map to find the matrix above, the lists to recurse downwards.
 */
using System.Numerics;

namespace Korvex.Engine.Entities;

/// <summary>Keeps <see cref="LocalToWorld"/> and <see cref="Children"/> up to date when a transform or parent changes.</summary>
internal sealed class EntityPlacement
{
    private readonly EntityWorld _world;
    /// <summary>
    /// The parent under which each child is listed. Attach needs it because ChildOf already holds
    /// the new parent when the callback runs.
    /// </summary>
    private readonly Dictionary<Entity, Entity> _parents = [];

    public EntityPlacement(EntityWorld world)
    {
        _world = world;
        world.Observe<EntityTransform>(UpdateWorldTransform, _ => { });
        world.Observe<ChildOf>(Attach, Detach);
        world.Observe<Children>(_ => { }, DetachChildren);
    }

    private void UpdateWorldTransform(Entity entity)
    {
        var local = _world.Has<EntityTransform>(entity)
            ? _world.Get<EntityTransform>(entity)
            : new EntityTransform(Vector3.Zero, Quaternion.Identity);
        var matrix = Matrix4x4.CreateScale(local.Scale) * Matrix4x4.CreateFromQuaternion(local.Rotation);
        matrix.Translation = local.Position;
        var rotation = local.Rotation;

        if (_parents.TryGetValue(entity, out var parent) && _world.Has<LocalToWorld>(parent))
        {
            ref readonly var above = ref _world.Get<LocalToWorld>(parent);
            matrix *= above.Matrix;
            rotation = above.Rotation * rotation;
        }

        // Stored before the recursion, because the children read it. Under an unrotated, unscaled
        // parent at x = 10, a child at local x = 2 lands at 12.
        _world.Set(entity, new LocalToWorld(matrix, rotation));
        if (!_world.Has<Children>(entity)) return;

        var children = _world.Get<Children>(entity).List;
        for (var i = 0; i < children.Count; i++)
            UpdateWorldTransform(children[i]);
    }

    private void Attach(Entity child)
    {
        var parent = _world.Get<ChildOf>(child).Parent;
        if (_parents.TryGetValue(child, out var known))
        {
            if (known == parent) return;
            Detach(child);
        }

        // Walks up to the topmost ancestor. If B is a child of A, parenting A to B goes from B to
        // A and throws; such a loop would make UpdateWorldTransform recurse without end.
        for (var above = parent; ; above = _parents[above])
        {
            if (above == child) throw new ArgumentException($"{child} cannot be a child of its own child {parent}.");
            if (!_parents.ContainsKey(above)) break;
        }

        if (!_world.Has<Children>(parent)) _world.Set(parent, new Children());
        _world.Get<Children>(parent).List.Add(child);
        _parents[child] = parent;
        UpdateWorldTransform(child);
    }

    private void Detach(Entity child)
    {
        if (_parents.Remove(child, out var parent) && _world.Has<Children>(parent))
            _world.Get<Children>(parent).List.Remove(child);
    }

    // Destroying a parent only detaches its children; they stay where they are.
    private void DetachChildren(Entity parent)
    {
        var children = _world.Get<Children>(parent).List;
        // Each removal calls Detach, which takes the child off this list, so the loop ends.
        while (children.Count > 0)
            _world.Remove<ChildOf>(children[^1]);
    }
}
