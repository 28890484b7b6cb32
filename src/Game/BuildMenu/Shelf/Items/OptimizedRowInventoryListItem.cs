/*
 * Lays out one grid row from a list of entries and reuses item views between binds. Each update
 * keeps the leading views whose template keys still match, returns the rest to their pools, takes
 * views for the remaining entries, then binds and positions the whole row. The key stored on a
 * view leads back to the pool it came from.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;

/// <summary>One row of the grid. It places its item views from left to right and pools them by template.</summary>
public sealed class OptimizedRowInventoryListItem : MultiTemplateListItem<GridConfig<BuildEntryConfig>>
{
    private static readonly Vector2 _middleLeft = new(0, 0.5f);

    [Authored] private float _cellSpacing;
    private readonly Dictionary<string, SceneObjectPool> _listItemPools = [];
    private readonly List<MultiTemplateListItem<BuildEntryConfig>> _elements = [];

    public float CellSpacing
    {
        get => _cellSpacing;
        set => _cellSpacing = value;
    }

    /// <summary>Views whose template still fits are rebound in place; switching them off and on costs far more.</summary>
    public override void OnUiUpdate(GridConfig<BuildEntryConfig> item)
    {
        var entries = item.EntryConfigs;
        // Counts the matching prefix only. With views A, A, B and entries A, B, B it stops at 1:
        // the last two views are freed and two B views are taken.
        var kept = 0;
        while (kept < _elements.Count && kept < entries.Count && _elements[kept].TemplateKey == entries[kept].TemplateKey) kept++;
        // Runs backwards so that removing a view doesn't shift those still to be visited.
        for (var i = _elements.Count - 1; i >= kept; i--)
        {
            _listItemPools[_elements[i].TemplateKey].Free(_elements[i].Owner);
            _elements.RemoveAt(i);
        }

        var x = 0f;
        for (var i = 0; i < entries.Count; i++)
        {
            var template = item.ListItemTemplates[entries[i].TemplateKey];
            if (i >= kept) _elements.Add(TakeView(entries[i].TemplateKey, template));
            _elements[i].OnUiUpdate(entries[i]);

            var rect = (RectTransform)_elements[i].Transform;
            rect.SizeDelta = TemplateParams.ApplyOverride(template.SizeDelta, item.ListItemSizeDeltaOverride);
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = _middleLeft;
            rect.AnchoredPosition = new Vector2(x, 0);
            // The pivot is at the left edge, so x is where a tile begins: widths of 100 with a
            // spacing of 10 give 0, 110 and 220.
            x += rect.SizeDelta.X + _cellSpacing;
        }
    }

    private MultiTemplateListItem<BuildEntryConfig> TakeView(string key, RectTransform template)
    {
        // Checked on the template, before a pool is created or a view is taken from it.
        if (template.GetComponent<MultiTemplateListItem<BuildEntryConfig>>() is null)
        {
            throw new InvalidOperationException(
                $"Optimized grid item '{key}' doesn't have a component '{typeof(MultiTemplateListItem<BuildEntryConfig>).Name}' attached");
        }

        if (!_listItemPools.TryGetValue(key, out var pool)) _listItemPools[key] = pool = new SceneObjectPool(template.Owner, Transform);
        var view = pool.Get().GetComponent<MultiTemplateListItem<BuildEntryConfig>>()!;
        // Both are set before the caller binds the view; the key is also needed later to free it.
        view.Container = Container;
        view.TemplateKey = key;
        return view;
    }
}
