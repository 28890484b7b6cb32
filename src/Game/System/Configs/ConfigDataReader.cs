/*
 * Serves two kinds of configuration. Global configs are loaded on first request from the path
 * listed for their type and then kept. Road and structure configs are not loaded here: they have
 * to be registered under their resource's guid before they are looked up. Registration fills one
 * map from guid to config and one back, so that a resource reference can also be made from a
 * config.
 */
using Korvex.Engine.Assets;
using Korvex.Quendel.UI.Widgets.GlobalConfigs;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Meta.Challenges.Config;
using Korvex.Vantor.Meta.Voting.Config;
using Korvex.Vantor.Startup;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Configs;

/// <inheritdoc/>
public sealed class ConfigDataReader : IConfigDataReader
{
    private static readonly ILogger _logger = LoggerProvider.Get<ConfigDataReader>();

    /// <summary>The asset path of each config class.</summary>
    private static readonly Dictionary<Type, string> _locations = new()
    {
        [typeof(RoadsGlobalConfig)] = "Config/RoadsGlobalConfig",
        [typeof(StructuresGlobalConfig)] = "Config/StructuresGlobalConfig",
        [typeof(AreaFlagsGlobalConfig)] = "Config/AreaFlagsGlobalConfig",
        [typeof(VotingAvatarConfig)] = "Config/Legacy/VotingAvatarConfig",
        [typeof(NatureBrushGlobalConfig)] = "Config/Brush/NatureBrushGlobalConfig",
        [typeof(StructureBrushSnapGlobalConfig)] = "Config/Brush/StructureBrushSnapGlobalConfig",
        [typeof(StructureBrushGlobalConfig)] = "Config/Brush/StructureBrushGlobalConfig",
        [typeof(RoadSnappingGlobalConfig)] = "Config/RoadSnappingGlobalConfig",
        [typeof(StructureSnappingGlobalConfig)] = "Config/StructureSnappingGlobalConfig",
        [typeof(DefaultCameraGlobalConfig)] = "Config/DefaultCameraGlobalConfig",
        [typeof(BuildableAreaGlobalConfig)] = "Config/BuildableAreaGlobalConfig",
        [typeof(BulldozingGlobalConfig)] = "Config/BulldozingGlobalConfig",
        [typeof(ChallengesGlobalConfig)] = "Config/ChallengesGlobalConfig",
        [typeof(VotingGlobalConfig)] = "Config/VotingGlobalConfig",
        [typeof(TerrainGlobalConfig)] = "Config/TerrainGlobalConfig",
        [typeof(DefaultToolsConfig)] = "Config/DefaultToolsConfig",
        [typeof(InternetConnectivityConfig)] = "Config/InternetConnectivityConfig",
        [typeof(UiWidgetsGlobalConfigs)] = "Config/UiWidgetsGlobalConfigs",
        [typeof(CurrenciesGlobalConfig)] = "Config/CurrenciesGlobalConfig",
        [typeof(ShopCurrencyArtworkGlobalConfig)] = "Config/ShopCurrencyArtworkGlobalConfig",
    };

    /// <summary>
    /// Filled on demand and never emptied, so later requests for a type get the same asset.
    /// </summary>
    private readonly Dictionary<Type, DataAsset> _loaded = [];
    private readonly Dictionary<Guid, IResourceRefConfig> _registered = [];
    /// <summary>
    /// The reverse of the map above. A config registered under two guids is found by both, but only
    /// the later guid is kept here.
    /// </summary>
    private readonly Dictionary<IResourceRefConfig, Guid> _guids = [];

    /// <summary>The types that <see cref="GetGlobalConfig{T}"/> can load.</summary>
    public static IEnumerable<Type> ConfigTypes => _locations.Keys;

    public T GetGlobalConfig<T>()
        where T : DataAsset
    {
        if (_loaded.TryGetValue(typeof(T), out var known)) return (T)known;
        // The lookup uses the exact type argument, so a base class or interface of a listed config
        // is not found. A new config class needs its own entry in the path table.
        if (!_locations.TryGetValue(typeof(T), out var path))
            throw new ArgumentException($"No config location configured for type '{typeof(T).FullName}'");
        var asset = App.Assets.LoadResource<T>(path) ??
                    throw new ArgumentException($"Config Resource file '{path}' could not be loaded! Are you sure it exists?");
        // Reached only after a successful load. A failed one leaves no entry, so the next request
        // tries again.
        _loaded.Add(typeof(T), asset);
        return asset;
    }

    /// <summary>
    /// Loads and caches under TConfig, so both overloads return the same instance. The constraint
    /// lets the compiler check the conversion.
    /// </summary>
    public TReturnType GetGlobalConfig<TConfig, TReturnType>()
        where TConfig : DataAsset, TReturnType =>
        GetGlobalConfig<TConfig>();

    public void RegisterConfig(IResourceRefConfig config, Guid guid)
    {
        // A taken guid ends the call before the reverse map changes, so the first config keeps its
        // guid and the rejected one gains none.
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
    /// Throws KeyNotFoundException for a config that was never registered, unlike the lookups by
    /// resource, which return null.
    /// </summary>
    public ResourceRef<T> GetResourceRef<T>(IResourceRefConfig config)
        where T : class, IAbstractResource =>
        ResourceRef<T>.Of(_guids[config]);

    private TConfig? GetConfig<TConfig, TResource>(ResourceRef<TResource> resourceRef)
        where TConfig : class, IResourceRefConfig
        where TResource : AbstractResource
    {
        // The type test fails for an unknown guid and also for a config of another class. A
        // StructureConfig registered under a road's guid, for example, makes GetRoadConfig log the
        // error and return null.
        if (_registered.GetValueOrDefault(resourceRef.Guid) is TConfig config) return config;
        // Only for the message: the reference itself may not resolve, and the guid is then the
        // only clue.
        var name = resourceRef.GetNull() is { } resource ? resource.Name : "Unresolved Resource";
        _logger.Error("Could not find Config for resource '{0}' (Guid: '{1}')", name, resourceRef);
        return null;
    }
}
