/*
 * Builds a new map on disk from authored templates, then makes it the current one. CreateMap first
 * rules out names already in use, then TryWriteMap copies the tiles and the land, stores a
 * MapTerrain that refers to the copies and registers it. The challenge saver adds a blank master
 * challenge. If either step fails, the map's folder is deleted; otherwise the two loaders open the
 * result. Initialize must run before CreateMap, since it supplies the collaborators.
 */
using Korvex.Engine.Terrain;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Creates a map with flat tiles, a plain board and an empty master challenge, and opens it.</summary>
public sealed class ScenarioEditorMapCreator : Component
{
    /// <summary>
    /// Each level needs a case in GetTerrainLodAsset; a higher count without one makes every map
    /// creation fail.
    /// </summary>
    private const int TileLevels = 3;
    /// <summary>
    /// Multiplied by the level: 4, 8 and 12 tiles, 24 in all.
    /// </summary>
    private const int TilesPerLevel = 4;

    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorMapCreator>();

    [Authored] private TerrainData _terrainDataAssetDefaultLod1 = null!;
    [Authored] private TerrainData _terrainDataAssetDefaultLod2 = null!;
    [Authored] private TerrainData _terrainDataAssetDefaultLod3 = null!;

    /// <summary>Each map gets a copy, which its maker can reshape. Its lawn matches the default buildable area.</summary>
    [Authored] private SceneObject _defaultLand = null!;

    private ScenarioEditorChallengeLoader _challengeLoader = null!;
    private ScenarioEditorMapLoader _mapLoader = null!;
    private ScenarioEditorChallengeSaver _challengeSaver = null!;
    private ScenarioEditorAddressablesController _addressablesController = null!;
    private IScenarioEditorUtilities _editorUtilities = null!;

    public void Initialize(
        ScenarioEditorChallengeLoader challengeLoader, ScenarioEditorMapLoader mapLoader, ScenarioEditorChallengeSaver challengeSaver,
        ScenarioEditorAddressablesController addressablesController, IScenarioEditorUtilities editorUtilities)
    {
        _challengeLoader = challengeLoader;
        _mapLoader = mapLoader;
        _challengeSaver = challengeSaver;
        _addressablesController = addressablesController;
        _editorUtilities = editorUtilities;
    }

    /// <summary>Returns false after a dialog has shown the reason; nothing is left behind then.</summary>
    public async Task<bool> CreateMap(string mapName)
    {
        if (!ScenarioEditorPaths.IsValidName(mapName)) return Refuse("Invalid Name", ScenarioEditorPaths.NameRule);

        // Finds only names that differ in case, such as "harbor" beside "Harbor"; an exact match
        // passes here and is caught by the folder test below.
        if (ScenarioEditorContentUtils.FindVariant(ScenarioEditorContentUtils.GetMapNames(), mapName) is { } variant) return RefuseTaken(variant);

        var folder = ScenarioEditorPaths.ToFullPath(ScenarioEditorPaths.MapFolder(mapName));
        // Since nothing may exist at the folder's path, the deletion after a failure removes only
        // what this call wrote.
        var isTaken = Path.Exists(folder) ||
            _editorUtilities.IsAddressTaken(ScenarioEditorPaths.MapAddress(mapName)) || _editorUtilities.IsAddressTaken(LandName(mapName));
        if (isTaken) return RefuseTaken(mapName);

        const string master = ScenarioEditorConstants.CHALLENGE_SETUP_MASTER_NAME;
        // The challenge is saved while the previous map is still current, which makes the saver
        // take the light from the default challenge and not from the scene. Both calls show their
        // own dialog on failure.
        if (!TryWriteMap(mapName) || !await _challengeSaver.PersistChallenge(mapName, master, true, false))
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            // Brings the catalogue up to date with the deletion, so the name can be tried again.
            _editorUtilities.Refresh();
            return false;
        }

        // The map must become current before its challenge is loaded, because LoadChallenge stores
        // only the challenge's name. The result does not wait for the reload: true means that the
        // map was written.
        _mapLoader.LoadMap(mapName);
        _challengeLoader.LoadChallenge(mapName, master, null);
        return true;
    }

    public TerrainData GetTerrainLodAsset(int secondIndex) => secondIndex switch
    {
        1 => _terrainDataAssetDefaultLod1,
        2 => _terrainDataAssetDefaultLod2,
        3 => _terrainDataAssetDefaultLod3,
        _ => throw new InvalidOperationException($"There was no terrain LOD asset for the index: {secondIndex}"),
    };

    private static string LandName(string mapName) => $"{mapName}_Land";

    private bool TryWriteMap(string mapName)
    {
        try
        {
            var folder = ScenarioEditorPaths.MapFolder(mapName);
            var tiles = new List<TerrainData>(ScenarioEditorConstants.TOTAL_TERRAIN_ASSET_COUNT);
            for (var level = 1; level <= TileLevels; level++)
            {
                // Level 2 of a map named Harbor gives Harbor_2-1 to Harbor_2-8.
                for (var number = 1; number <= level * TilesPerLevel; number++)
                    tiles.Add(Copy(GetTerrainLodAsset(level), $"{folder}/Terrain/{mapName}_{level}-{number}"));
            }

            var path = ScenarioEditorPaths.Map(mapName);
            // The map is stored after its tiles and land, whose copies it refers to, and before
            // its id is looked up by path below.
            _editorUtilities.CreateAsset(new MapTerrain(tiles, Copy(_defaultLand, $"{folder}/{LandName(mapName)}")), path);
            _editorUtilities.SaveAssets();
            _addressablesController.CreateMapAddressablesGroup(mapName, _editorUtilities.AssetPathToGuid(path));
            return true;
        }
        catch (Exception exception)
        {
            // Files written so far stay here; CreateMap deletes them when it gets false.
            _logger.Error(exception, "Could not create the map {0}", mapName);
            return Refuse("Error Creating Map", exception.Message);
        }
    }

    /// <summary>The copy keeps the template's extension, which selects its loader.</summary>
    private T Copy<T>(T template, string targetWithoutExtension)
        where T : EngineObject
    {
        var source = _editorUtilities.GetAssetPath(template);
        // The extension is appended, not exchanged, because a map name may itself contain dots.
        var target = targetWithoutExtension + Path.GetExtension(source);
        return _editorUtilities.CopyAsset(source, target) && _editorUtilities.LoadAssetAtPath<T>(target) is { } copy
            ? copy
            : throw new IOException($"Copy asset failed on {source} to go to {target}");
    }

    private bool RefuseTaken(string name) => Refuse("Error Creating Map", $"There is already a map named {name}.");

    private bool Refuse(string title, string message)
    {
        // The dialog is not awaited, so the caller gets false before the user has answered.
        TaskRunner.Start(_editorUtilities.DisplayDialog(title, message, "Ok", ""));
        return false;
    }
}
