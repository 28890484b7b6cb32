using Korvex.Engine.Assets;
using Korvex.Landscape;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// A challenge's setup: initial map content, buildable area, camera poses, lighting and a static scenery scene. Referenced
/// by the balancing data.
/// </summary>
public sealed class ChallengeSetupSettings : DataAsset, IClearedLand
{
    [Authored] private string _mapContentJson = "";
    [Authored] private string _mapWithoutChallengeContentJson = "";
    [Authored] private string _challengeContentJson = "";
    [Authored] private ChallengeCameraSettings _challengeCameraSetup = new();
    [Authored] private ChallengeAreaSettings _challengeAreaSettings = new();
    [Authored] private ChallengeEnvironmentSettings _challengeEnvironmentSettings = new();
    [Authored] private AssetReference _staticAssetsScene = new();

    /// <summary>The whole map, in the save format.</summary>
    public string MapContentJson
    {
        get => _mapContentJson;
        init => _mapContentJson = value;
    }

    /// <summary>The map without the challenge layer.</summary>
    public string MapWithoutChallengeContentJson
    {
        get => _mapWithoutChallengeContentJson;
        init => _mapWithoutChallengeContentJson = value;
    }

    /// <summary>The challenge layer only. A new design starts from it if present, otherwise from the whole map.</summary>
    public string ChallengeContentJson
    {
        get => _challengeContentJson;
        init => _challengeContentJson = value;
    }

    public ChallengeCameraSettings ChallengeCameraSetup
    {
        get => _challengeCameraSetup;
        init => _challengeCameraSetup = value;
    }

    public ChallengeAreaSettings AreaSettings
    {
        get => _challengeAreaSettings;
        set => _challengeAreaSettings = value;
    }

    public ChallengeEnvironmentSettings EnvironmentSettings
    {
        get => _challengeEnvironmentSettings;
        init => _challengeEnvironmentSettings = value;
    }

    /// <summary>Loaded additively with the scenario; may be empty.</summary>
    public AssetReference StaticAssetsScene
    {
        get => _staticAssetsScene;
        init => _staticAssetsScene = value;
    }

    /// <summary>Where the player builds.</summary>
    IEnumerable<IReadOnlyList<Vector3>> IClearedLand.Clearings => AreaSettings.BuildableAreaBounds?.Select(static area => area.Vertices) ?? [];
}
