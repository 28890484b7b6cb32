using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>The tile of a bulldozer.</summary>
public sealed class OptimizedBulldozingInventoryListItem : OptimizedToggleableInventoryListItem<BulldozingResourceBuildEntryConfig, ConfigRef>
{
    private static readonly ILogger _logger = LoggerProvider.Get<OptimizedBulldozingInventoryListItem>();

    protected override void Initialize(BulldozingResourceBuildEntryConfig entryConfig)
    {
        try
        {
            SetIcon(null);
            SetLabel(null);
            LoadForResource<BulldozerConfig>(Resource.AssetId ?? "", Show);
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to initialize bulldozing list inventory item");
        }
    }

    private void Show(BulldozerConfig? config)
    {
        if (config is null)
        {
            _logger.Error("Could not load BulldozerConfig '{0}'", Resource.AssetId);
            return;
        }

        SetLabel(config.LocaId);
        LoadForResource<Sprite>(config.BulldozerIcon.RuntimeKey, SetIcon);
    }
}
