/*
 * Loads in two phases. Configs of roads and structures are fetched side by side and registered
 * under the ids of their balancing records, and the caller can await this. The prefabs and sprites
 * they refer to are then started without being awaited; their callbacks set two flags, which
 * IsPreloadingDone combines.
 */
using System.Diagnostics;
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.System.AssetLoading;

/// <summary>
/// Registers the config of every road and structure in the balancing data, then loads their models and thumbnails in the
/// background.
/// </summary>
public sealed class AssetPreLoader
{
    private static readonly ILogger _logger = LoggerProvider.Get<AssetPreLoader>();

    /// <summary>
    /// Set only by the callbacks of the asset loads, so both flags stay false when LoadConfigsAsync
    /// is called without preloading.
    /// </summary>
    private bool _areRoadsPreloaded;
    private bool _areStructuresPreloaded;

    /// <summary>True once every load has been attempted; failures are logged.</summary>
    public bool IsPreloadingDone => _areRoadsPreloaded && _areStructuresPreloaded;

    /// <summary>Completes when the configurations are registered; the assets may still be loading.</summary>
    public async Task LoadConfigsAsync(IConfigDataReader configDataReader, bool preLoadAssets)
    {
        var stopwatch = Stopwatch.StartNew();
        var roads = LoadAndRegisterConfigsAsync<RoadConfig, RoadResource>("Roads", configDataReader, static road => road.ConfigFile?.AssetId);
        var structures = LoadAndRegisterConfigsAsync<StructureConfig, StructureResource>(
            "Structures", configDataReader, static structure => structure.StructureConfig?.AssetId);
        await Task.WhenAll(roads, structures);
        _logger.Info("[LOADING] All configs loaded and registered, took: {0}", stopwatch.Elapsed);
        if (!preLoadAssets) return;
        // WhenAll has completed, so reading Result neither blocks nor throws here.
        PreloadRoadAssets(roads.Result);
        PreloadStructureAssets(structures.Result);
    }

    private static async Task<List<TConfig>> LoadAndRegisterConfigsAsync<TConfig, TResource>(
        string logLabel, IConfigDataReader configDataReader, Func<TResource, string?> configAssetIdGetter)
        where TConfig : DataAsset, IResourceRefConfig
        where TResource : AbstractResource
    {
        _logger.Info("[LOADING] Starting {0} config loading", logLabel);
        // Keyed by asset id to find the record again after loading. Two records that name the same
        // config make ToDictionary throw, as does a record without one.
        var resources = Balancing.GetAll<TResource>().ToDictionary(
            resource => configAssetIdGetter(resource) ?? throw new InvalidOperationException($"The record '{resource.Name}' names no configuration."));
        // Turns the loader's callback into something to await. A null list counts as failure and
        // ends the whole config loading with an exception.
        var loading = new TaskCompletionSource<List<TConfig>?>();
        Assets.LoadAssetList<TConfig>([.. resources.Keys], loading.SetResult);
        var configs = await loading.Task ?? throw new InvalidOperationException($"The configurations of {logLabel} cannot be loaded.");
        _logger.Info("[LOADING] Loaded {0} {1} configs", configs.Count, logLabel);
        // The lookup relies on each config's name being equal to the asset id in its record; a
        // config with another name throws KeyNotFoundException.
        foreach (var config in configs) configDataReader.RegisterConfig(config, resources[config.Name].Id.Guid);
        return configs;
    }

    private void PreloadRoadAssets(List<RoadConfig> configs)
    {
        var keys = new List<object>();
        foreach (var config in configs)
        {
            keys.Add(config.Template.RuntimeKey);
            keys.Add(config.PreviewTemplate.RuntimeKey);
        }

        new BatchedAssetLoader<SceneObject>("Road prefabs").Load(keys, _ => _areRoadsPreloaded = true);
    }

    private void PreloadStructureAssets(List<StructureConfig> configs)
    {
        // Prefabs and sprites load separately and may finish in either order. If the prefabs are
        // first, that is one callback of two and the flag stays false until the sprites report
        // too.
        var both = new CallbackGroup(2, () => _areStructuresPreloaded = true);
        new BatchedAssetLoader<SceneObject>("Structure prefabs")
            .Load(configs.ConvertAll(static config => config.StructureTemplateAssetReference.RuntimeKey), _ => both.ReceiveCallback());
        new BatchedAssetLoader<Sprite>("Structure sprites")
            .Load(configs.ConvertAll(static config => config.StructureIconAssetReference.RuntimeKey), _ => both.ReceiveCallback());
    }
}
