using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;

/// <summary>Base of the build menu's item views. A view is reset whenever it is rebound or disabled, so no handler outlives its binding.</summary>
public abstract class OptimizedResourceListItem<TEntryConfig, TResource> : MultiTemplateListItem<BuildEntryConfig>, IResettableItem
    where TEntryConfig : ResourceBuildEntryConfig<TResource>
{
    public int Index { get; private set; }

    public TResource Resource { get; private set; } = default!;

    public override void OnUiUpdate(BuildEntryConfig item)
    {
        Reset();
        var entry = (TEntryConfig)item;
        Index = entry.Index;
        Resource = entry.Resource;
        Initialize(entry);
    }

    public abstract void Reset();

    protected abstract void Initialize(TEntryConfig entryConfig);

    protected override void OnDisabled() => Reset();

    /// <summary>Loads an asset for the current resource. The callback is dropped if the view shows another resource by then.</summary>
    protected void LoadForResource<T>(object key, Action<T?> onLoaded)
        where T : class
    {
        if (Assets.GetFromCache<T>(key) is { } cached)
        {
            onLoaded(cached);
            return;
        }

        var resource = Resource;
        Assets.LoadAsset<T>(key, asset =>
        {
            if (!IsDestroyed && EqualityComparer<TResource>.Default.Equals(Resource, resource)) onLoaded(asset);
        });
    }

    /// <summary>Loads the configuration of the current resource and shows it. A missing one is logged with its asset id.</summary>
    protected void LoadConfig<TConfig>(string? assetId, Action<TConfig> show, ILogger logger, string missingMessage)
        where TConfig : class =>
        LoadForResource<TConfig>(assetId ?? "", config =>
        {
            if (config is null) logger.Error(missingMessage, assetId);
            else show(config);
        });

    /// <summary>Without a sprite the image is hidden; it would draw a plain rectangle.</summary>
    protected static void ShowIcon(Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Enabled = sprite is not null;
    }
}
