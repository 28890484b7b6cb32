/*
 * Plays purchases through the shop screen while tests make the backend refuse requests or lose
 * responses, and checks balances, tiles and the requests that were sent. Most tests call OpenShop,
 * then Buy for a price in gems or Pay for one in money. The account lives in a directory that
 * outlasts a single game, so a second PlayedGame on it continues where the first stopped. TileOf
 * finds a tile by its backend ids, and Tile renames it so that the driver can reach it by a path.
 * WaitFor comes before most presses, because input is locked while something appears.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Controllers;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.DisplayElements;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Shop;

public sealed class ShopScreenTests : IDisposable
{
    // Backend section and offer ids in the currencies shop.
    private static readonly (int Section, int Offer) _fewGems = (1, 1);
    /// <summary>
    /// Ordered only while the payment for the few gems is still open, to show that a second order
    /// fails then.
    /// </summary>
    private static readonly (int Section, int Offer) _moreGems = (1, 2);
    private static readonly (int Section, int Offer) _coinsForHundredGems = (2, 1);
    /// <summary>
    /// Costs exactly 1000 gems: a test below starts with that many and ends with none.
    /// </summary>
    private static readonly (int Section, int Offer) _coinsForThousandGems = (2, 3);

    /// <summary>
    /// One directory for each test instance, handed to every game the test creates and deleted in
    /// Dispose.
    /// </summary>
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("shop-");
    /// <summary>
    /// Not readonly, because the test of interrupted purchases ends the first game and puts a
    /// second one in its place.
    /// </summary>
    private PlayedGame _game;
    /// <summary>
    /// Set by the first OpenShop only and kept when the game is replaced, so PacksGained also
    /// counts goods that were delivered before or during the next start.
    /// </summary>
    private int? _gemsAtStart;

    public ShopScreenTests() => _game = new PlayedGame(data: _data.FullName);

    /// <summary>
    /// The 503 is the status that the refused request then shows in the list of requests, as in
    /// "POST shop 503".
    /// </summary>
    private static NimbralException Outage => new(0, 503, "out of order");

    private static int Gems => Count(Goods.Gems);

    /// <summary>How often the goods of <see cref="_fewGems"/> have been added since the shop was first opened.</summary>
    private double PacksGained => (Gems - _gemsAtStart!.Value) / (double)TileOf(_fewGems).ProductData.Commodities[0].Amount;

    /// <summary>
    /// Holds the deliveries asked of the shop, not the payments, whose requests begin with "POST
    /// store". The list is that of the current game, so after a replacement it has only what the
    /// new one sent.
    /// </summary>
    private IEnumerable<string> Purchases => _game.Requests.Where(static request => request.StartsWith("POST shop", StringComparison.Ordinal));

    public void Dispose()
    {
        // The game goes first, since it works in the directory that is deleted next.
        _game.Dispose();
        _data.Delete(recursive: true);
    }

    [Fact]
    public void An_offer_needs_its_price_and_a_failure_changes_nothing()
    {
        OpenShop();
        var product = TileOf(_coinsForThousandGems).ProductData;
        var (price, coins) = (product.ProductPriceData.Amount, Count(Goods.Coins));
        // Leaves the player 40 gems short, which is the number that the popup has to show.
        SetGems(price - 40);
        Assert.Equal(["Shop_Coins_Bowl", "Shop_Coins_Stacks", "Shop_Coins_Sack", "Shop_Coins_Chest"], Enumerable.Range(1, 4).Select(offer => PictureOf((2, offer))));

        Buy(_coinsForThousandGems);
        WaitFor("NotEnoughHC_Amount/Card");
        Assert.Equal("40", _game.Ui.TextOf("NotEnoughHC_Amount/Card/Gems/Amount"));
        // The missing gems are noticed before anything is sent, so the backend sees no purchase.
        Assert.Empty(Purchases);
        _game.Ui.Press("NotEnoughHC_Amount/Card/Close");
        _game.Host.Run(30);
        Assert.Empty(_game.Host.Log.Errors);

        SetGems(price);
        // The refusal applies to one request. The same purchase goes through at the second try, so
        // the list below has a 503 and then a 200.
        _game.Faults.Refuse("POST", "shop", Outage);
        Buy(_coinsForThousandGems);
        WaitFor($"{Tile(_coinsForThousandGems)}/Failed");
        Assert.Equal((price, coins), (Gems, Count(Goods.Coins)));

        Buy(_coinsForThousandGems);
        WaitFor($"{Tile(_coinsForThousandGems)}/Bought");
        Assert.Equal((0, coins + product.Commodities[0].Amount), (Gems, Count(Goods.Coins)));
        Assert.Equal(["POST shop 503", "POST shop 200"], Purchases);
        // The tile returns to its price after showing the success, so the offer can be bought
        // again.
        WaitFor($"{Tile(_coinsForThousandGems)}/Price");
    }

    [Fact]
    public void A_price_in_gems_is_paid_only_at_the_second_press()
    {
        OpenShop();
        SetGems(1000);
        var (chosen, other) = (Tile(_coinsForHundredGems), Tile(_coinsForThousandGems));

        _game.Ui.Press($"{chosen}/Price");
        WaitFor($"{chosen}/Buy");
        _game.Ui.Press($"{other}/Price");
        WaitFor($"{other}/Buy");
        // Choosing another offer takes back the question on the first, so at most one of the two
        // waits for its second press.
        WaitFor($"{chosen}/Price");
        Assert.Empty(Purchases);

        _game.Ui.Press($"{other}/Buy");
        WaitFor($"{other}/Price");
        // Of the 1000 gems nothing is left, so the second offer was paid, and the single press on
        // the first cost nothing.
        Assert.Equal(0, Gems);
    }

    [Fact]
    public void A_paid_offer_asks_first_and_can_be_bought_again()
    {
        OpenShop();
        Assert.Equal("EUR 0.99", _game.Ui.TextOf($"{Tile(_fewGems)}/Price/Face/Content/Amount"));

        Buy(_fewGems);
        WaitFor("TestStorePrompt/Card");
        // The second order goes straight to the service, while the prompt of the first is still
        // open, and has to fail without disturbing it.
        _game.Host.Await(_game.Require<IShopService>().PurchaseProductAsync(TileOf(_moreGems).ProductData.Id));
        WaitFor($"{Tile(_moreGems)}/Failed");
        _game.Ui.Press("TestStorePrompt/Card/Cancel");
        WaitFor($"{Tile(_fewGems)}/Failed");
        // Neither the rejected order nor the cancelled one may reach the store as a purchase.
        Assert.DoesNotContain("POST store/purchases 200", _game.Requests);
        Assert.Empty(_game.Host.Log.Errors);

        Pay(_fewGems, "Bought");
        // Buys the same offer twice, since a paid order that was not closed properly would get in
        // the way of the next one.
        Pay(_fewGems, "Bought");

        Assert.Equal(2, PacksGained);
        Assert.Equal(["POST shop 200", "POST shop 200"], Purchases);
    }

    /// <summary>
    /// In the first case the goods are still owed, so the next start delivers them and gets a 200.
    /// In the second they have already arrived and only the order is open, so the repeated delivery
    /// is answered with a 409 and adds nothing. Both end with one pack.
    /// </summary>
    [Theory]
    [InlineData("POST", "shop", "Failed", "POST shop 200")]             // paid, not delivered
    [InlineData("DELETE", "store/purchases", "Bought", "POST shop 409")] // delivered, not consumed
    public void An_interrupted_purchase_is_finished_once_at_the_next_start(string method, string path, string outcome, string atStart)
    {
        OpenShop();
        _game.Faults.Refuse(method, path, Outage);
        Pay(_fewGems, outcome);
        // The tile can show its outcome before the refused request has been answered, so the game
        // is ended only once the 503 is in the list.
        _game.Host.RunUntil(() => _game.Requests.Any(static request => request.EndsWith("503", StringComparison.Ordinal)));

        _game.Dispose();
        _game = new PlayedGame(data: _data.FullName);
        OpenShop();

        // Exactly one request is expected, sent by the new game on its own, as nothing has been
        // bought in it yet.
        Assert.Equal([atStart], Purchases);
        Assert.Equal(1, PacksGained);
        Pay(_fewGems, "Bought");
        Assert.Equal(2, PacksGained);
    }

    [Theory]
    [InlineData("store")]
    [InlineData("shop")]
    public void A_paid_offer_whose_response_is_lost_is_delivered_once_and_shown_as_bought(string path)
    {
        OpenShop();
        // Unlike a refusal, a cut loses the response to a request. The game can't tell whether it
        // worked and has to find out without paying or delivering twice.
        _game.Faults.Cut("POST", path);

        Pay(_fewGems, "Bought");

        // The DELETE closes the order at the store, and the goods may arrive before or after it,
        // so both are awaited together.
        _game.Host.RunUntil(() => _game.Requests.Any(static request => request.StartsWith("DELETE store", StringComparison.Ordinal)) && PacksGained == 1);
        // A second payment request would mean that the player was charged again for the lost
        // response.
        Assert.Single(_game.Requests, static request => request.StartsWith("POST store", StringComparison.Ordinal));
    }

    [Fact]
    public void A_second_press_after_a_failed_delivery_gets_the_goods_without_paying_again()
    {
        OpenShop();
        _game.Faults.Refuse("POST", "shop", Outage);
        Pay(_fewGems, "Failed");
        Assert.Equal(0, PacksGained);

        // Buy and not Pay, because no prompt is expected: the open payment from the failed try is
        // used.
        Buy(_fewGems);

        _game.Host.RunUntil(() => PacksGained == 1 && _game.Requests.Any(static request => request.StartsWith("DELETE store", StringComparison.Ordinal)));
        Assert.Single(_game.Requests, static request => request.StartsWith("POST store", StringComparison.Ordinal));
    }

    [Fact]
    public void An_order_that_was_delivered_but_stayed_open_does_not_pass_for_a_new_purchase()
    {
        OpenShop();
        // Keeps the order open at the store although its goods have been delivered.
        _game.Faults.Refuse("DELETE", "store", Outage);
        Pay(_fewGems, "Bought");

        Buy(_fewGems);
        // Waits for either outcome, so that a purchase that wrongly passes as bought fails at the
        // assertion below and not by waiting for a prompt that never comes.
        _game.Host.RunUntil(() => _game.Ui.IsVisible("TestStorePrompt/Card") || _game.Ui.IsVisible($"{Tile(_fewGems)}/Bought"));

        Assert.True(_game.Ui.IsVisible("TestStorePrompt/Card"));
        // The prompt is already visible. This call is for the extra frames, during which its entry
        // animation ends and the input is unlocked.
        WaitFor("TestStorePrompt/Card");
        _game.Ui.Press("TestStorePrompt/Card/Buy");
        WaitFor($"{Tile(_fewGems)}/Bought");
        Assert.Equal(2, PacksGained);
    }

    [Fact]
    public void A_restart_while_a_tab_is_opening_logs_no_error()
    {
        OpenShop();

        // The opening is not awaited, so the restart falls in the middle of it.
        Find.First<ShopViewController>()!.OpenShopTab(ShopViewTabType.Structures);
        _game.Restart();
        _game.StartInMenu();

        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void The_purse_opens_the_shop_inside_a_scenario()
    {
        _game.Start();
        _game.Require<ICameraService>().SwitchViewMode();
        WaitFor("Purse/Gems/More");
        Assert.False(_game.Ui.IsVisible("Purse/Tickets/More"));

        _game.Ui.Press("Purse/Gems/More");
        WaitFor("ScenarioShop/Card/Close");
        Assert.False(_game.Ui.IsVisible("Purse/Gems/More"));
        var (coins, offer) = (Count(Goods.Coins), TileOf(_coinsForHundredGems).ProductData);
        // Gives exactly the price, so the purchase succeeds without leaving gems that could pay
        // for the bundle later on.
        SetGems(offer.ProductPriceData.Amount);
        Buy(_coinsForHundredGems);
        WaitFor($"{Tile(_coinsForHundredGems)}/Bought");
        // N0 writes the number without decimals and with grouped thousands, as the purse does:
        // 1250 reads "1,250" in an English culture.
        Assert.Equal($"{coins + offer.Commodities[0].Amount:N0}", _game.Ui.TextOf("Purse/Coins/Amount"));

        var cottages = Count(Goods.Cottage);
        _game.Ui.Press("Shop/Tabs/Bundles");
        // TileOf needs the tiles of the new tab, so it may be called only after the tab has been
        // built.
        _game.Host.Run(20);
        SetGems(TileOf((1, 1), ShopViewTabType.Structures).ProductData.ProductPriceData.Amount);
        var bundle = Tile((1, 1), ShopViewTabType.Structures);
        Assert.Equal("×5", _game.Ui.TextOf($"{bundle}/Well/Left/Amount"));
        Buy(bundle);
        WaitFor($"{bundle}/Bought");
        // The five cottages are the ×5 on the tile, and the gems were set to the exact price
        // before.
        Assert.Equal((0, cottages + 5), (Gems, Count(Goods.Cottage)));

        _game.Ui.Press("ScenarioShop/Card/Close");
        _game.Host.RunUntil(static () => Find.First<ShopViewController>() is null);
        WaitFor("Purse/Gems/More");
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_popup_about_missing_gems_leads_to_the_offers_that_sell_them(bool inMenu)
    {
        // In the menu the shop is already open. In the scenario it is closed, so the popup has to
        // open it first.
        if (inMenu) OpenShop();
        else
        {
            _game.Start();
            _game.Require<ICameraService>().SwitchViewMode();
            WaitFor("Purse/Gems/More");
            GetMissingGems();
        }

        var gems = Tile(_fewGems);
        WaitFor($"{gems}/Price");
        // Moves to another tab, so that the second popup has to bring back the tab with the gems
        // and not merely leave the shop open.
        _game.Ui.Press("Shop/Tabs/Bundles");
        _game.Host.Run(60);
        Assert.False(_game.Ui.IsVisible($"{gems}/Price"));

        GetMissingGems();

        WaitFor($"{gems}/Price");
        Assert.Empty(_game.Host.Log.Errors);

        void GetMissingGems()
        {
            _game.Host.Await(QuendelContainer.Get<IUiDirector>().AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(40)));
            _game.Host.Run(30);
            _game.Ui.Press("NotEnoughHC_Amount/Card/Buy");
            _game.Host.Run(60);
        }
    }

    [Fact]
    public void Sections_become_columns_of_two_and_a_tab_without_a_shop_says_so()
    {
        _game.StartInMenu();
        var model = new ShopTransientModel();
        var writer = new ShopDataWriter(model);
        var shop = new ShopData(writer.CommitAndGetNextShopId(), 1);
        writer.AddShop(shop);
        // Each inner array is a section, and each number says how many goods an offer contains. An
        // offer with 0 has nothing to sell and should not appear.
        int[][] goodsPerOffer = [[1, 1, 1], [0], [1, 0, 1]];
        foreach (var offers in goodsPerOffer)
        {
            var section = new SectionData(writer.CommitAndGetNextSectionId(), 1);
            writer.AddSection(shop.Id, section);
            foreach (var count in offers)
            {
                var goods = Enumerable.Repeat(new ProductCommodityData(Goods.Tickets.ToString(), 1, 0, null), count).ToList();
                var product = new ProductData(writer.CommitAndGetNextProductId(), "", 1, goods, new ProductPriceData(Goods.Gems, 1), static _ => { });
                writer.AddProduct(shop.Id, section.Id, product);
            }
        }

        // The reader is replaced before the tab is opened, so the screen is built from the shop
        // made above.
        DataReaders.Cache.Remove<ShopDataReader>();
        DataReaders.Cache.Add(new ShopDataReader(model));

        _game.OpenTab("Shop");
        WaitFor("Shop/Currencies/Empty");
        // The second press hits the tab that is already open, and the columns must still appear
        // only once.
        for (var i = 0; i < 2; i++) _game.Ui.Press("Shop/Tabs/Bundles");
        _game.Host.Run(20);

        var list = Find.First<ShopViewController>()!.GetComponentsInChildren<ShopOptimizedScrollView>().Single(static view => view.Count > 0);
        // Each section is cut into columns of at most two offers and closed by a null. Three
        // offers give 2, 1, null. The section with only an empty offer gives nothing, not even a
        // null. The last one loses its empty offer and gives 2, null.
        Assert.Equal([2, 1, null, 2, null], list.Data.Select(static column => column?.Count));
        Assert.False(_game.Ui.IsVisible("Shop/Currencies/Empty"));
    }

    private static int Count(ResourceRef<ItemResource> item) => DataReaders.Cache.Require<IInventoryDataReader>().GetLocalItemCount(item);

    /// <summary>
    /// Matches the tab with the index of the shop, and the pair with the backend ids of section and
    /// offer. Single throws if there is no such tile or more than one, so the shop has to be open
    /// with its tiles built.
    /// </summary>
    private static ShopCurrencyDisplay TileOf((int Section, int Offer) offer, ShopViewTabType tab = ShopViewTabType.Currencies)
    {
        var shop = DataReaders.Cache.Require<ShopDataReader>();
        return Find.First<ShopViewController>()!.GetComponentsInChildren<ShopCurrencyDisplay>().Single(tile =>
            tile.ProductData is var product && shop.GetShop(product.Id).Id.Index == (int)tab &&
            (shop.GetSection(product.Id).BackendSectionId, product.BackendOfferId) == offer);
    }

    /// <summary>Gives the tile a unique name, by which the driver can find it.</summary>
    private static string Tile((int Section, int Offer) offer, ShopViewTabType tab = ShopViewTabType.Currencies) =>
        TileOf(offer, tab).Owner.Name = $"{tab}_{offer.Section}_{offer.Offer}";

    private static string PictureOf((int Section, int Offer) offer) =>
        TileOf(offer).GetComponentsInChildren<Image>().Single(static image => image.Owner.Name == "Main").Sprite!.Name;

    private void OpenShop()
    {
        _game.StartInMenu();
        _game.Ui.Press("Purse/Coins");
        WaitFor("Shop/Tabs/Bundles");
        // Assigned only the first time, so opening the shop again does not reset the count of
        // gained packs.
        _gemsAtStart ??= Gems;
    }

    /// <summary>
    /// The number is the new balance and not a change: after price - 40, a call with the price
    /// leaves exactly the price.
    /// </summary>
    private void SetGems(int count) => _game.Host.Await(_game.Require<IInventoryService>().ChangeQuantity(count, Goods.Gems));

    private void Buy((int Section, int Offer) offer) => Buy(Tile(offer));

    /// <summary>Presses the price, and then the button that asks whether to spend gems if there is one.</summary>
    private void Buy(string tile)
    {
        WaitFor($"{tile}/Price");
        _game.Ui.Press($"{tile}/Price");
        // Gives the question about spending gems time to appear. An offer for money shows none,
        // and the second press is then left out.
        _game.Host.Run(20);
        if (_game.Ui.IsVisible($"{tile}/Buy")) _game.Ui.Press($"{tile}/Buy");
    }

    /// <summary>
    /// Only for offers in money, since the prompt awaited here does not come for gems. The outcome
    /// is the name of the part of the tile that must show, "Bought" or "Failed".
    /// </summary>
    private void Pay((int Section, int Offer) offer, string outcome)
    {
        Buy(offer);
        WaitFor("TestStorePrompt/Card");
        _game.Ui.Press("TestStorePrompt/Card/Buy");
        WaitFor($"{Tile(offer)}/{outcome}");
    }

    /// <summary>Also waits for the entry animation, during which input is locked.</summary>
    private void WaitFor(string path)
    {
        _game.Host.RunUntil(() => _game.Ui.IsVisible(path));
        _game.Host.Run(20);
    }
}
