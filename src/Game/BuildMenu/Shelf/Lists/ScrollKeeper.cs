using System.Collections;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;

namespace Korvex.Vantor.Core.BuildInventory.ListManagers;

/// <summary>Keeps the player's place when entries move between list and grid. Shared by the road, structure and brush lists.</summary>
internal sealed class ScrollKeeper<TConfig, TResource>(BuildInventoryController controller, OptimizedResourceListItem<TConfig, TResource> itemTemplate)
    where TConfig : ResourceBuildEntryConfig<TResource>
{
    private readonly float _templateWidth = ((RectTransform)itemTemplate.Transform).SizeDelta.X;
    private int? _selectedEntryIndex;

    /// <summary>Closes the grid, if it is open, and opens the list at this entry's row.</summary>
    public void CollapseTo(int entryIndex)
    {
        if (!controller.IsInventoryExpanded) return;
        _selectedEntryIndex = entryIndex;
        controller.OnToggleInventoryExtension(false);
        _selectedEntryIndex = null;
    }

    /// <summary>
    /// A routine that calls <see cref="CollapseTo"/> in the next frame, when the toggle group has finished with the click.
    /// </summary>
    public IEnumerator CollapseNextFrame(int entryIndex)
    {
        yield return null;
        if (!controller.IsDestroyed) CollapseTo(entryIndex);
    }

    /// <summary>Scrolls the target to the row of the chosen entry, or else of the first entry that the source shows.</summary>
    public void KeepPosition(IOptimizedBuildInventoryListDisplay fromList, IOptimizedBuildInventoryListDisplay toList)
    {
        var expanded = controller.IsInventoryExpanded;

        // Measured on the grid every time: it is narrower than the list, and the window and the filter menu resize it.
        var gridWidth = (expanded ? toList : fromList).ContentParent.Size.X;
        var rowSize = Math.Max(1, (int)(gridWidth / _templateWidth));
        var row = (_selectedEntryIndex ?? FindFirstVisibleEntry(fromList.ContentParent)) / rowSize;
        toList.ScrollTo(expanded ? row : row * rowSize, 0, 0);
    }

    /// <summary>An item counts as visible when its centre is.</summary>
    private static int FindFirstVisibleEntry(RectTransform content)
    {
        int? first = null;
        foreach (var item in content.GetComponentsInChildren<OptimizedResourceListItem<TConfig, TResource>>())
        {
            var rect = (RectTransform)item.Transform;
            var centre = content.InversePoint(rect.Point(new Vector3(rect.Rect.Center, 0)));
            if (content.Rect.Contains(new Vector2(centre.X, centre.Y))) first = Math.Min(first ?? item.Index, item.Index);
        }

        return first ?? 0;
    }
}
