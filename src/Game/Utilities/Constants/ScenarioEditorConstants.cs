namespace Korvex.Vantor.Utilities.Constants;

/// <summary>Names, paths and sizes used by the scenario editor.</summary>
public static class ScenarioEditorConstants
{
    /// <summary>The maps folder, relative to the project.</summary>
    public const string SCENARIO_EDITOR_SHORT_FOLDER_PATH = "Assets/Scenes/Scenario/";

    public const string MAP_FOLDER_PREFIX = "Map_";
    public const string CHALLENGE_SETUP_NAME_PREFIX = "Challenge_";
    public const string CHALLENGE_SETUP_MASTER_NAME = "Master";
    public const string DEFAULT_CHALLENGE_PATH = SCENARIO_EDITOR_SHORT_FOLDER_PATH + "Map_Sandbox/Challenge_Sandbox_Master.asset";
    public const string DEFAULT_MAP_PATH = SCENARIO_EDITOR_SHORT_FOLDER_PATH + "Map_Sandbox/Map_Sandbox.asset";
    public const string ADDRESSABLES_GROUP_TEMPLATE_PATH = "Assets/AddressableAssetsData/AssetGroupTemplates/Packed Assets.asset";
    public const int TOTAL_TERRAIN_ASSET_COUNT = 24;

    /// <summary>Metres along x.</summary>
    public const int MAP_WIDTH = 4800;

    /// <summary>Metres along z.</summary>
    public const int MAP_HEIGHT = 3200;

    public const string NO_CHALLENGE_AVAILABLE = "NO CHALLENGE AVAILABLE";

    /// <summary>The absolute path of the maps folder.</summary>
    public static string ScenarioEditorFullFolderPath => Machine.Folders.Content + "/Scenarios";
}
