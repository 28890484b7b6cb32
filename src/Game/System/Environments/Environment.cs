using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.System;

/// <summary>
/// Which build this is and which backend it talks to. The answers follow from the program's flavour, a constant of its
/// entry point: nothing turns a release into anything else.
/// </summary>
public static partial class Environment
{
    private static readonly HostValue<BuildJobInfo?> _buildInfo = new(static () => null);
    private static readonly HostValue<string> _buildableAreaSceneGuid = new(static () => "");
    private static readonly HostValue<bool> _isDeveloperMode = new(static () => false);
    private static readonly HostValue<bool> _isScenarioEditor = new(static () => false);

    public static bool IsAndroid => EngineHost.Current.Services.Device.Platform == "android";

    public static bool IsIos => false;

    public static bool IsEditor => false;

    public static bool IsReleaseBuild => Flavour == BuildFlavour.Release;

    public static bool IsLoggingEnabled => true;

    public static bool TutorialEnabled => true;

    /// <summary>Stays false in a release, whatever is written.</summary>
    public static bool IsDeveloperMode
    {
        get => _isDeveloperMode.Value;
        set => _isDeveloperMode.Value = value && !IsReleaseBuild;
    }

    /// <summary>The game runs as the editor of scenarios; only the makers' program can.</summary>
    public static bool IsScenarioEditor
    {
        get => _isScenarioEditor.Value;
        set => _isScenarioEditor.Value = value && Flavour == BuildFlavour.Maker;
    }

    public static bool IsOfflineMode => false;

    public static bool UseLocalBalancing => false;

    public static bool SequentializeLoadingSteps => false;

    public static bool DebugStartup => false;

    public static BackendEnvironment TargetBackendEnvironment =>
        IsReleaseBuild ? BackendEnvironment.Production : BackendEnvironment.Development;

    public static bool IsDevelopmentEnvironment => TargetBackendEnvironment == BackendEnvironment.Development;

    public static bool IsStagingEnvironment => TargetBackendEnvironment == BackendEnvironment.Staging;

    public static bool IsProductionEnvironment => TargetBackendEnvironment == BackendEnvironment.Production;

    public static BuildJobInfo BuildInfo => _buildInfo.Value ??= new BuildJobInfo();

    /// <summary>The id under which the building area's scenery is frozen; empty, with an error line, when it is missing.</summary>
    public static string BuildableAreaSceneGuid
    {
        get
        {
            if (_buildableAreaSceneGuid.Value.Length > 0) return _buildableAreaSceneGuid.Value;
            const string path = ProjectPaths.BUILDABLE_AREA_SCENE_GUID_RESOURCES_PATH;
            if (EngineHost.Current.Assets.LoadResource<TextAsset>(path) is { } asset) return _buildableAreaSceneGuid.Value = asset.Text.Trim();
            EngineLog.Error($"Could not find text asset for '{path}' in resources folder, entity rendering in the core game will be broken");
            return "";
        }
    }

    /// <summary>For a new start: what the login of the last one made of the balancing version must not decide over the stored choice.</summary>
    internal static void ForgetBuildInfo() => _buildInfo.Value = null;

    private static BuildFlavour Flavour => EngineHost.Current.Services.Flavour;
}
