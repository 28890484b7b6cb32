using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;

namespace Korvex.Vantor.Core.Scenario.Config;

/// <summary>How the ground is measured and drawn.</summary>
public sealed class TerrainGlobalConfig : DataAsset
{
    [Authored] private Material? _calculateNormalsMaterial;
    [Authored] private Material? _heightMap;
    [Authored] private float _terrainHeightRaycastOrigin = 1000f;

    /// <summary>Turns heights into slopes.</summary>
    public Material? CalculateNormalsMaterial => _calculateNormalsMaterial;

    /// <summary>With it shapes are pressed into the ground.</summary>
    public Material? HeightMap => _heightMap;

    /// <summary>Above everything.</summary>
    public float TerrainHeightRaycastOrigin => _terrainHeightRaycastOrigin;
}
