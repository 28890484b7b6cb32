using Korvex.Engine;
using Korvex.LocalServices;
using Environment = Korvex.Vantor.System.Environment;

namespace Vantor;

/// <summary>The backend that this program brings along. It starts beside the window and ends with the game.</summary>
internal sealed class LocalBackend : IDisposable
{
    private readonly Task<LocalServicesHost> _start;

    private LocalBackend(Task<LocalServicesHost> start) => _start = start;

    public static LocalBackend Start(BuildFlavour flavour, DataFolders folders) =>
        new(LocalServicesHost.StartAsync(new LocalServicesOptions(
            folders.InPersistent("services"), folders.Content, DeveloperMode: flavour != BuildFlavour.Release, TimeProvider.System)));

    /// <summary>Tells the running engine's game where the backend answers. Neither waits: the game opens its first screen meanwhile.</summary>
    public void Connect() => Environment.TargetBackendEnvironment.SetComingBaseUri(FindAddress(Environment.TargetBackendEnvironment.BaseUri));

    public void Dispose()
    {
        Task.WhenAny(_start).Wait();
        if (_start.IsCompletedSuccessfully) _start.Result.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }

    private async Task<string> FindAddress(string withoutBackend)
    {
        try
        {
            return (await _start.ConfigureAwait(false)).Settings.BackendAddress;
        }
        catch (Exception e)
        {
            // The game starts all the same and tells the player that nobody answers.
            EngineLog.Error($"The local backend cannot start: {e.Message}");
            return withoutBackend;
        }
    }
}
