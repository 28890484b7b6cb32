namespace Korvex.Vantor.System;

public static partial class Environment
{
    private static readonly HostValue<Task<ServiceSettings>> _services = new(static () => Task.FromResult(new ServiceSettings()));

    /// <summary>The external services' addresses and keys. Blocks while the local services are still starting.</summary>
    public static ServiceSettings Services => PendingServices.GetAwaiter().GetResult();

    /// <summary><see cref="Services"/> for callers that can wait without blocking.</summary>
    public static Task<ServiceSettings> PendingServices => _services.Value;

    /// <summary>
    /// Called by the program before the game starts. Until then every external service is disabled and the backend is
    /// unreachable.
    /// </summary>
    public static void UseServices(Task<ServiceSettings> settings)
    {
        _services.Value = settings;
        TargetBackendEnvironment.SetPendingBaseUri(BackendAddress(TargetBackendEnvironment.BaseUri));

        async Task<string> BackendAddress(string current) => (await settings.ConfigureAwait(false)).BackendAddress ?? current;
    }

    /// <inheritdoc cref="UseServices(Task{ServiceSettings})"/>
    public static void UseServices(ServiceSettings settings) => UseServices(Task.FromResult(settings));
}
