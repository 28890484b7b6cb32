using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities.RandomProvider;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>Loads a brush with the configurations of all its props, and picks the next prop by weight.</summary>
/// <typeparam name="TBrushConfig">The kind of brush this placer accepts.</typeparam>
/// <typeparam name="TPropConfig">The asset type of its props.</typeparam>
/// <typeparam name="TPropConfigSubstitute">The type under which props are returned.</typeparam>
public abstract class PropPlacerBase<TBrushConfig, TPropConfig, TPropConfigSubstitute>
    where TBrushConfig : class, IBrushConfigBase
    where TPropConfig : class, TPropConfigSubstitute
    where TPropConfigSubstitute : class
{
    private static readonly ILogger _logger = LoggerProvider.Get<PropPlacerBase<TBrushConfig, TPropConfig, TPropConfigSubstitute>>();

    private readonly Dictionary<string, TPropConfigSubstitute?> _configs = [];
    private readonly List<Task<(string AssetKey, TPropConfigSubstitute? Config)>> _tasks = [];
    private Chance<string>? _chancesCache;
    private (ResourceRef<BrushResource> Brush, Action<TBrushConfig>? OnAssetsLoaded)? _nextRequest;

    public bool IsLoading { get; private set; }

    /// <summary>The previous brush until the next one has arrived. Null before the first load and after a failed one.</summary>
    public TBrushConfig? Brush { get; private set; }

    /// <summary>The config is null when its asset cannot be loaded.</summary>
    public static async Task<(string AssetKey, TPropConfigSubstitute? Config)> LoadConfigTask(PropChance propChance)
    {
        var key = propChance.AssetAddress.AssetGuid;
        return (key, await LoadAsync<TPropConfig>(key));
    }

    /// <summary>A request made during a load is loaded next and supersedes it: only the newest request calls back.</summary>
    public void LoadBrushAndProps(ResourceRef<BrushResource> brush, Action<TBrushConfig>? onAssetsLoaded = null)
    {
        if (IsLoading) _nextRequest = (brush, onAssetsLoaded);
        else TaskRunner.Start(LoadPropsAsync(brush, onAssetsLoaded, rethrowExceptions: false));
    }

    /// <summary>The load itself; no other may be running. A failure is logged and leaves the placer without props.</summary>
    public async Task LoadPropsAsync(ResourceRef<BrushResource> brush, Action<TBrushConfig>? onAssetsLoaded, bool rethrowExceptions)
    {
        if (IsLoading) throw new InvalidOperationException("Another brush is still loading.");

        IsLoading = true;
        _chancesCache = null;
        _configs.Clear();
        try
        {
            var key = brush.Get().ConfigFile!.AssetId!;
            Brush = await LoadAsync<BrushConfigBase>(key) as TBrushConfig ??
                    throw new InvalidOperationException($"'{key}' is not a {typeof(TBrushConfig).Name}.");
            foreach (var (assetKey, config) in await Task.WhenAll(LoadConfigTasks(Brush))) _configs[assetKey] = config;
            if (_nextRequest is null) onAssetsLoaded?.Invoke(Brush);
        }
        catch (Exception exception)
        {
            Brush = null;
            _logger.Error(exception, "Failed to load asset");
            if (rethrowExceptions) throw;
        }
        finally
        {
            IsLoading = false;
            StartNextRequest();
        }
    }

    /// <summary>Starts one load per prop of the brush. The list is reused by the next call.</summary>
    public List<Task<(string AssetKey, TPropConfigSubstitute? Config)>> LoadConfigTasks(TBrushConfig brushConfig)
    {
        _tasks.Clear();
        foreach (var propChance in brushConfig.PropChances) _tasks.Add(LoadConfigTask(propChance));
        return _tasks;
    }

    /// <summary>Makes one prop the only choice until the next load, without loading anything.</summary>
    public void SetUpSingleProp(float chance, string assetKey, TPropConfigSubstitute config, IRandomProvider randomProvider)
    {
        _chancesCache = new Chance<string>(randomProvider, [(chance, assetKey)]);
        _configs[assetKey] = config;
    }

    /// <summary>The config is null when the brush has no props or the picked one could not be loaded.</summary>
    public (TPropConfigSubstitute? Config, string AssetKey) GetNextProp()
    {
        if (IsLoading) throw new InvalidOperationException("GetNextProp called while loading");

        _chancesCache ??= CreatePicker();
        return _chancesCache.GetNext() is { } key ? (_configs.GetValueOrDefault(key), key) : (null, "");
    }

    // Every stroke loads its brush again, and each request to the asset system would keep a handle.
    private static async Task<T?> LoadAsync<T>(string key)
        where T : class =>
        Assets.GetFromCache<T>(key) ?? await Assets.LoadAssetAsync<T>(key);

    private Chance<string> CreatePicker()
    {
        var picker = new Chance<string>(new EngineRandomProvider());
        foreach (var prop in Brush?.PropChances ?? []) picker.Set(prop.AssetAddress.AssetGuid, prop.Frequency);
        return picker;
    }

    private void StartNextRequest()
    {
        if (_nextRequest is not { } request) return;

        _nextRequest = null;
        LoadBrushAndProps(request.Brush, request.OnAssetsLoaded);
    }
}
