using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Shared.DisplayElements;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>The grid of tags in the filter menu. Each population replaces the items; colours have their own cell size.</summary>
public sealed class FilterSelectionListDisplay : ResourceListDisplay
{
    [Authored] private GridLayout _contentGridLayout = null!;
    [Authored] private Vector2 _defaultCellSize = new(280, 64);
    [Authored] private Vector2 _colorCellSize = new(64, 64);

    protected override void Populate<TListItem, TResourceRef>(
        SceneObjectPool listItemPool, IReadOnlyList<TResourceRef> resources, Action<TListItem> onListItemInitialized)
    {
        ClearList();
        _contentGridLayout.CellSize = typeof(TResourceRef) == typeof(ResourceRef<ColorTagResource>) ? _colorCellSize : _defaultCellSize;
        base.Populate(listItemPool, resources, onListItemInitialized);
    }
}
