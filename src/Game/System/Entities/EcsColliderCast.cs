using Korvex.Engine.Entities;
using Korvex.Engine.Physics;

namespace Korvex.Vantor.System.Entities;

/// <summary>Sweeps a shape against the entities' current transforms. The result is valid until the next call.</summary>
public sealed class EcsColliderCast
{
    private readonly EntityWorld _world = EntityWorld.Default;
    private readonly List<RayHit> _hits = [];
    private readonly List<ColliderCastResult> _results = [];

    public IReadOnlyList<ColliderCastResult> SphereColliderCast(Vector3 start, Vector3 end, float radius)
    {
        _world.Colliders.SphereCast(start, end, radius, _hits);
        return Collect();
    }

    /// <summary>The box keeps its rotation during the sweep.</summary>
    public IReadOnlyList<ColliderCastResult> BoxColliderCast(Vector3 start, Vector3 end, Vector3 size, Quaternion rotation)
    {
        _world.Colliders.BoxCast(start, end, size, rotation, _hits);
        return Collect();
    }

    private List<ColliderCastResult> Collect()
    {
        _results.Clear();
        foreach (var hit in _hits) _results.Add(new ColliderCastResult(hit.Entity, hit));
        return _results;
    }
}

/// <summary>An entity hit by a shape cast.</summary>
public readonly record struct ColliderCastResult(Entity HitEntity, RayHit CastHit);
