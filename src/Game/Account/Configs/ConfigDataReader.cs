/*
 * Serves configuration in two ways. Global configs are found by class name in a fixed path table,
 * loaded on first request and then kept. Road and structure configs are not loaded here:
 * RegisterConfig must first hand them in with the Guid of their resource, after which they can be
 * looked up in both directions. A missing global config throws, while a missing road or structure
 * config is logged and gives null.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Library.Logging;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.System.Logging;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Configs;

/// <inheritdoc/>
public sealed class ConfigDataReader : IConfigDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<ConfigDataReader>();

    /// <summary>The asset path of each config class.</summary>
    private static readonly Dictionary<string, string> _locations = new()
    {
        ["RoadsGlobalConfig"] = "Config/RoadsGlobalConfig",
        ["StructuresGlobalConfig"] = "Config/StructuresGlobalConfig",
        ["AreaFlagsGlobalConfig"] = "Config/AreaFlagsGlobalConfig",
        ["VotingAvatarConfig"] = "Config/Legacy/VotingAvatarConfig",
        ["NatureBrushGlobalConfig"] = "Config/Brush/NatureBrushGlobalConfig",
        ["StructureBrushSnapGlobalConfig"] = "Config/Brush/StructureBrushSnapGlobalConfig",
        ["StructureBrushGlobalConfig"] = "Config/Brush/StructureBrushGlobalConfig",
        ["RoadSnappingGlobalConfig"] = "Config/RoadSnappingGlobalConfig",
        ["StructureSnappingGlobalConfig"] = "Config/StructureSnappingGlobalConfig",
        ["DefaultCameraGlobalConfig"] = "Config/DefaultCameraGlobalConfig",
        ["BuildableAreaGlobalConfig"] = "Config/BuildableAreaGlobalConfig",
        ["BulldozingGlobalConfig"] = "Config/BulldozingGlobalConfig",
        ["ChallengesGlobalConfig"] = "Config/ChallengesGlobalConfig",
        ["VotingGlobalConfig"] = "Config/VotingGlobalConfig",
        ["TerrainGlobalConfig"] = "Config/TerrainGlobalConfig",
        ["DefaultToolsConfig"] = "Config/DefaultToolsConfig",
        ["InternetConnectivityConfig"] = "Config/InternetConnectivityConfig",
        ["UiWidgetsGlobalConfigs"] = "Config/UiWidgetsGlobalConfigs",
        ["CurrenciesGlobalConfig"] = "Config/CurrenciesGlobalConfig",
        ["ShopCurrencyArtworkGlobalConfig"] = "Config/ShopCurrencyArtworkGlobalConfig",
    };

    /// <summary>
    /// Holds only successful loads, so a request that failed is tried afresh the next time.
    /// </summary>
    private readonly Dictionary<Type, DataAsset> _loaded = [];
    private readonly Dictionary<Guid, IResourceRefConfig> _registered = [];
    /// <summary>
    /// The reverse of _registered. A config registered under Guid A and then under B is found by
    /// either, but this map keeps only B.
    /// </summary>
    private readonly Dictionary<IResourceRefConfig, Guid> _guids = [];

    public T GetGlobalConfig<T>()
        where T : DataAsset
    {
        // The cast holds because each entry is stored under the very type with which it was
        // loaded.
        if (_loaded.TryGetValue(typeof(T), out var known)) return (T)known;
        // The table is keyed by the short class name without namespace, so a renamed config class
        // needs its key renamed too.
        if (!_locations.TryGetValue(typeof(T).Name, out var path))
            throw new ArgumentException($"No config location configured for type '{typeof(T).FullName}'");
        var asset = EngineHost.Current.Assets.LoadResource<T>(path) ??
                    throw new ArgumentException($"Config Resource file '{path}' could not be loaded! Are you sure it exists?");
        _loaded.Add(typeof(T), asset);
        return asset;
    }

    /// <summary>
    /// The asset is cached under TConfig, so both overloads return the same object.
    /// </summary>
    public TReturnType GetGlobalConfig<TConfig, TReturnType>()
        where TConfig : DataAsset, TReturnType =>
        GetGlobalConfig<TConfig>();

    public void RegisterConfig(IResourceRefConfig config, Guid guid)
    {
        // TryAdd keeps the first config. Returning here also keeps _guids from leading to a Guid
        // under which another config is stored.
        if (!_registered.TryAdd(guid, config))
        {
            _logger.Error("Key already present, ignoring config");
            return;
        }

        _guids[config] = guid;
    }

    public RoadConfig? GetRoadConfig(ResourceRef<RoadResource> resourceRef) => GetConfig<RoadConfig, RoadResource>(resourceRef);

    public StructureConfig? GetStructureConfig(ResourceRef<StructureResource> resourceRef) =>
        GetConfig<StructureConfig, StructureResource>(resourceRef);

    /// <summary>
    /// The config must have been registered: the indexer throws for an unknown one, unlike the
    /// lookups by resource. Whether T fits the config is not checked.
    /// </summary>
    public ResourceRef<T> GetResourceRef<T>(IResourceRefConfig config)
        where T : class, IAbstractResource =>
        ResourceRef<T>.Of(_guids[config]);

    private TConfig? GetConfig<TConfig, TResource>(ResourceRef<TResource> resourceRef)
        where TConfig : class, IResourceRefConfig
        where TResource : AbstractResource
    {
        // The type test covers two cases: no entry for the Guid, and an entry of another kind. A
        // road's Guid asked for as a StructureConfig therefore ends in the error line too.
        if (_registered.GetValueOrDefault(resourceRef.Guid) is TConfig config) return config;
        // The name serves only the log line; a reference that does not resolve is reported under a
        // fixed text and its Guid.
        var name = resourceRef.GetNull() is { } resource ? resource.Name : "Unresolved Resource";
        _logger.Error("Could not find Config for resource '{0}' (Guid: '{1}')", name, resourceRef);
        return null;
    }
}
