/*
 * Fills a bulldozer tile through two chained loads: the configuration supplies the label and the
 * key of the sprite, and the sprite load then supplies the icon.
 */
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>Shows a bulldozer in the build menu. Switching it on decides what a touch removes.</summary>
public sealed class OptimizedBulldozingInventoryListItem : OptimizedToggleableInventoryListItem<BulldozingResourceBuildEntryConfig, ConfigRef>
{
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedBulldozingInventoryListItem>();

    protected override void Initialize(BulldozingResourceBuildEntryConfig entryConfig)
    {
        try
        {
            // Label and icon both depend on the load, so both are emptied first; a reused tile
            // would otherwise show the former bulldozer until it finishes.
            SetIcon(null);
            SetLabel(null);
            LoadConfig<BulldozerConfig>(Resource.AssetId, Show, _logger, "Could not load BulldozerConfig '{0}'");
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to initialize bulldozing list inventory item");
        }
    }

    private void Show(BulldozerConfig config)
    {
        SetLabel(config.LocaId);
        // The tile can be rebound between the two loads, so the sprite load checks the resource
        // again.
        LoadForResource<Sprite>(config.BulldozerIcon.RuntimeKey, SetIcon);
    }
}
