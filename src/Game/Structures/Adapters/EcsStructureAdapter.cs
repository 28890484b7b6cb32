using Korvex.Engine.Entities;
using Korvex.Engine.Physics;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Entities;
using Korvex.Vantor.Utilities.Materials;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Structures.Adapters;

/// <summary>Displays each placed structure as an entity with a box collider of its plot's size.</summary>
public sealed class EcsStructureAdapter(StructuresGlobalConfig globalConfig) : EcsAdapterBase, IStructureViewAdapter
{
    /// <summary>In metres.</summary>
    private const float PlotMargin = 0.1f;

    private static readonly ILogger _logger = LoggerProvider.Get<EcsStructureAdapter>();

    private readonly Dictionary<StructureId, Entity> _entities = [];
    private readonly Dictionary<Entity, StructureId> _structureIds = [];
    private readonly Dictionary<(Material Original, CollisionReason Reason), Material> _tintedMaterials = [];
    private readonly List<StructureRaycastResult> _raycastResults = [];
    private readonly List<StructureColliderCastResult> _overlapResults = [];
    private readonly List<(Vector3 From, Vector3 To)> _singleRay = [default];

    public void InstantiateStructure(StructureId structureId, StructureConfig config, Vector3 position, Quaternion rotation)
    {
        var key = config.StructureTemplateAssetReference.RuntimeKey;
        if (Assets.GetFromCache<SceneObject>(key) is not { } template)
        {
            _logger.Error("Could not get structure prefab asset instance for '{0}' from cache (RuntimeKey: {1})", config.Name, key);
            return;
        }

        if (HasStructure(structureId)) throw new ArgumentException($"Structure {structureId} already has an entity.", nameof(structureId));
        var entity = EntityManager.Copy(GetEntityTemplateFrom(template, isInstantiated: false));
        _entities.Add(structureId, entity);
        _structureIds.Add(entity, structureId);
        MoveStructure(structureId, position, rotation);
        EntityManager.Set<EcsStructureTag>(entity);
        var size = config.GetSize(globalConfig.TileSizeInMetres);
        AddPhysicsCollider(entity, size);
        if (Environment.IsScenarioEditor && !ChallengeReach.IncludesStructure(position, size, rotation)) Tint(entity, ChallengeReach.UnseenTint);
    }

    public void MoveStructure(StructureId structureId, Vector3 worldPosition, Quaternion rotation)
    {
        var entity = _entities[structureId];
        EntityManager.Set(entity, EntityManager.Get<EntityTransform>(entity) with { Position = worldPosition, Rotation = rotation });
    }

    public void DestroyStructure(StructureId structureId)
    {
        var entity = _entities[structureId];
        _entities.Remove(structureId);
        _structureIds.Remove(entity);
        DestroyWithDescendants(entity);
    }

    public bool HasStructure(StructureId structureId) => _entities.ContainsKey(structureId);

    public void SetStructureInvisible(StructureId structureId) => SetInvisible(_entities[structureId]);

    public void SetStructureVisible(StructureId structureId) => SetVisible(_entities[structureId]);

    public void SetPlacedStructureInvalidShaderFlag(StructureId structureId, CollisionReason reason)
    {
        foreach (var member in GetMembersToTint(structureId, "Invalid"))
        {
            if (!EntityManager.Has<RenderMesh>(member) || EntityManager.Has<ValidMaterialCacheComponent>(member)) continue;
            var mesh = EntityManager.Get<RenderMesh>(member);
            EntityManager.Set(member, new ValidMaterialCacheComponent { Material = mesh.Material });
            EntityManager.Set(member, mesh with { Material = GetTintedMaterial(mesh.Material, reason) });
        }
    }

    public void SetPlacedStructureValidShaderFlag(StructureId structureId)
    {
        foreach (var member in GetMembersToTint(structureId, "Valid"))
        {
            if (!EntityManager.Has<ValidMaterialCacheComponent>(member)) continue;
            var original = EntityManager.Get<ValidMaterialCacheComponent>(member).Material!;
            EntityManager.Set(member, EntityManager.Get<RenderMesh>(member) with { Material = original });
            EntityManager.Remove<ValidMaterialCacheComponent>(member);
        }
    }

    public IReadOnlyList<StructureRaycastResult> RayCast(List<(Vector3 From, Vector3 To)> rays, bool onlyFirstHit)
    {
        _raycastResults.Clear();
        var hits = EcsRaycast.Raycast(rays, onlyFirstHit);
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            if (_structureIds.TryGetValue(hit.Entity, out var id))
                _raycastResults.Add(new StructureRaycastResult(id, hit.HitPosition, hit.HitSurfaceNormal, hit.HitRayIndex));
        }

        return _raycastResults;
    }

    public IReadOnlyList<StructureRaycastResult> RayCast(Vector3 from, Vector3 to)
    {
        _singleRay[0] = (from, to);
        return RayCast(_singleRay, onlyFirstHit: false);
    }

    public bool IsStructureSeen(Vector3 from, Vector3 to) =>
        TryFindSeen(from, to, out var seen) ? _structureIds.ContainsKey(seen) : TryFindSmall(RayCast(from, to), out _);

    public bool TrySimpleRayCast(Vector3 from, Vector3 to, out StructureRaycastResult result)
    {
        var hits = RayCast(from, to);
        for (var i = 0; i < hits.Count; i++)
        {
            result = hits[i];
            if (MeetsModel(_entities[result.HitStructure], from, to)) return true;
        }

        if (TryFindSmall(hits, out result)) return true;

        // A plot's lawn has no model.
        var plots = SphereOverlap(to, PlotMargin);
        result = plots.Count > 0 ? new StructureRaycastResult(plots[0].HitStructure, to, Vectors.Up, 0) : default;
        return plots.Count > 0;
    }

    public bool TrySimpleRayCast(Vector3 from, StructureId to, out StructureRaycastResult result)
    {
        var hits = RayCast(from, EntityManager.Get<EntityTransform>(_entities[to]).Position);
        for (var i = 0; i < hits.Count; i++)
        {
            result = hits[i];
            if (result.HitStructure == to) return true;
        }

        result = default;
        return false;
    }

    public IReadOnlyList<StructureColliderCastResult> SphereOverlap(Vector3 position, float radius) =>
        KeepStructures(EcsColliderCast.SphereColliderCast(position, position, radius));

    public IReadOnlyList<StructureColliderCastResult> BoxOverlap(Vector3 position, Quaternion rotation, Vector3 size) =>
        KeepStructures(EcsColliderCast.BoxColliderCast(position, position, size, rotation));

    /// <summary>Destroys every entity of the world, not only the structures: the area ends with this adapter.</summary>
    public override void Dispose()
    {
        EntityManager.DestroyAll();
        _entities.Clear();
        _structureIds.Clear();
        foreach (var material in _tintedMaterials.Values) EngineObject.Destroy(material);
        _tintedMaterials.Clear();
        base.Dispose();
    }

    /// <summary>Lamps, fences and the like are hard to hit exactly, so their colliders count.</summary>
    private bool TryFindSmall(IReadOnlyList<StructureRaycastResult> hits, out StructureRaycastResult result)
    {
        for (var i = 0; i < hits.Count; i++)
        {
            result = hits[i];
            var size = EntityManager.Get<EntityCollider>(_entities[result.HitStructure]).Size;
            if (MathF.Max(size.X, size.Z) <= globalConfig.TileSizeInMetres) return true;
        }

        result = default;
        return false;
    }

    // Entities generated later, such as fence pieces, are children of the structure but not members of its linked group.
    private void DestroyWithDescendants(Entity entity)
    {
        if (EntityManager.Has<Children>(entity))
        {
            foreach (var child in EntityManager.Get<Children>(entity).Entities.ToArray()) DestroyWithDescendants(child);
        }

        EntityManager.Destroy(entity);
    }

    private IReadOnlyList<Entity> GetMembersToTint(StructureId structureId, string state)
    {
        if (!_entities.TryGetValue(structureId, out var entity)) return [];
        _logger.Debug("Set structure {0} to {1}", structureId, state);
        if (EntityManager.HasBuffer<LinkedGroup>(entity)) return GroupOf(entity);

        _logger.Error("DynamicBuffer not created");
        return [];
    }

    // Shared between structures, so that tinted ones of a kind are still drawn in one batch.
    private Material GetTintedMaterial(Material original, CollisionReason reason)
    {
        if (_tintedMaterials.TryGetValue((original, reason), out var tinted)) return tinted;
        tinted = new Material(original);
        MaterialUtils.SetStructureMaterialInvalidColor(tinted, true, reason);
        return _tintedMaterials[(original, reason)] = tinted;
    }

    private List<StructureColliderCastResult> KeepStructures(IReadOnlyList<ColliderCastResult> hits)
    {
        _overlapResults.Clear();
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            if (_structureIds.TryGetValue(hit.HitEntity, out var id))
                _overlapResults.Add(new StructureColliderCastResult(id, hit.CastHit.Position, hit.CastHit.Normal));
        }

        return _overlapResults;
    }
}
