/*
 * Subscribes to component changes and passes them on to the drawn world. Setting a RenderMesh adds
 * or changes a drawn item through Refresh, and Hide removes it; the other callbacks adjust an item
 * only if TryFind gets a handle for the entity. Components may therefore arrive in any order:
 * Refresh gathers the transform, detail, motion and tint that are already there, and later ones
 * come in through their own callbacks.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>Incrementally mirrors the entities' render components into the <see cref="DrawnWorld"/>.</summary>
internal sealed class EntityDrawing
{
    private readonly EntityWorld _world;
    private readonly DrawnWorld _drawn;

    // Handle in the drawn world + 1 for each entity index; 0 means not drawn.
    private int[] _handles = new int[64];

    public EntityDrawing(EntityWorld world, DrawnWorld drawn)
    {
        _world = world;
        _drawn = drawn;
        world.Observe<RenderMesh>(Refresh, Hide);
        world.Observe<EntityTint>(entity => Tint(entity, world.Get<EntityTint>(entity).Overlay), entity => Tint(entity, Color.Clear));
        world.Observe<Template>(Hide, _ => { });
        world.Observe<LocalToWorld>(Place, _ => { });
        world.Observe<EntityDetail>(RefreshDetail, _ => { });
        world.Observe<EntityDetailGroup>(RefreshMembers, _ => { });
        // Removal callbacks run while the component is still present, so the second one asks only
        // about the parents; IsMoving would still find the tag.
        world.Observe<Moving>(entity => Mark(entity, true), entity => Mark(entity, IsParentMoving(entity)));
        // The old ChildOf is still readable during its removal, so only the entity's own Moving
        // tag counts then.
        world.Observe<ChildOf>(entity => Mark(entity, IsMoving(entity)), entity => Mark(entity, world.Has<Moving>(entity)));
    }

    private void Refresh(Entity entity)
    {
        var renderMesh = _world.Get<RenderMesh>(entity);
        if (renderMesh.Layer == 0 || _world.Has<Template>(entity))
        {
            Hide(entity);
            return;
        }

        var kind = new DrawKind(renderMesh.Mesh, renderMesh.Part, renderMesh.Material, null, renderMesh.Layer, renderMesh.CastsShadow, renderMesh.Bounds);
        if (TryFind(entity, out var handle))
        {
            _drawn.Change(handle, kind);
            return;
        }

        GrowingArray.Reserve(ref _handles, entity.Index + 1);
        var matrix = _world.Has<LocalToWorld>(entity) ? _world.Get<LocalToWorld>(entity).Matrix : Matrix4x4.Identity;
        _handles[entity.Index] = _drawn.Add(kind, matrix, DetailOf(entity), IsMoving(entity)) + 1;
        if (_world.Has<EntityTint>(entity)) Tint(entity, _world.Get<EntityTint>(entity).Overlay);
    }

    private void Hide(Entity entity)
    {
        if (!TryFind(entity, out var handle)) return;
        _drawn.Remove(handle);
        _handles[entity.Index] = 0;
    }

    private void Place(Entity entity)
    {
        if (!TryFind(entity, out var handle)) return;
        _drawn.Place(handle, _world.Get<LocalToWorld>(entity).Matrix);
        // The detail centre is passed in world space, so it must follow the group. EntityPlacement
        // updates a parent before its children, so the group's matrix is already new here.
        if (_world.Has<EntityDetail>(entity)) _drawn.SetDetail(handle, DetailOf(entity));
    }

    private void Tint(Entity entity, Color overlay)
    {
        if (TryFind(entity, out var handle)) _drawn.Tint(handle, overlay);
    }

    private bool IsMoving(Entity entity) => _world.Has<Moving>(entity) || IsParentMoving(entity);

    private bool IsParentMoving(Entity entity) => _world.Has<ChildOf>(entity) && IsMoving(_world.Get<ChildOf>(entity).Parent);

    private void Mark(Entity entity, bool isMoving)
    {
        if (TryFind(entity, out var handle)) _drawn.MarkMoving(handle, isMoving);
        if (!_world.Has<Children>(entity)) return;
        var children = _world.Get<Children>(entity).List;
        // When the tag above it goes away, a child with its own Moving tag stays marked, and so
        // does its subtree.
        for (var i = 0; i < children.Count; i++) Mark(children[i], isMoving || _world.Has<Moving>(children[i]));
    }

    private void RefreshDetail(Entity entity)
    {
        if (TryFind(entity, out var handle)) _drawn.SetDetail(handle, DetailOf(entity));
    }

    /// <summary>
    /// Members that were set before their group had distances got no detail range, so they are
    /// revisited when the group's component is set.
    /// </summary>
    private void RefreshMembers(Entity group)
    {
        if (!_world.Has<Children>(group)) return;
        foreach (var member in _world.Get<Children>(group).Entities)
            RefreshDetail(member);
    }

    private DetailRange? DetailOf(Entity entity)
    {
        if (!_world.Has<EntityDetail>(entity)) return null;

        var (group, mask) = _world.Get<EntityDetail>(entity);
        if (!_world.Has<EntityDetailGroup>(group)) return null;

        var (levels, center) = _world.Get<EntityDetailGroup>(group);
        var matrix = _world.Has<LocalToWorld>(group) ? _world.Get<LocalToWorld>(group).Matrix : Matrix4x4.Identity;
        return new DetailRange(levels, mask, Vector3.Transform(center, matrix));
    }

    private bool TryFind(Entity entity, out int handle)
    {
        // An index past the array or a stored 0 gives -1, which means not drawn; a stored 1 is
        // handle 0.
        handle = entity.Index < _handles.Length ? _handles[entity.Index] - 1 : -1;
        return handle >= 0;
    }
}
