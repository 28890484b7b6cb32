using System.Numerics;
using Korvex.Engine.Entities;

namespace Korvex.Engine.Physics;

/// <summary>
/// Raycasts and sweeps against a world's entities, ignoring templates. Results go into the caller's list, which is cleared first;
/// queries do not allocate, unless there are enough rays to use worker threads.
/// </summary>
public sealed class EntityColliders
{
    private readonly EntityWorld _world;
    private readonly ColliderTree _tree = new();
    private readonly RaycastJob _raycastJob;
    private ColliderBody?[] _bodies = new ColliderBody?[64];
    private long _query;

    internal EntityColliders(EntityWorld world)
    {
        _world = world;
        _raycastJob = new RaycastJob(_tree);
        world.Observe<EntityCollider>(Refresh, Remove);
        world.Observe<LocalToWorld>(Move, _ => { });
        world.Observe<Template>(entity => SetMask(entity, 0), entity => SetMask(entity, -1));
    }

    /// <summary>
    /// Casts line segments. Hits are ordered by ray, then by distance. Each entity is reported once, for the first ray that hits
    /// it.
    /// </summary>
    public void Raycast(ReadOnlySpan<(Vector3 From, Vector3 To)> rays, bool onlyNearest, List<RayHit> hits)
    {
        hits.Clear();
        _query++;
        _raycastJob.Run(rays, onlyNearest);
        for (var ray = 0; ray < rays.Length; ray++)
        {
            foreach (var hit in _raycastJob.HitsOf(ray))
            {
                var body = _bodies[hit.Entity.Index]!;
                if (body.LastQuery == _query) continue;
                body.LastQuery = _query;
                hits.Add(hit with { Ray = ray });
            }
        }
    }

    /// <summary>Finds all entities that a swept sphere touches; an overlap test if from equals to.</summary>
    public void SphereCast(Vector3 from, Vector3 to, float radius, List<RayHit> hits)
    {
        hits.Clear();
        _tree.Sweep(MovingShape.Sphere(from, to, radius), -1, hits);
    }

    /// <summary>Like <see cref="SphereCast"/>, but with an oriented box.</summary>
    public void BoxCast(Vector3 from, Vector3 to, Vector3 size, Quaternion rotation, List<RayHit> hits)
    {
        hits.Clear();
        _tree.Sweep(MovingShape.Box(from, to, size, rotation), -1, hits);
    }

    private void Refresh(Entity entity)
    {
        GrowingArray.Reserve(ref _bodies, entity.Index + 1);

        var collider = _world.Get<EntityCollider>(entity);
        if (_bodies[entity.Index] is { } old && !collider.Fits(old)) Remove(entity);

        var isNew = _bodies[entity.Index] == null;
        var body = _bodies[entity.Index] ??= collider.CreateBody(entity);
        collider.Place(body, _world.Has<LocalToWorld>(entity) ? _world.Get<LocalToWorld>(entity) : LocalToWorld.Origin);
        if (isNew)
        {
            body.LayerMask = _world.Has<Template>(entity) ? 0 : -1;
            _tree.Add(body);
        }
        else
        {
            _tree.Update(body);
        }
    }

    private void Move(Entity entity)
    {
        if (entity.Index >= _bodies.Length || _bodies[entity.Index] is not { } body) return;
        _world.Get<EntityCollider>(entity).Place(body, _world.Get<LocalToWorld>(entity));
        _tree.Update(body);
    }

    private void Remove(Entity entity)
    {
        _tree.Remove(_bodies[entity.Index]!);
        _bodies[entity.Index] = null;
    }

    private void SetMask(Entity entity, int mask)
    {
        if (entity.Index < _bodies.Length && _bodies[entity.Index] is { } body) body.LayerMask = mask;
    }
}
