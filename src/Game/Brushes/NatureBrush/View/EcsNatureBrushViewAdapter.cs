/*
 * Keeps one entity per nature prop and finds props by line, sphere or box. Creating and destroying
 * a prop updates two maps together, id to entity and entity to id. Queries cast into the entity
 * world and translate the hits through the second map, so hits that are not props drop out.
 */
using Korvex.Engine.Entities;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.Entities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;

/// <summary>Shows each nature prop as an entity with a capsule collider.</summary>
public sealed class EcsNatureBrushViewAdapter : EcsAdapterBase, INatureBrushViewAdapter
{
    private readonly Dictionary<NaturePropId, Entity> _entities = [];
    /// <summary>
    /// The reverse of _entities. An entry missing here makes a prop invisible to queries, although
    /// it can still be destroyed by id.
    /// </summary>
    private readonly Dictionary<Entity, NaturePropId> _ids = [];
    private readonly List<NaturePropId> _found = [];
    private readonly List<(Vector3 From, Vector3 To)> _ray = [default];

    public void CreateNaturePropWithCollider(SceneObject template, float colliderRadius, float height, NaturePropData data)
    {
        // Creating an id again replaces its entity. Without this, Add would throw on the duplicate
        // key after the new entity had already been made.
        DestroyNatureProp(data.Id);
        var entity = EntityManager.Copy(GetEntityTemplateFrom(template, isInstantiated: false));
        EntityManager.Set(entity, new EntityTransform(data.Position, Rotations.Euler(data.Rotation), data.Scale));
        AddPhysicsCollider(entity, colliderRadius, height);
        if (Environment.IsScenarioEditor && !ChallengeReach.IncludesProp(data.Position)) Tint(entity, ChallengeReach.UnseenTint);
        _entities.Add(data.Id, entity);
        _ids.Add(entity, data.Id);
    }

    public void DestroyNatureProp(NaturePropId id)
    {
        if (!_entities.Remove(id, out var entity)) return;
        _ids.Remove(entity);
        EntityManager.Destroy(entity);
    }

    /// <summary>Does nothing: props are not tinted when invalid.</summary>
    public void MarkNaturePropInvalid(NaturePropId id)
    {
    }

    public void UnmarkNaturePropInvalid(NaturePropId id)
    {
    }

    /// <summary>
    /// When something is seen, it alone decides, so a structure gives false even if a prop's
    /// collider lies before it. The colliders are asked only when nothing is seen.
    /// </summary>
    public bool IsNaturePropSeen(Vector3 from, Vector3 to) =>
        TryFindSeen(from, to, out var seen) ? _ids.ContainsKey(seen) : TryFindNatureProp(from, to, out _);

    public bool TryFindNatureProp(Vector3 from, Vector3 to, out NaturePropId id)
    {
        if (TryFindSeen(from, to, out var seen) && _ids.TryGetValue(seen, out id)) return true;

        // Flowers and the like are hard to hit exactly.
        _ray[0] = (from, to);
        // Takes all hits, because the first may be neither a prop nor the seen entity. With a
        // house seen, the hits ground, flower, house give the flower, while house, flower give
        // nothing.
        var hits = EcsRaycast.Raycast(_ray, onlyFirstHit: false);
        for (var i = 0; i < hits.Count; i++)
        {
            if (_ids.TryGetValue(hits[i].Entity, out id)) return true;
            if (hits[i].Entity == seen) break;
        }

        id = default;
        return false;
    }

    public List<NaturePropId> TryFindNatureProps(Vector3 from, Vector3 to, float radius) =>
        Collect(EcsColliderCast.SphereColliderCast(from, to, radius));

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, float radius) => TryFindNatureProps(position, position, radius);

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, Vector3 size, Quaternion rotation) =>
        Collect(EcsColliderCast.BoxColliderCast(position, position, size, rotation));

    public override void Dispose()
    {
        foreach (var entity in _ids.Keys) EntityManager.Destroy(entity);
        _ids.Clear();
        _entities.Clear();
        base.Dispose();
    }

    private List<NaturePropId> Collect(IReadOnlyList<ColliderCastResult> hits)
    {
        _found.Clear();
        // Adds one id per matching hit and does not remove repeats.
        for (var i = 0; i < hits.Count; i++)
            if (_ids.TryGetValue(hits[i].HitEntity, out var id)) _found.Add(id);
        return _found;
    }
}
