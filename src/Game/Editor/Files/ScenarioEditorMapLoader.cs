using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.ScenarioEditor.Services;
using Korvex.Vantor.ScenarioEditor.Utils;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Published on the application bus when a map was opened.</summary>
public sealed class MapLoadedNotification : INotification;

/// <summary>Makes a map the current one. Its content appears when one of its challenges is loaded.</summary>
public sealed class ScenarioEditorMapLoader(IScenarioEditorUtilities editorUtilities) : IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorMapLoader>();

    [Inject] private IScenarioEditorService _editorService = null!;

    public static void LoadTerrain(MapTerrain mapTerrain)
    {
        if (TerrainReferenceContainer.FindInScenario() is not { } container) return;

        container.LoadTerrainData(mapTerrain.TerrainTiles);
        container.SetTerrainActive(true);
    }

    /// <param name="folderName">The map's name, without prefix.</param>
    public void LoadMap(string folderName)
    {
        if (!ScenarioEditorPaths.IsValidName(folderName))
        {
            _logger.Error("'{0}' is not a valid map name", folderName);
            return;
        }

        if (editorUtilities.LoadAssetAtPath<MapTerrain>(ScenarioEditorPaths.Map(folderName)) is { } terrain) LoadTerrain(terrain);
        _editorService.SetCurrentLoadedMapName(folderName);
        NotificationBuses.Application.GetPublishAction<MapLoadedNotification>()();
    }
}
