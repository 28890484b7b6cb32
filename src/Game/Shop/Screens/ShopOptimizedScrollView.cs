/*
 * Turns the sections of a shop into one flat list of columns and gaps, and sizes the columns to
 * the window. PopulateShopView replaces the whole list; from then on SelectTemplate picks a
 * template for each item, and UpdateViewsHolder sets the width before the base class fills the
 * view. A change of viewport size runs the same width calculation again for the visible views.
 * Purchase outcomes go straight to the tiles that exist at that moment.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>The offers of one shop. An item is a column of one or two offers, or null for the gap after a section.</summary>
public sealed class ShopOptimizedScrollView : MultiTemplateOptimizedView<List<ProductData>?>
{
    private const int OffersPerColumn = 2;
    private const string VisibleParameter = "Visible";
    private const string ColumnTemplate = "ShopColumn_2SmallOffers_Currency";
    private const string SpacerTemplate = "ShopColumn_SectionSpacer";

    [Authored] private Animator _animator = null!;

    /// <summary>Columns grow up to this width to fill a wide window.</summary>
    [Authored] private float _maxColumnWidth = 440;

    /// <summary>Leaves out offers without goods or with an item that the balancing lacks, whose tiles would be blank.</summary>
    public void PopulateShopView(List<SectionId> sectionIds)
    {
        var reader = DataReaders.Cache.Require<ShopDataReader>();
        var items = new List<List<ProductData>?>();
        foreach (var sectionId in sectionIds)
        {
            // Offers are filtered before they are chunked, so a dropped offer leaves no hole: five
            // remaining offers become columns of 2, 2 and 1.
            var columns = reader.GetAllProducts(sectionId).Where(HasKnownGoods).Chunk(OffersPerColumn).ToList();
            items.AddRange(columns.Select(static column => column.ToList()));
            // A section that lost all its offers adds no gap either, so a Count of zero means that
            // nothing is on sale.
            if (columns.Count > 0) items.Add(null);
        }

        _animator.SetBool(VisibleParameter, true);
        Clear();
        SetItems(items);
    }

    public void Hide() => _animator.SetBool(VisibleParameter, false);

    /// <summary>
    /// Null fails the pattern and so gets the spacer.
    /// </summary>
    public override string SelectTemplate(List<ProductData>? item) => item is { Count: <= OffersPerColumn } ? ColumnTemplate : SpacerTemplate;

    public void UpdatePurchasedDisplayElement(ProductId productId, bool purchaseSuccessful)
    {
        foreach (var tile in Content.GetComponentsInChildren<ShopCurrencyDisplay>())
        {
            if (tile.ProductData.Id != productId) continue;
            if (purchaseSuccessful) tile.ConfirmPurchase();
            else tile.FailPurchase();
        }
    }

    protected override void OnCreated() => ViewportSizeChanged += FitVisibleColumns;

    protected override void UpdateViewsHolder(SimpleBaseVh<List<ProductData>?> newOrRecycled)
    {
        FitColumn(newOrRecycled);
        base.UpdateViewsHolder(newOrRecycled);
    }

    private void FitVisibleColumns()
    {
        foreach (var view in VisibleViews) FitColumn(view);
        RequestSecondPass();
    }

    private void FitColumn(SimpleBaseVh<List<ProductData>?> view)
    {
        // Gaps keep their template's width. Past this line the data holds at least one column, so
        // the division below never has a zero divisor.
        if (Data[view.ItemIndex] is null) return;
        var columns = Data.Count(static item => item is not null);
        // Sections of two and one columns make five items: three columns, two gaps, four spacings.
        // With a gap of 40, a spacing of 10 and a viewport of 1200, the gaps take 120 and each
        // column gets 360.
        var gaps = (Count - columns) * Parameters.CachedTemplates[SpacerTemplate].Size.X + (Count - 1) * Parameters.Spacing;
        var available = MathF.Floor((Viewport.Size.X - gaps) / columns);
        // Math.Clamp throws if the maximum is below the template's width.
        view.Root.SetWidth(Math.Clamp(available, Parameters.CachedTemplates[ColumnTemplate].Size.X, _maxColumnWidth));
    }

    /// <summary>
    /// All is true for an empty list, hence the separate check of the count.
    /// </summary>
    private static bool HasKnownGoods(ProductData product) =>
        product.Commodities.Count > 0 && product.Commodities.All(static goods => goods.CurrencyResource.GetNull() is not null);
}
