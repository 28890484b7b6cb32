using Korvex.Engine.Entities;
using Korvex.Engine.Physics;
using Korvex.Utilities.Scenario.Terrain;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The terrain tiles that are disabled in build mode.</summary>
public sealed class TerrainTransientData
{
    /// <summary>Null until computed.</summary>
    public List<int>? DisableInBuildModeTileIndexes { get; set; }
}

/// <summary>Queries the terrain height.</summary>
public sealed class TerrainDataReader(TerrainTransientData terrainTransientData) : IDataReader
{
    private readonly TerrainTransientData _terrainTransientData = terrainTransientData;
    private readonly int _terrainMask = TouchUtils.TerrainLayerMask;
    private readonly TerrainGlobalConfig _terrainGlobalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<TerrainGlobalConfig>();
    private readonly UpdateTerrainSystem _updateTerrainSystem = EntityWorld.Default.System<UpdateTerrainSystem>();

    /// <summary>Returns 0 where there is no terrain. The position's y is ignored.</summary>
    public float GetTerrainHeightAt(Vector3 position)
    {
        var origin = position with { Y = _terrainGlobalConfig.TerrainHeightRaycastOrigin };
        return PhysicsQueries.Raycast(origin, -Vectors.Up, out var hit, layerMask: _terrainMask) ? hit.Position.Y : 0f;
    }

    /// <summary>The id for a <see cref="TerrainModifier"/> with this mesh and the standard height material.</summary>
    public int GetMeshId(Mesh mesh) => _updateTerrainSystem.GetMeshMaterialId(
        (mesh, _terrainGlobalConfig.HeightMap ?? throw new InvalidOperationException("The terrain configuration has no height material.")));

    /// <inheritdoc cref="TerrainTransientData.DisableInBuildModeTileIndexes"/>
    public IReadOnlyList<int>? GetDisableInBuildModeTiles() => _terrainTransientData.DisableInBuildModeTileIndexes;
}

/// <inheritdoc cref="TerrainTransientData"/>
public sealed class TerrainDataWriter(TerrainTransientData terrainTransientData) : IDataWriter
{
    private readonly TerrainTransientData _terrainTransientData = terrainTransientData;

    public void SetDisableInBuildModeTileIndexes(List<int> indexes) => _terrainTransientData.DisableInBuildModeTileIndexes = indexes;
}
