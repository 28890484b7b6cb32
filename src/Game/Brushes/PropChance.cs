using Korvex.Engine.Assets;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Brushing.Shared.Config;

/// <summary>One prop of a brush and how often it is picked, relative to the others.</summary>
public sealed class PropChance
{
    private static readonly ILogger _logger = LoggerProvider.Get<PropChance>();

    [Authored] private AssetReference _asset = new();
    [Authored] private float _frequency = 1;

    /// <summary>The prop's configuration asset.</summary>
    public AssetReference AssetAddress => _asset;

    public float Frequency => _frequency;

    public void ScenarioEditorOverrideAssetAddress(AssetReference asset)
    {
        if (Environment.IsScenarioEditor) _asset = asset;
        else _logger.Error("Usage of the ScenarioEditorOverrideAssetAddress method outside the scenario editor is prohibited");
    }
}
