using Korvex.Engine;
using Korvex.Engine.Assets;
using NLog;
using NLog.Config;

namespace Korvex.Quendel.Core.Logging;

/// <summary>
/// The configuration texts of the logging library: one for each environment and named ones for single developers.
/// Applying one replaces the one before, also for loggers that exist already.
/// </summary>
public sealed class LogLibraryConfiguration : DataAsset
{
    [Authored]
    private TextAsset? _developmentConfig = null;

    [Authored]
    private TextAsset? _stagingConfig = null;

    [Authored]
    private TextAsset? _productionConfig = null;

    [Authored]
    private List<TextAsset> _customConfigs = [];

    /// <summary>When set it takes the place of every other.</summary>
    [Authored]
    private TextAsset? _overrideConfig = null;

    private bool _initializedTargets;

    public TextAsset? ActiveConfig { get; private set; }

    /// <summary>Makes the targets of this program known by the names that the texts use.</summary>
    public void RegisterCustomTargets()
    {
        if (_initializedTargets) return;
        _initializedTargets = true;
        LogManager.Setup().SetupExtensions(extensions => extensions
            .RegisterTarget<EngineConsole>("EngineConsole")
            .RegisterTarget<DevConsoleTarget>("DevConsole"));
    }

    public void SetConfig(TextAsset? config)
    {
        RegisterCustomTargets();
        ActiveConfig = _overrideConfig ?? config;
        if (ActiveConfig is null) throw new InvalidOperationException($"{Name} has no configuration for this environment.");

        LogManager.Configuration = XmlLoggingConfiguration.CreateFromXmlString(ActiveConfig.Text);
    }

    public void LoadDevelopmentConfig() => SetConfig(_developmentConfig);

    public void LoadStagingConfig() => SetConfig(_stagingConfig);

    public void LoadProductionConfig() => SetConfig(_productionConfig);

    /// <summary>False, and no change, when there is none of that name.</summary>
    public bool LoadCustomConfig(string configName)
    {
        if (_customConfigs.Find(config => config.Name == configName) is not { } custom)
        {
            EngineLog.Info($"Couldn't find config with name {configName}!");
            return false;
        }

        SetConfig(custom);
        return true;
    }
}
