using System.Runtime.InteropServices;
using Korvex.Engine.Entities;
using Korvex.Engine.Physics;

namespace Korvex.Vantor.System.Entities;

/// <summary>
/// Raycasts against the entities' current transforms. An entity hit by several rays is reported for the first one. The
/// result is valid until the next call.
/// </summary>
public sealed class EcsRaycasts
{
    private readonly EntityWorld _world = EntityWorld.Default;
    private readonly List<RayHit> _hits = [];
    private readonly List<RaycastResult> _resultsCachedList = [];

    /// <param name="rays">The start and end point of each ray.</param>
    /// <param name="onlyFirstHit">Each ray ends at the first entity.</param>
    public IReadOnlyList<RaycastResult> Raycast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit)
    {
        _world.Colliders.Raycast(CollectionsMarshal.AsSpan(rays), onlyFirstHit, _hits);
        _resultsCachedList.Clear();
        foreach (var hit in _hits) _resultsCachedList.Add(new RaycastResult(hit.Entity, hit.Position, hit.Normal, hit.Ray));
        return _resultsCachedList;
    }
}

/// <summary>An entity hit by a ray.</summary>
public readonly record struct RaycastResult(Entity Entity, Vector3 HitPosition, Vector3 HitSurfaceNormal, int HitRayIndex);
