using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Physics;

namespace Korvex.Vantor.System.Entities;

/// <summary>
/// Finds the entities on the way of rays, as they stand now. Of several rays the first one that meets an entity counts. The
/// result holds until the next call.
/// </summary>
public sealed class EcsRaycasts
{
    private readonly EntityWorld _world = EntityWorld.Default;
    private readonly List<RayHit> _hits = [];
    private readonly List<RaycastResult> _resultsCachedList = [];

    /// <param name="rays">Each from one place to another.</param>
    /// <param name="onlyFirstHit">Each ray ends at the first entity.</param>
    public IReadOnlyList<RaycastResult> Raycast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit)
    {
        _world.Colliders.Raycast(CollectionsMarshal.AsSpan(rays), onlyFirstHit, _hits);
        _resultsCachedList.Clear();
        foreach (var hit in _hits) _resultsCachedList.Add(new RaycastResult(hit.Entity, hit.Position, hit.Normal, hit.Ray));
        return _resultsCachedList;
    }
}

/// <summary>An entity that a ray met.</summary>
public readonly record struct RaycastResult(Entity Entity, Vector3 HitPosition, Vector3 HitSurfaceNormal, int HitRayIndex);
