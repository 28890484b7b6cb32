using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Utilities.Constants;

/// <summary>Paths of built-in text resources and saves.</summary>
public static class ProjectPaths
{
    public const string BUILD_SETTINGS_PATH = "Assets/Editor/BuildPipeline/BuildSettings_BuildSubScenes.buildsettings";
    public const string STARTUP_LOCA_RESOURCES_PATH = "Loca/";
    public const string JOB_INFO_RESOURCES_PATH = "build_job_info";
    public const string CLIENT_VERSION_RESOURCES_PATH = "client_version";
    public const string BUILDABLE_AREA_SCENE_GUID_RESOURCES_PATH = "buildable_area_scene_guid";
    public const string BALANCING_VERSION_PATH = "balancing_version";
    public const string SCENARIO_EDITOR_BALANCING_VERSION_PATH = "scenario_editor_balancing_version";
    public const string LOG_LIBRARY_CONFIG_RESOURCES_PATH = "Config/LogLibraryConfiguration";
    public const string DEBUG_CHALLENGES_PATH = "debug_challenges";
    public const string TUTORIAL_CHALLENGE_PATH = "tutorial_challenge";
    public const string ChallengeSaveFolderPath = "Challenge Saves";

    /// <summary>Relative to the writable data folder.</summary>
    public static string GetChallengeSavePath(ResourceRef<ChallengeResource> challengeResourceRef) =>
        Path.Combine(ChallengeSaveFolderPath, challengeResourceRef.Guid.ToString("D"));
}
