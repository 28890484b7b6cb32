using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Currency;

/// <summary>The currency panel and the popups for missing currency, against the real backend.</summary>
public sealed class CurrencyTests : IDisposable
{
    private const string Trade = "POST inventory/changequantity 200";

    private readonly PlayedGame _game = new();
    private readonly ResourceRef<StructureResource> _villa = ResourceRef<StructureResource>.Of(Goods.Villa.Guid);

    public CurrencyTests()
    {
        StartSettings.Challenge = "Harbour";
        EnterBuildView();
    }

    private static IUiDirector Director => QuendelContainer.Get<IUiDirector>();

    private static IInventoryDataReader Owned => DataReaders.Cache.Require<IInventoryDataReader>();

    private IInventoryService Inventory => _game.Require<IInventoryService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_purchase_shows_in_the_purse_and_survives_a_restart()
    {
        var price = _villa.Get().Cost!.Quantity;
        _game.Host.Await(Inventory.ChangeQuantity(2000 + price, Goods.Coins));

        _game.Host.Await(Inventory.PurchaseStructureAsync(_villa));
        _game.Host.Run();
        Assert.Equal("2,000", _game.Ui.TextOf("Purse/Coins/Amount"));

        _game.Restart();
        EnterBuildView();
        Assert.Equal("2,000", _game.Ui.TextOf("Purse/Coins/Amount"));
        Assert.Equal(5, Owned.GetLocalItemCount(_villa));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void Exactly_enough_gems_are_exchanged_in_one_request_and_only_that_popup_closes()
    {
        var callbacks = 0;
        OfferExchange(gems: 48, () => callbacks++);
        Assert.Equal(("48", "60"), (_game.Ui.TextOf("NotEnoughSC/Card/Gems/Amount"), _game.Ui.TextOf("NotEnoughSC/Card/Coins/Amount")));
        Assert.Equal("Exchange", _game.Ui.TextOf("NotEnoughSC/Card/Buy/Face/Content/Label"));
        var purse = Assert.Single(Find.All<CurrenciesPanel>(includePersistent: true, includeInactive: false));
        Assert.Equal(["40", "48"], purse.GetComponentsInChildren<Label>().Skip(1).Select(static label => label.Text));
        var requestsBefore = _game.Requests.Count;
        var answer = new TaskCompletionSource();
        _game.Faults.Delay("POST", "inventory/changequantity", answer.Task);

        _game.Ui.Press("NotEnoughSC/Card/Buy");
        Assert.All(Find.First<NotEnoughSC>()!.GetComponentsInChildren<Button>(), static button => Assert.False(button.Interactable));
        _game.Host.Await(Director.AddState<NotEnoughHCState>(new NotEnoughHCStatePopulationParams()));
        answer.SetResult();
        _game.Host.RunUntil(() => callbacks > 0);
        Settle();

        Assert.Equal([Trade], _game.Requests.Skip(requestsBefore));
        Assert.Equal((100, 0, 1), (Owned.GetLocalItemCount(Goods.Coins), Owned.GetLocalItemCount(Goods.Gems), callbacks));
        Assert.False(Director.TryGetState<NotEnoughSCState>(out _));
        _game.Ui.Press("NotEnoughHC/Card/Close");
        Settle();
        Assert.Equal("100", _game.Ui.TextOf("Purse/Coins/Amount"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void One_gem_short_leads_to_the_popup_that_asks_for_the_missing_gem()
    {
        OfferExchange(gems: 47, static () => Assert.Fail("Nothing was exchanged."));
        Assert.EndsWith("you have too few.", _game.Ui.TextOf("NotEnoughSC/Card/Message"));
        Assert.Equal("Get gems", _game.Ui.TextOf("NotEnoughSC/Card/Buy/Face/Content/Label"));
        var requestsBefore = _game.Requests.Count;

        _game.Ui.Press("NotEnoughSC/Card/Buy");
        Settle();
        Assert.Equal("1", _game.Ui.TextOf("NotEnoughHC_Amount/Card/Gems/Amount"));
        _game.Ui.Press("NotEnoughHC_Amount/Card/Close");
        Settle();

        Assert.True(Director.TryGetCurrentActiveState(out var state) && state is ScenarioState);
        Assert.Equal(requestsBefore, _game.Requests.Count);
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_failed_exchange_costs_nothing_says_so_and_can_be_tried_again()
    {
        var callbacks = 0;
        OfferExchange(gems: 60, () => callbacks++);
        _game.Faults.Refuse("POST", "inventory/changequantity", new NimbralException(0, 500, "out of order"));

        _game.Ui.Press("NotEnoughSC/Card/Buy");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("GenericToast/Content/Card"));
        Settle();
        Assert.Equal((40, 60, 0), (Owned.GetLocalItemCount(Goods.Coins), Owned.GetLocalItemCount(Goods.Gems), callbacks));

        _game.Ui.Press("NotEnoughSC/Card/Buy");
        _game.Host.RunUntil(() => callbacks == 1);
    }

    [Fact]
    public void A_placed_building_is_bought_from_its_overlay_with_exchanged_gems()
    {
        var missing = _villa.Get().Cost!.Quantity - 40;
        _game.Host.Await(Inventory.ChangeQuantity(40, Goods.Coins));
        var gems = DataReaders.Cache.Require<ShopDataReader>().GetCurrencyNeededForExchange(missing, Goods.Coins, Goods.Gems);
        _game.Host.Await(Inventory.ChangeQuantity(gems, Goods.Gems));
        var structures = _game.Require<IStructureService>();
        var villa = structures.CreateStructure(_villa, Vector3.Zero, Quaternion.Identity, StructureType.NotOwnedStructure, PlacementSource.UserSpace).Id;
        _game.Require<IChallengeSaveGameService>().PersistCurrentChallengeData();
        _game.Restart();
        EnterBuildView();
        _game.Require<IStructureService>().SetCurrentHighlightedStructureId(villa);
        _game.Host.Run(60);

        _game.Ui.Press("Card/Buttons/Buy");
        Settle();
        Assert.Equal($"{gems}", _game.Ui.TextOf("NotEnoughSC/Card/Gems/Amount"));
        _game.Ui.Press("NotEnoughSC/Card/Buy");
        _game.Host.RunUntil(() =>
            DataReaders.Cache.Require<IStructuresDataReader>().GetStructure(villa).StructureType == StructureType.PurchasedStructure);

        Assert.Equal((0, 0, 4), (Owned.GetLocalItemCount(Goods.Coins), Owned.GetLocalItemCount(Goods.Gems), Owned.GetLocalItemCount(_villa)));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void Every_currency_of_the_balancing_has_its_icons()
    {
        var currencies = Balancing.Singleton<CurrenciesSingleton>();

        Assert.All([currencies.SoftCurrency, currencies.HardCurrency, Goods.Tickets], static currency =>
        {
            Assert.NotNull(CurrencyIconProvider.GetCurrencySprite(currency, isLargeImage: true));
            Assert.Equal(CurrencyIconProvider.GetCurrencyTextSprite(currency), CurrencyIconProvider.GetCurrencySprite(currency, isLargeImage: false)?.Name);
        });
        Assert.Empty(_game.Host.Log.Errors);
    }

    private void EnterBuildView()
    {
        _game.Start();
        _game.Ui.Press("Content/Build");
        Settle();
    }

    private void OfferExchange(int gems, Action callback)
    {
        _game.Host.Await(Inventory.ChangeQuantity(40, Goods.Coins));
        _game.Host.Await(Inventory.ChangeQuantity(gems, Goods.Gems));
        _game.Host.Await(Director.AddState<NotEnoughSCState>(new NotEnoughSCStatePopulationParams(60, callback)));
        Settle();
    }

    private void Settle() => _game.Settle();
}
