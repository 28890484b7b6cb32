/*
 * Holds the one provider through which the services, runtime data and asset provider are exposed.
 * Maker builds get an implementation that stores what it is given; all others get the null object,
 * so callers need no check.
 */
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.EditorBridge;

/// <summary>Gives authoring tools access to the running game.</summary>
public static class EditorInfrastructureProvider
{
    private static readonly ILogger _logger = LoggerProvider.Get<NullEditorInfrastructureProvider>();
    private static readonly HostValue<IEditorInfrastructureProvider> _instance = new(static () =>
        Environment.IsMakerBuild ? new MakerInfrastructureProvider() : new NullEditorInfrastructureProvider());

    public static IEditorInfrastructureProvider Instance
    {
        get => _instance.Value;
        // Assigning does not replace the provider; it only logs an error.
        set => _logger.Error("Can't set EditorBridge instance outside of editor");
    }

    private sealed class MakerInfrastructureProvider : IEditorInfrastructureProvider
    {
        public ServiceLocator? ServiceLocator { get; set; }

        public RuntimeDataCache? RuntimeDataCache { get; set; }

        /// <summary>
        /// Asks the container on every read, so the result is null until a provider is bound and
        /// needs no setter.
        /// </summary>
        public IAddressableAssetsProvider? AddressableAssetProvider =>
            QuendelContainer.HasBind<IAddressableAssetsProvider>() ? QuendelContainer.Get<IAddressableAssetsProvider>() : null;
    }
}
