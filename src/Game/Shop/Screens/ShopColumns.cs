/*
 * Fills the columns of the shop list, which are either a pair of offer tiles or an empty gap. Both
 * take the same item type, so they can stand in one list.
 */
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>A column of the shop list, with up to two offer tiles.</summary>
public sealed class ShopCurrencyPairDisplay : MultiTemplateListItem<List<ProductData>?>
{
    private static readonly ILogger _logger = LoggerProvider.Get<ILogger>();

    [Authored] private ShopCurrencyDisplay _topCurrencyDisplay = null!;
    [Authored] private ShopCurrencyDisplay _bottomCurrencyDisplay = null!;

    public override void OnUiUpdate(List<ProductData>? item)
    {
        // Both tiles are emptied first, because the loop picks a tile by IsPopulated and would
        // otherwise find those of the previous item taken.
        _topCurrencyDisplay.Clear();
        _bottomCurrencyDisplay.Clear();
        // Null counts as no products and leaves both tiles hidden. The first product goes to the
        // top, the second to the bottom, and a third is only logged.
        foreach (var product in item ?? [])
        {
            if (!_topCurrencyDisplay.IsPopulated) _topCurrencyDisplay.Populate(product);
            else if (!_bottomCurrencyDisplay.IsPopulated) _bottomCurrencyDisplay.Populate(product);
            else _logger.Error("Both currency displays are already populated, You should clear this pair display before trying to add currency display elements");
        }
    }
}

/// <summary>The gap between two sections of the shop list.</summary>
public sealed class ShopSpacerDisplay : MultiTemplateListItem<List<ProductData>?>
{
    /// <summary>
    /// A gap has no content to update.
    /// </summary>
    public override void OnUiUpdate(List<ProductData>? item)
    {
    }
}
