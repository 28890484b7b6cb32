namespace Korvex.Vantor.Utilities.Constants;

/// <summary>How the scenario editor names and measures what it makes.</summary>
public static class ScenarioEditorConstants
{
    public const string MAP_FOLDER_PREFIX = "Map_";
    public const string CHALLENGE_SETUP_NAME_PREFIX = "Challenge_";
    public const string CHALLENGE_SETUP_MASTER_NAME = "Master";
    public const int TOTAL_TERRAIN_ASSET_COUNT = 24;

    /// <summary>Metres along x.</summary>
    public const int MAP_WIDTH = 4800;

    /// <summary>Metres along z.</summary>
    public const int MAP_HEIGHT = 3200;

    public const string NO_CHALLENGE_AVAILABLE = "NO CHALLENGE AVAILABLE";
}
