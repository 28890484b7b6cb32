using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>Terrain raycast and rendering settings.</summary>
public sealed class TerrainGlobalConfig : DataAsset
{
    [Authored] private Material? _calculateNormalsMaterial;
    [Authored] private Material? _heightMap;
    [Authored] private float _terrainHeightRaycastOrigin = 1000f;

    /// <summary>Computes normals from heights.</summary>
    public Material? CalculateNormalsMaterial => _calculateNormalsMaterial;

    /// <summary>Stamps shapes into the height map.</summary>
    public Material? HeightMap => _heightMap;

    /// <summary>The height from which terrain rays start; above everything.</summary>
    public float TerrainHeightRaycastOrigin => _terrainHeightRaycastOrigin;
}
