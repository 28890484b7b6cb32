using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>The collapsed build menu: one scrolling row with an item view per entry.</summary>
public sealed class OptimizedBuildInventoryListDisplay : BuildInventoryDisplay<BuildEntryConfig>
{
    public override string SelectTemplate(BuildEntryConfig item) => item.TemplateKey;

    protected override void ShowEntries() => SetItems(RawData);
}
