/*
 * Shows one shop offer and takes the player from its price to the purchase. Populate stores the
 * offer and fills in goods and price; Clear hides the tile so that it can be populated again. A
 * click on the price either selects the tile or goes straight to the buy step, which opens a popup
 * if currency is missing and otherwise calls the offer's purchase callback. The outcome arrives
 * later through ConfirmPurchase or FailPurchase, which only drive the animator.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Quendel.UI.Widgets.ValueDisplay;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>The tile of one offer: its goods, its price and the button that buys it.</summary>
public sealed class ShopCurrencyDisplay : Component
{
    /// <summary>
    /// The artwork index wraps at this number and so runs from 0 to 3.
    /// </summary>
    private const int SoftCurrencyArtworkCount = 4;

    private static readonly HostValue<int> _softCurrencyArtworkIndex = new(static () => 0);

    [Authored] private Animator _animator = null!;
    [Authored] private ValueHandler _amountValue = null!;
    [Authored] private ValueHandler _priceValue = null!;
    [Authored] private ValueHandler _buyButtonPriceValue = null!;
    [Authored] private RichLabel _priceText = null!;
    [Authored] private RichLabel _buyButtonPriceText = null!;
    [Authored] private Image _sprite = null!;

    /// <summary>The picture's size relative to its sprite. A scaled transform would enlarge the rasterized sprite.</summary>
    [Authored] private float _pictureScale = 1;

    [Authored] private float _bundlePictureScale = 1;
    [Authored] private ToggleGroup? _toggleGroup;
    [Authored] private AnimatedToggle _animatedToggle = null!;
    [Authored] private PlainLabel _currencyName = null!;
    [Authored] private Image _well = null!;

    /// <summary>The colour behind the picture, by the id of the first commodity.</summary>
    [Authored] private Dictionary<string, Color> _wellColors = [];

    /// <summary>Copies of the picture around it. Each later offer of a section shows two more, so that it looks larger.</summary>
    [Authored] private List<Image> _pictureCopies = [];

    /// <summary>Show the commodities after the first.</summary>
    [Authored] private List<ShopBundleItemDisplay> _bundleItems = [];

    /// <summary>
    /// ShopCurrencyPairDisplay reads this to find a free tile, so it turns true only after Populate
    /// has finished.
    /// </summary>
    public bool IsPopulated { get; private set; }

    public ProductData ProductData { get; private set; }

    public void Populate(ProductData productData)
    {
        _toggleGroup ??= GetComponentInParent<ToggleGroup>();
        // A reused tile must not start out selected for its new offer.
        _animatedToggle.IsOn = false;
        _animatedToggle.Group = _toggleGroup;
        // Must be set before ShowGoods, which reads the property and not the parameter.
        ProductData = productData;
        Owner.SetActive(true);
        var shop = DataReaders.Cache.Require<ShopDataReader>();
        ShowGoods(shop);
        ShowPrice(shop, productData.ProductPriceData);
        IsPopulated = true;
    }

    /// <summary>Called by the price. It selects the offer, whose buy button then spends the currency; the store asks by itself.</summary>
    public void PriceClicked()
    {
        // Selecting is pointless when the store asks for confirmation itself or the player cannot
        // pay. At a price of 500 and a balance of 300, the click leads directly to the popup for
        // the missing 200.
        if (ProductData.ProductPriceData.IsInAppPurchase || GetMissingAmount() > 0) BuyButtonClicked();
        else _animatedToggle.IsOn = true;
    }

    /// <summary>Called by the buy button, which a selected offer shows in place of its price.</summary>
    public void BuyButtonClicked()
    {
        // The balance is checked again here, because it may have changed since the offer was
        // selected.
        if (GetMissingAmount() is > 0 and var missing)
        {
            TaskRunner.Start(QuendelContainer.Get<IUiDirector>().AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(missing)));
            return;
        }

        _animatedToggle.IsOn = false;
        // Nothing in this class sets the flag back to false; it ends when Clear deactivates the
        // tile.
        _animator.SetBool("Purchase", true);
        ProductData.PurchaseProductCallback(ProductData.Id);
    }

    /// <summary>Deactivating also resets the animator, so a recycled tile does not show another offer's purchase.</summary>
    public void Clear()
    {
        Owner.SetActive(false);
        IsPopulated = false;
    }

    public void ConfirmPurchase() => _animator.SetTrigger("PurchaseSuccessfull");

    public void FailPurchase() => _animator.SetTrigger("PurchaseFailed");

    protected override void OnCreated() => _animatedToggle.OnValueChanged.AddListener(isOn => _animator.SetBool("Selected", isOn));

    /// <summary>
    /// Each call moves on to the next picture, in the order 0, 1, 2, 3, 0, so neighbouring soft
    /// currency offers differ. Populating a tile again also advances it.
    /// </summary>
    private static Sprite? NextSoftCurrencyArtwork()
    {
        var index = _softCurrencyArtworkIndex.Value;
        _softCurrencyArtworkIndex.Value = (index + 1) % SoftCurrencyArtworkCount;
        return DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<ShopCurrencyArtworkGlobalConfig>().GetCurrencySpriteAtIndex(index);
    }

    /// <summary>
    /// Zero or less means that the player can pay, so callers test for more than zero. A price of
    /// 120 with 50 owned gives 70. In-app purchases give 0, since no game currency is spent on
    /// them.
    /// </summary>
    private int GetMissingAmount() => ProductData.ProductPriceData is { IsInAppPurchase: false } price
        ? price.Amount - DataReaders.Cache.Require<IInventoryDataReader>().GetLocalItemCount(price.ItemResource)
        : 0;

    private void ShowGoods(ShopDataReader shop)
    {
        // An offer needs at least one commodity, because the first one decides the picture, the
        // colour, the amount and the name.
        var goods = ProductData.Commodities;
        var currency = goods[0].CurrencyResource;
        var isSoftCurrency = currency == Balancing.Singleton<CurrenciesSingleton>().SoftCurrency;
        var isBundle = goods.Count > 1;
        _sprite.Sprite = isSoftCurrency ? NextSoftCurrencyArtwork() : CurrencyIconProvider.GetCurrencySprite(currency, isLargeImage: true);
        _sprite.Enabled = _sprite.Sprite is not null;
        // Sized from the sprite, so that each picture keeps its own proportions.
        if (_sprite.Sprite is { } picture) _sprite.Rectangle.SetSize(picture.Size * (isBundle ? _bundlePictureScale : _pictureScale));
        _well.Color = _wellColors.GetValueOrDefault(currency.Guid.ToString(), _well.Color);
        _amountValue.Value = goods[0].Amount;
        _currencyName.Text = currency.GetNull()?.Name ?? "";
        _animator.SetBool("Bundle", isBundle);

        // Counts the products before this one in its section, which gives its position from 0.
        var position = shop.GetAllProducts(shop.GetSection(ProductData.Id).Id).TakeWhile(product => product.Id != ProductData.Id).Count();
        // The third offer has position 2 and shows four copies, the first shows none. Soft
        // currency has artwork of its own instead, and bundles need the room for their other
        // goods.
        var copies = isSoftCurrency || isBundle || !_sprite.Enabled ? 0 : 2 * position;
        foreach (var (i, copy) in _pictureCopies.Index())
        {
            copy.Sprite = _sprite.Sprite;
            copy.Enabled = i < copies;
        }

        // Slot 0 takes the second commodity, as the first is the main picture. Past the end of the
        // list the lookup gives null, which hides the slot and clears what an earlier offer left
        // there.
        foreach (var (i, item) in _bundleItems.Index()) item.Show(goods.ElementAtOrDefault(i + 1));
    }

    private void ShowPrice(ShopDataReader shop, ProductPriceData price)
    {
        // The value displays serve only prices in game currency. A store price is written directly
        // into the labels.
        _priceValue.Enabled = _buyButtonPriceValue.Enabled = !price.IsInAppPurchase;
        if (price.StoreSkuProductIdentifier is { } sku)
        {
            var details = shop.GetAppStoreProductData(sku);
            // The labels interpret markup, so the store's text is escaped to appear literally.
            _priceText.Text = _buyButtonPriceText.Text = Markup.Escape($"{details.CurrencyCode} {details.Price}");
            return;
        }

        var icon = CurrencyIconProvider.GetCurrencyTextSprite(price.ItemResource) ?? "";
        _priceValue.SetIcon(icon);
        _buyButtonPriceValue.SetIcon(icon);
        // The price and the buy button replace each other on selection, so both get the same
        // amount.
        _priceValue.Value = _buyButtonPriceValue.Value = price.Amount;
    }
}
