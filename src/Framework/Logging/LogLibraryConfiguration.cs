using Korvex.Engine;
using Korvex.Engine.Assets;
using NLog;
using NLog.Config;

namespace Korvex.Quendel.Core.Logging;

/// <summary>
/// The logging library's configurations: one per environment, plus named ones for individual developers. Applying one
/// replaces the previous one, for existing loggers too.
/// </summary>
public sealed class LogLibraryConfiguration : DataAsset
{
    [Authored]
    private string _customConfigFolderPath = "Resources/Config/Logging";

    [Authored]
    private TextAsset? _developmentConfig = null;

    [Authored]
    private TextAsset? _stagingConfig = null;

    [Authored]
    private TextAsset? _productionConfig = null;

    [Authored]
    private List<TextAsset> _customConfigs = [];

    /// <summary>When set, overrides all other configurations.</summary>
    [Authored]
    private TextAsset? _overrideConfig = null;

    private bool _initializedTargets;

    /// <summary>Where authors keep the custom configurations, relative to the content folder. Loading does not use it.</summary>
    public string CustomConfigFolderPath => _customConfigFolderPath;

    public TextAsset? ActiveConfig { get; private set; }

    /// <summary>Registers our log targets under the names that the configurations use.</summary>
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

    /// <summary>Returns false and changes nothing when no configuration has that name.</summary>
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
