/*
 * Shows one shop of the catalogue, chosen by using the numeric value of the tab type as a
 * position. Open rereads the catalogue and refills the scroll view each time, while Close only
 * hides it. The controller must wait for IsInitialized before it calls Open.
 */
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Shops.Data;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>One tab of the shop screen: lists the shop at its position in the catalogue.</summary>
public sealed class ShopViewTabView : Component
{
    [Authored] private ShopOptimizedScrollView _shopOptimizedScrollView = null!;
    [Authored] private ShopViewTabType _myShopViewTabType = ShopViewTabType.Structures;
    [Authored] private AnimatedToggle _toggle = null!;
    [Authored] private SceneObject _emptyNotice = null!;

    public ShopViewTabType MyShopViewTabType => _myShopViewTabType;

    public bool IsInitialized => !IsDestroyed && _shopOptimizedScrollView.IsInitialized;

    /// <summary>A tab without a shop shows the empty state.</summary>
    public void Open()
    {
        var reader = DataReaders.Cache.Require<ShopDataReader>();
        // Skip and Take yield an empty sequence when the position is past the last shop, so the
        // view is filled with nothing instead of an index throwing.
        var shop = reader.GetAllShops().Skip((int)MyShopViewTabType).Take(1);
        _shopOptimizedScrollView.PopulateShopView([.. shop.SelectMany(data => reader.GetAllSections(data.Id)).Select(static section => section.Id)]);
        // Count is read after the fill, so the notice also appears for a shop whose offers were
        // all left out.
        _emptyNotice.SetActive(_shopOptimizedScrollView.Count == 0);
        _toggle.IsOn = true;
    }

    public void Close() => _shopOptimizedScrollView.Hide();

    public void UpdatePurchasedDisplayElement(ProductId productId, bool purchaseWasSuccessful) =>
        _shopOptimizedScrollView.UpdatePurchasedDisplayElement(productId, purchaseWasSuccessful);
}
