/*
 * Loads the log configuration resource during startup, applies the variant for the current
 * environment and reports success. A cheat command loads the same resource and applies a
 * configuration by name instead.
 */
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Utilities.Constants;
using NLog;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Selects the log configuration for the target environment.</summary>
public sealed class SetupLoggerStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Logger, [ApplicationSteps.DataCaches], initParams)
{
    private const string ConfigurationPath = ProjectPaths.LOG_LIBRARY_CONFIG_RESOURCES_PATH;

    [CheatCommand("setCustomLogConfig", "", "", GameArea.Global)]
    public static void SetCustomLogConfig(string configName) => LoadConfiguration().LoadCustomConfig(configName);

    protected override void RunLogicInternal()
    {
        if (!Environment.IsLoggingEnabled)
        {
            // The step still has to report success when logging is disabled, although it
            // configures nothing.
            OnSuccess();
            return;
        }

        // NLog must know a custom layout renderer before it parses a layout that uses its token,
        // so this precedes Apply.
        LogManager.Setup().SetupExtensions(static extensions =>
            extensions.RegisterLayoutRenderer<ShortLoggerNameLayoutRenderer>(ShortLoggerNameLayoutRenderer.Token));
        // Apply runs while the arguments are evaluated, so the configuration is in place before
        // this message is written.
        Logger.Info("Logging initialized with '{0}' config", Apply(LoadConfiguration()));
        OnSuccess();
    }

    private static LogLibraryConfiguration LoadConfiguration() =>
        App.Assets.LoadResource<LogLibraryConfiguration>(ConfigurationPath) ??
        throw new InvalidOperationException($"The configuration '{ConfigurationPath}' is missing");

    private static string Apply(LogLibraryConfiguration configuration)
    {
        if (Environment.IsEditor)
        {
            // The result tells whether the personal configuration was loaded; if not, the shared
            // editor one is used.
            if (configuration.LoadCustomConfig("PersonalEditorDevelopment")) return "PersonalEditorDevelopment";
            configuration.LoadCustomConfig("EditorDevelopment");
            return "EditorDevelopment";
        }

        if (Environment.IsProductionEnvironment)
        {
            configuration.LoadProductionConfig();
            return "Production";
        }

        if (Environment.IsStagingEnvironment)
        {
            configuration.LoadStagingConfig();
            return "Staging";
        }

        // Reached when the target is neither production nor staging, as in every build that is not
        // a release build.
        configuration.LoadDevelopmentConfig();
        return "Development";
    }
}
