using Korvex.Engine.Assets;
using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>A fence type: its material, levels of detail and kinds of pieces. It puts the matching components on fence entities.</summary>
public sealed class FenceAsset : DataAsset
{
    /// <summary>The camera distance up to which each level shows; at most eight are used.</summary>
    [Authored] private List<float> _lodLevels = [300, 1000];

    [Authored] private Vector2 _heightRange = new(0, 4);
    [Authored] private Material? _material;

    /// <summary>Puts the pieces at height 0, for a material that lifts them onto the ground.</summary>
    [Authored] private bool _useTerrainHeight;

    [Authored] private bool _hasFillObject;
    [Authored] private FenceFillObject _fenceFillObject = new();
    [Authored] private bool _hasCornerObject;
    [Authored] private FenceCornerObject _fenceCornerObject = new();
    [Authored] private bool _hasRepeatingObject;
    [Authored] private FenceRepeatingObject _fenceRepeatingObject = new();

    /// <summary>Raised after all fences of this type were reset to its plain material.</summary>
    public event Action? Updated;

    /// <summary>The id in <see cref="GenerateFenceJobSystem"/>; -1 before the first use.</summary>
    public int AssetId { get; private set; } = -1;

    public bool HasFillObject => _hasFillObject;

    public bool HasCornerObject => _hasCornerObject;

    public bool HasRepeatingObject => _hasRepeatingObject;

    /// <summary>Creates a tagged fence at height 0. The caller fills its corner buffer.</summary>
    public Entity CreateEntity(EntityWorld world, Vector3 position, Quaternion rotation, int layer)
    {
        var entity = world.Create();
        AttachToEntity(entity, world, position.Y, layer);
        world.Set(entity, new EntityTransform(position with { Y = 0 }, rotation));
        world.Set<GenerateFenceTag>(entity);
        return entity;
    }

    /// <summary>Makes an existing entity a fence without corners.</summary>
    public void AttachToEntity(Entity entity, EntityWorld world, float positionY, int layer)
    {
        AssetId = world.System<GenerateFenceJobSystem>().GetAssetIndex(this);
        Apply(world, entity, new FenceInfo { AssetId = AssetId, Layer = layer, HeightPosition = positionY });
        world.Set(entity, new EntityBuffer<FenceShapeCorners>());
        world.Set(entity, new EntityBuffer<FenceShapeEdges>());
    }

    /// <summary>Applies the asset to a fence again, with new random seeds, and tags it.</summary>
    public void UpdateEntity(EntityWorld world, Entity entity)
    {
        Apply(world, entity, world.Get<FenceInfo>(entity));
        world.Set<GenerateFenceTag>(entity);
    }

    /// <summary>Regenerates all fences of this type in the default world.</summary>
    public void UpdateEntities()
    {
        var system = EntityWorld.Default.System<GenerateFenceJobSystem>();
        AssetId = system.GetAssetIndex(this);
        system.UpdateAsset(AssetId);
        Updated?.Invoke();
    }

    protected override void OnChanged() => UpdateEntities();

    private void Apply(EntityWorld world, Entity entity, FenceInfo info)
    {
        if (IsMissing(_material)) throw new InvalidOperationException($"The fence type '{Name}' has no material.");
        world.Set(entity, info with
        {
            MaterialId = world.System<SetMeshMaterialComponentSystem>().GetIndexForMaterial(_material),
            LodCount = Math.Min(_lodLevels.Count, DetailLevels.MaxLevels),
            LodDistances1 = DistancesFrom(0),
            LodDistances2 = DistancesFrom(4),
            UseTerrainHeight = _useTerrainHeight,
            HeightRange = _useTerrainHeight ? _heightRange + new Vector2(info.HeightPosition) : _heightRange,
        });

        world.Remove<FillObjectComponent>(entity);
        world.Remove<CornerObjectComponent>(entity);
        world.Remove<RepeatingObjectComponent>(entity);
        if (_hasFillObject) world.Set(entity, _fenceFillObject.GetComponentData(world));
        if (_hasCornerObject) world.Set(entity, _fenceCornerObject.GetComponentData(world));
        if (_hasRepeatingObject) world.Set(entity, _fenceRepeatingObject.GetComponentData(world));
    }

    private Vector4 DistancesFrom(int level) => new(Distance(level), Distance(level + 1), Distance(level + 2), Distance(level + 3));

    private float Distance(int level) => level < _lodLevels.Count ? _lodLevels[level] : float.PositiveInfinity;
}
