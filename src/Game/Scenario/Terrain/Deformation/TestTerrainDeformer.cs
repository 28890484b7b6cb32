/*
 * Creates an entity with a mesh modifier at start, copies the object's local transform to it
 * whenever the two differ, and destroys it with the object.
 */
using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>A terrain modifier for development scenes that follows its object's local transform.</summary>
public sealed class TestTerrainDeformer : Component
{
    [Authored] private Mesh _mesh = null!;
    [Authored] private Material _material = null!;

    /// <summary>Requests a rebuild whenever the modifier moved. Without it, other code has to.</summary>
    [Authored] private bool _rebuildsTerrain;

    private Entity _entity;

    private static EntityWorld World => EntityWorld.Default;

    private EntityTransform LocalTransform => new(Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale);

    protected override void OnStarted()
    {
        _entity = World.Create();
        // The id comes from the system's registry, which is cleared when the system is disposed;
        // the modifier is then skipped in rebuilds.
        World.Set(_entity, new TerrainModifier(World.System<UpdateTerrainSystem>().GetMeshMaterialId((_mesh, _material))));
        // With all four tags it is drawn into every quadrant, so it can cross tile borders without
        // changing tags.
        World.Set<TopLeftQuadrantTag>(_entity);
        World.Set<TopRightQuadrantTag>(_entity);
        World.Set<BottomLeftQuadrantTag>(_entity);
        World.Set<BottomRightQuadrantTag>(_entity);
        Follow();
    }

    protected override void OnUpdate()
    {
        // Comparing first avoids requesting a rebuild in frames without movement.
        if (World.Exists(_entity) && World.Get<EntityTransform>(_entity) != LocalTransform) Follow();
    }

    protected override void OnDestroyed() => World.Destroy(_entity);

    private void Follow()
    {
        World.Set(_entity, LocalTransform);
        if (_rebuildsTerrain) World.System<UpdateTerrainSystem>().MarkRebuild(Quadrants.All);
    }
}
