using Korvex.Library.Logging;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.Utilities.RandomProvider;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>Loads a brush with the configurations of all its props, and picks the next prop by weight.</summary>
/// <typeparam name="TBrushConfig">The kind of brush this placer accepts.</typeparam>
/// <typeparam name="TPropConfig">The asset type of its props.</typeparam>
/// <typeparam name="TPropConfigSubstitute">The type under which props are handed out.</typeparam>
public abstract class PropPlacerBase<TBrushConfig, TPropConfig, TPropConfigSubstitute>
    where TBrushConfig : class, IBrushConfigBase
    where TPropConfig : class, TPropConfigSubstitute
    where TPropConfigSubstitute : class
{
    private static readonly ILogger _logger = LoggerProvider.Get<PropPlacerBase<TBrushConfig, TPropConfig, TPropConfigSubstitute>>();

    private readonly Dictionary<string, TPropConfigSubstitute?> _configs = [];
    private Chance<string>? _chancesCache;
    private (ResourceRef<BrushResource> Brush, Action<TBrushConfig>? OnAssetsLoaded)? _nextRequest;

    public bool IsLoading { get; private set; }

    /// <summary>Null while a brush is loading, and after a load has failed.</summary>
    public TBrushConfig? Brush { get; private set; }

    /// <summary>A request made during a load supersedes it: only the newest request calls back.</summary>
    public void LoadBrushAndProps(ResourceRef<BrushResource> brush, Action<TBrushConfig>? onAssetsLoaded = null)
    {
        _nextRequest = (brush, onAssetsLoaded);
        if (!IsLoading) TaskRunner.Start(LoadRequestsAsync());
    }

    /// <summary>The config is null when the brush has no props or the picked one could not be loaded.</summary>
    public (TPropConfigSubstitute? Config, string AssetKey) GetNextProp()
    {
        if (IsLoading) throw new InvalidOperationException("GetNextProp called while loading");
        return _chancesCache?.GetNext() is { } key ? (_configs[key], key) : (null, "");
    }

    // Every stroke loads its brush again, and each request to the asset system would keep a handle.
    private static async Task<T?> LoadAsync<T>(string key)
        where T : class =>
        Assets.GetFromCache<T>(key) ?? await Assets.LoadAssetAsync<T>(key);

    private async Task LoadRequestsAsync()
    {
        IsLoading = true;
        Action<TBrushConfig>? onAssetsLoaded = null;
        while (_nextRequest is { } request)
        {
            _nextRequest = null;
            onAssetsLoaded = request.OnAssetsLoaded;
            await LoadPropsAsync(request.Brush);
        }

        IsLoading = false;
        if (Brush is not null) onAssetsLoaded?.Invoke(Brush);
    }

    private async Task LoadPropsAsync(ResourceRef<BrushResource> brushRef)
    {
        Brush = null;
        _chancesCache = null;
        _configs.Clear();
        try
        {
            var key = brushRef.Get().ConfigFile!.AssetId!;
            var brush = await LoadAsync<BrushConfigBase>(key) as TBrushConfig ??
                        throw new InvalidOperationException($"'{key}' is not a {typeof(TBrushConfig).Name}.");
            var props = brush.PropChances;
            var configs = await Task.WhenAll(props.Select(static prop => LoadAsync<TPropConfig>(prop.AssetAddress.AssetGuid)));
            _chancesCache = new Chance<string>(new EngineRandomProvider());
            for (var i = 0; i < props.Length; i++)
            {
                _configs[props[i].AssetAddress.AssetGuid] = configs[i];
                _chancesCache.Set(props[i].AssetAddress.AssetGuid, props[i].Frequency);
            }

            Brush = brush;
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to load asset");
        }
    }
}
