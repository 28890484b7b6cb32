using Korvex.Engine.Assets;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.System;

/// <summary>
/// The build type and target backend. Both derive from the build flavour, a constant of the entry point, so a release build
/// cannot be switched to anything else.
/// </summary>
public static partial class Environment
{
    private static readonly HostValue<BuildJobInfo?> _buildInfo = new(static () => null);
    private static readonly HostValue<string> _buildableAreaSceneGuid = new(static () => "");
    private static readonly HostValue<bool> _isDeveloperMode = new(static () => false);
    private static readonly HostValue<bool> _isScenarioEditor = new(static () => false);
    private static readonly HostValue<bool> _isOfflineMode = new(static () => false);

    /// <summary>Selects the store and how the quality level is guessed, which a PC shares with these phones.</summary>
    public static bool IsAndroid => true;

    public static bool IsIos => false;

    public static bool IsEditor => false;

    public static bool IsReleaseBuild => Flavour == BuildFlavour.Release;

    public static bool IsLoggingEnabled => true;

    /// <summary>False in offline mode, which has no substitute for the tutorial API.</summary>
    public static bool TutorialEnabled => !IsOfflineMode;

    /// <summary>Always false in release builds, even if set.</summary>
    public static bool IsDeveloperMode
    {
        get => _isDeveloperMode.Value;
        set => _isDeveloperMode.Value = value && !IsReleaseBuild;
    }

    public static bool IsMakerBuild => Flavour == BuildFlavour.Maker;

    /// <summary>True when running as the scenario editor, which only the maker program can.</summary>
    public static bool IsScenarioEditor
    {
        get => _isScenarioEditor.Value;
        set => _isScenarioEditor.Value = value && IsMakerBuild;
    }

    /// <summary>Replaces the backend with fixed data. Set before the game starts; always false in release builds.</summary>
    public static bool IsOfflineMode
    {
        get => _isOfflineMode.Value;
        set => _isOfflineMode.Value = value && !IsReleaseBuild;
    }

    public static bool UseLocalBalancing => false;

    public static bool SequentializeLoadingSteps => false;

    public static bool DebugStartup => false;

    public static BackendEnvironment TargetBackendEnvironment =>
        IsReleaseBuild ? BackendEnvironment.Production : BackendEnvironment.Development;

    public static bool IsDevelopmentEnvironment => TargetBackendEnvironment == BackendEnvironment.Development;

    public static bool IsStagingEnvironment => TargetBackendEnvironment == BackendEnvironment.Staging;

    public static bool IsProductionEnvironment => TargetBackendEnvironment == BackendEnvironment.Production;

    public static BuildJobInfo BuildInfo => _buildInfo.Value ??= new BuildJobInfo();

    /// <summary>
    /// The scene id for the building area's frozen entities. Logs an error and returns empty when it is missing.
    /// </summary>
    public static string BuildableAreaSceneGuid
    {
        get
        {
            if (_buildableAreaSceneGuid.Value.Length > 0) return _buildableAreaSceneGuid.Value;
            const string path = ProjectPaths.BUILDABLE_AREA_SCENE_GUID_RESOURCES_PATH;
            if (App.Assets.LoadResource<TextAsset>(path) is { } asset) return _buildableAreaSceneGuid.Value = asset.Text.Trim();
            EngineLog.Error($"Could not find text asset for '{path}' in resources folder, entity rendering in the core game will be broken");
            return "";
        }
    }

    /// <summary>Call on restart, so that the balancing version from the previous login does not override the stored choice.</summary>
    internal static void ReloadBalancingVersion() => _buildInfo.Value?.LoadBalancingVersion();

    private static BuildFlavour Flavour => App.Flavour;
}
