using Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>The expanded build menu: a vertical list of rows, each with as many entries as fit its width.</summary>
public sealed class OptimizedBuildInventoryGridDisplay : BuildInventoryDisplay<GridConfig<BuildEntryConfig>>
{
    public const string ROW_KEY = "row";

    [Authored] private Vector2 _rowAnchorMin = new(0, 1);
    [Authored] private Vector2 _rowAnchorMax = new(1, 1);

    /// <summary>Between the items of a row, and above and below them. It does not count when entries are packed into rows.</summary>
    [Authored] private float _cellSpacing;

    [Authored] private Vector2 _rowItemSizeDeltaOverride = new(-1, -1);

    /// <summary>Widens the items so that a full row ends at the content's edge. For entries of one width.</summary>
    [Authored] private bool _fillsRows;

    private readonly List<GridConfig<BuildEntryConfig>> _gridConfigs = [];

    public override string SelectTemplate(GridConfig<BuildEntryConfig> item) => ROW_KEY;

    /// <summary>Before the list view has initialized there are no templates to measure; the entries are packed once it has.</summary>
    protected override void ShowEntries()
    {
        if (!IsInitialized) return;
        _gridConfigs.Clear();
        var available = Content.Size.X;
        GridConfig<BuildEntryConfig>? row = null;
        var used = 0f;
        foreach (var entry in RawData)
        {
            var width = TemplateParams.ApplyOverride(Parameters.CachedTemplates[entry.TemplateKey].SizeDelta, _rowItemSizeDeltaOverride).X;
            if (row is null || used + width > available)
            {
                _gridConfigs.Add(row = CreateRow(width, available));
                used = 0;
            }

            row.EntryConfigs.Add(entry);
            used += width;
        }

        SetItems(_gridConfigs);
    }

    protected override void OnStarted()
    {
        ViewportSizeChanged += ShowEntries;
        IsHorizontal = false;
        base.OnStarted();
        Parameters.CachedTemplates[ROW_KEY] = CreateRowTemplate();
        ShowEntries();
    }

    private GridConfig<BuildEntryConfig> CreateRow(float itemWidth, float available)
    {
        var size = _rowItemSizeDeltaOverride;
        if (_fillsRows && itemWidth <= available) size.X = available / MathF.Floor(available / itemWidth);
        return new GridConfig<BuildEntryConfig> { ListItemTemplates = Parameters.CachedTemplates, ListItemSizeDeltaOverride = size };
    }

    private RectTransform CreateRowTemplate()
    {
        if (Parameters.CachedTemplates.Count == 0) throw new InvalidOperationException("There are no item templates for the grid.");
        var itemSize = TemplateParams.ApplyOverride(Parameters.CachedTemplates.GetAt(0).Value.Size, Parameters.ItemSizeDeltaOverride);
        var height = itemSize.Y + 2 * _cellSpacing;
        Parameters.ItemSizeDeltaOverride = Parameters.ItemSizeDeltaOverride with { Y = height };

        var rect = new RectTransform { AnchorMin = _rowAnchorMin, AnchorMax = _rowAnchorMax, SizeDelta = new Vector2(0, height) };
        var row = new SceneObject("Row", rect) { Layer = Owner.Layer };
        row.SetActive(false);
        row.SetParent(Owner, keepWorldPlacement: false);
        row.AddComponent<OptimizedRowInventoryListItem>().CellSpacing = _cellSpacing;

        // Invisible, but it receives drags that start between the items.
        row.AddComponent<Image>().Color = new Color(0, 0, 0, 0);
        return rect;
    }
}
