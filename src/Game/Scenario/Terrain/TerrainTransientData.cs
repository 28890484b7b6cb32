using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Utilities.Scenario.Terrain;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Which tiles of the ground rest while the player builds.</summary>
public sealed class TerrainTransientData
{
    /// <summary>Null until it was worked out.</summary>
    public List<int>? DisableInBuildModeTileIndexes { get; set; }
}

/// <summary>Answers how high the ground is.</summary>
public sealed class TerrainDataReader(TerrainTransientData terrainTransientData) : IDataReader
{
    private readonly TerrainTransientData _terrainTransientData = terrainTransientData;
    private readonly int _terrainMask = TouchUtils.TerrainLayerMask;
    private readonly TerrainGlobalConfig _terrainGlobalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<TerrainGlobalConfig>();
    private readonly UpdateTerrainSystem _updateTerrainSystem = EntityWorld.Default.System<UpdateTerrainSystem>();

    /// <summary>0 where there is no ground. The height of the position itself does not count.</summary>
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
