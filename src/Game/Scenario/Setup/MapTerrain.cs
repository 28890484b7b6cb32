using Korvex.Engine.Assets;
using Korvex.Engine.Terrain;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// A map's terrain: the heights of all tiles, in the scene's tile order, and a template with the water and the visible
/// landscape. Referenced by the balancing data.
/// </summary>
public sealed class MapTerrain : DataAsset
{
    [Authored] private List<TerrainData> _terrainTiles = [];
    [Authored] private SceneObject? _challengeWaterTemplate;

    public MapTerrain()
    {
    }

    public MapTerrain(List<TerrainData> terrainTiles, SceneObject? challengeWaterTemplate)
    {
        _terrainTiles = terrainTiles;
        _challengeWaterTemplate = challengeWaterTemplate;
    }

    public IReadOnlyList<TerrainData> TerrainTiles => _terrainTiles;

    public SceneObject? ChallengeWaterTemplate => _challengeWaterTemplate;
}
