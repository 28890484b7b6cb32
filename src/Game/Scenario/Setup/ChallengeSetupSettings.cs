using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Landscape;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>
/// Everything that a challenge brings to its map: what is built there already, where the player may build, how the cameras
/// begin, the light, and a scene of static scenery. Balancing data names the asset.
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

    /// <summary>The whole map, as the game stores designs.</summary>
    public string MapContentJson => _mapContentJson;

    /// <summary>The map without what belongs to the challenge.</summary>
    public string MapWithoutChallengeContentJson => _mapWithoutChallengeContentJson;

    /// <summary>Only what belongs to the challenge. Where there is any, a new design begins with it, else with the whole map.</summary>
    public string ChallengeContentJson => _challengeContentJson;

    public ChallengeCameraSettings ChallengeCameraSetup => _challengeCameraSetup;

    public ChallengeAreaSettings AreaSettings => _challengeAreaSettings;

    public ChallengeEnvironmentSettings EnvironmentSettings => _challengeEnvironmentSettings;

    /// <summary>Loaded beside the scenario; may name none.</summary>
    public AssetReference StaticAssetsScene => _staticAssetsScene;

    /// <summary>Where the player builds.</summary>
    IEnumerable<IReadOnlyList<Vector3>> IClearedLand.Clearings => AreaSettings.BuildableAreaBounds?.Select(static area => area.Vertices) ?? [];
}
