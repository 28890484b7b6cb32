using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>A build menu display that list managers populate, in either its list or its grid form.</summary>
public interface IOptimizedBuildInventoryListDisplay
{
    RectTransform ContentParent { get; }

    /// <summary>The entries shown, as a flat list.</summary>
    List<BuildEntryConfig> RawData { get; }

    /// <summary>The index is that of an entry in the list, and of a row in the grid.</summary>
    void ScrollTo(int itemIndex, float normalizedOffsetFromViewportStart, float normalizedPositionOfItemPivotToUse);

    void Populate<TConfig>(IReadOnlyList<TConfig> resources)
        where TConfig : BuildEntryConfig;

    void TransferItemsFrom(IOptimizedBuildInventoryListDisplay fromList);

    /// <summary>Locks the scroll position until the condition is false.</summary>
    void StopScrollingMovement(Func<bool> whileCondition);

    void ClearList();
}
