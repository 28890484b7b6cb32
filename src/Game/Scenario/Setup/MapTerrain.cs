using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Terrain;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// The land of a map: the heights of all tiles in the order of the scene's tiles, and a template with its waters, which also
/// shows the land on its board. Balancing data names the asset.
/// </summary>
public sealed class MapTerrain : DataAsset
{
    [Authored] private List<TerrainData> _terrainTiles = [];
    [Authored] private SceneObject? _challengeWaterTemplate;

    public IReadOnlyList<TerrainData> TerrainTiles => _terrainTiles;

    public SceneObject? ChallengeWaterTemplate => _challengeWaterTemplate;
}
