using Korvex.Engine;
using Korvex.LocalServices;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.System;
using Environment = Korvex.Vantor.System.Environment;

namespace Vantor;

/// <summary>The in-process backend. It starts in parallel with the window and stops with the game.</summary>
internal sealed class LocalBackend : IDisposable
{
    private readonly Task<LocalServicesHost> _start;

    private LocalBackend(Task<LocalServicesHost> start) => _start = start;

    public static LocalBackend Start(BuildFlavour flavour, DataFolders folders) =>
        new(LocalServicesHost.StartAsync(new LocalServicesOptions(
            folders.InPersistent("services"), folders.Content, DeveloperMode: flavour != BuildFlavour.Release, TimeProvider.System)
        {
            GameDataFolder = folders.Persistent,
            MetricsPort = LocalServicesOptions.StandardMetricsPort,
        }));

    /// <summary>
    /// Passes the addresses and keys to the game without blocking, so the first screen opens while the backend starts.
    /// </summary>
    public void Connect(ServiceSettingsFile file) => Environment.UseServices(FindSettings(file, LoadingNotices.Current));

    public void Dispose()
    {
        Task.WhenAny(_start).Wait();
        if (_start.IsCompletedSuccessfully) _start.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private async Task<ServiceSettings> FindSettings(ServiceSettingsFile file, LoadingNotices notices)
    {
        try
        {
            var services = await _start.ConfigureAwait(false);
            if (services.WasDatabaseReplaced) notices.ReportDamagedProgress();
            return file.Over(services.Settings.Values);
        }
        catch (Exception e)
        {
            // The game still starts and reports the failure at the login.
            EngineLog.Error($"The local backend cannot start: {e.Message}");
            return file.Over(new Dictionary<string, string>()) with { HasLocalBackendFailed = true };
        }
    }
}
