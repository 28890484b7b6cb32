using Korvex.Engine.Content;
using Korvex.Engine.Terrain;
using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// Reports maps that do not fit the scenario scene. The landscape is sculpted into the tiles that meet at the origin, so their
/// height data must not be shared with other tiles.
/// </summary>
internal sealed class MapTerrainRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        var stage = check.Scenes.FirstOrDefault(static entry => entry.Entry.Name == nameof(VantorScenes.Scenario)).Scene;
        if (stage is null || Find.FirstIn<TerrainReferenceContainer>(stage, includeInactive: true) is not { } container) return;
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is MapTerrain map && FindError(map.TerrainTiles, container) is { } fault) check.Report(entry, fault);
        }
    }

    private static string? FindError(IReadOnlyList<TerrainData> tiles, TerrainReferenceContainer container)
    {
        if (tiles.Count != container.TerrainReferences.Count)
            return $"a map has {container.TerrainReferences.Count} tiles, not {tiles.Count}";
        TerrainCollider?[] middle =
            [container.TopLeftQuadrant, container.TopRightQuadrant, container.BottomLeftQuadrant, container.BottomRightQuadrant];
        foreach (var quadrant in middle)
        {
            var data = tiles[container.TerrainReferences.ToList().IndexOf(quadrant!)];
            if (tiles.Count(tile => ReferenceEquals(tile, data)) > 1) return $"the heights of {quadrant!.Name} are used twice; a landscape tile needs its own";
        }

        return null;
    }
}
