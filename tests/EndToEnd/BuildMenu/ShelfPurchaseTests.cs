/*
 * Buys structures from their shelf tiles and compares the requests sent, the inventory and the
 * state of the tile. Offer sets a balance, opens the shelf and clicks the tile until its buy
 * button is up; the test then clicks that button and lets WatchFeedback play until the tile has
 * left its purchase state. Refusals and delays are set up only after Offer, so that they meet the
 * purchase and not the preparation. A tile is a view that the list can give to another structure,
 * so tests look it up again after scrolling or refilling.
 */
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.BuildMenu;

/// <summary>Buying from a tile, against the real backend.</summary>
public sealed class ShelfPurchaseTests : IDisposable
{
    private const string Route = "inventory/changequantity";

    private readonly MenuPlayer _player = new();
    private readonly ResourceRef<StructureResource> _villa = ResourceRef<StructureResource>.Of(Goods.Villa.Guid);

    private static IInventoryDataReader Owned => DataReaders.Cache.Require<IInventoryDataReader>();

    private int Price => _villa.Get().Cost!.Quantity;

    /// <summary>
    /// The log is not checked here; the tests that expect a clean one assert it themselves.
    /// </summary>
    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_exact_price_buys_a_pack_with_one_request_and_confirms()
    {
        var tile = Offer(_villa, Goods.Coins, Price);
        // Counted after Offer, so that requests made during the preparation stay out of the
        // comparison.
        var before = _player.Game.Requests.Count;

        _player.Click(BuyButton(tile));
        var feedback = WatchFeedback(tile);

        Assert.Equal([$"POST {Route} 200"], _player.Game.Requests.Skip(before));
        Assert.Equal((5, 0), (tile.ItemCount, Owned.GetLocalItemCount(Goods.Coins)));
        Assert.Contains("PurchaseConfirmed", feedback);
        Assert.Equal((false, true, true), (BuyButton(tile).IsActiveInHierarchy, IsShown(tile, "Price"), IsShown(tile, "Stock")));
        Assert.Empty(_player.Host.Log.Errors);
    }

    [Fact]
    public void A_refused_purchase_is_not_confirmed_and_can_be_repeated()
    {
        var tile = Offer(_villa, Goods.Coins, Price);
        _player.Game.Faults.Refuse("POST", Route, new NimbralException(0, 500, "out of order"));

        _player.Click(BuyButton(tile));
        Assert.DoesNotContain("PurchaseConfirmed", WatchFeedback(tile));
        Assert.Equal((0, Price), (tile.ItemCount, Owned.GetLocalItemCount(Goods.Coins)));

        // The retry needs no call that lifts the refusal: the test relies on Refuse applying to
        // one request.
        _player.Settle();
        _player.Click(BuyButton(tile));
        _player.Host.RunUntil(() => tile.ItemCount == 5);
    }

    [Fact]
    public void A_running_purchase_survives_a_refill_of_the_list_and_is_not_paid_twice()
    {
        // Twice the price leaves enough for a second payment. With the exact price, a lack of
        // coins could hide that the pack was paid twice.
        var tile = Offer(_villa, Goods.Coins, 2 * Price);
        var before = _player.Game.Requests.Count;
        var answer = new TaskCompletionSource();
        // The answer is held back until SetResult, which keeps the purchase running while the list
        // is refilled.
        _player.Game.Faults.Delay("POST", Route, answer.Task);
        _player.Click(BuyButton(tile));

        _player.Press("Tools/Roads");
        _player.Press("Tools/Buildings");
        tile = _player.ScrollTo(_villa);
        Assert.True(IsBuying(tile));
        // Calls the handler directly, so the second attempt reaches the tile whether or not its
        // button can be clicked in this state.
        tile.PurchaseButtonClicked();
        answer.SetResult();
        WatchFeedback(tile);

        Assert.Single(_player.Game.Requests.Skip(before));
        Assert.Equal((5, Price), (tile.ItemCount, Owned.GetLocalItemCount(Goods.Coins)));
    }

    [Fact]
    public void A_purchase_that_is_skipped_because_some_are_owned_leaves_the_purchase_state()
    {
        _player.Press("Tools/Buildings");
        var tile = MenuPlayer.Tiles[0];

        // The first tile is an owned structure, whose buy button is hidden, so the handler is
        // called directly. WatchFeedback returns only once the tile is no longer buying, which
        // proves the state was left.
        tile.PurchaseButtonClicked();

        Assert.DoesNotContain("PurchaseConfirmed", WatchFeedback(tile));
        Assert.Equal(5, tile.ItemCount);
    }

    [Fact]
    public void Missing_coins_are_offered_in_exchange_and_the_purchase_follows_wherever_the_tile_is_by_then()
    {
        var tile = Offer(_villa, Goods.Coins, Price - 10);
        var before = _player.Game.Requests.Count;

        _player.Click(BuyButton(tile));
        _player.Settle();
        Assert.Equal("10", _player.Game.Ui.TextOf("NotEnoughSC/Card/Coins/Amount"));
        Assert.Equal(before, _player.Game.Requests.Count);

        // Scrolls to the start before paying, so that the purchase cannot depend on the view it
        // was started from.
        MenuPlayer.Controller.CurrentListDisplay.ScrollTo(0, 0, 0);
        _player.Press("NotEnoughSC/Card/Buy");
        // Waits for the inventory and not for the tile, whose view may show another structure by
        // now.
        _player.Host.RunUntil(() => Owned.GetLocalItemCount(_villa) == 5);
        _player.Settle();

        // A view that was reused must not keep the purchase state of the villa.
        Assert.DoesNotContain(MenuPlayer.Tiles, IsBuying);
        tile = _player.ScrollTo(_villa);
        Assert.Equal((5, false), (tile.ItemCount, tile.GetComponent<Animator>()!.GetBool("Active")));
        Assert.Empty(_player.Host.Log.Errors);
    }

    [Fact]
    public void Missing_gems_are_named_in_their_own_popup()
    {
        // Takes the first structure priced in gems, and the balance of 3 below its cost must come
        // back as the amount in the popup.
        var structure = Balancing.GetAllRefs<StructureResource>().First(static s => s.Get().Cost?.ResourceRef == Goods.Gems);
        var tile = Offer(structure, Goods.Gems, structure.Get().Cost!.Quantity - 3);

        _player.Click(BuyButton(tile));
        _player.Settle();

        Assert.Equal("3", _player.Game.Ui.TextOf("NotEnoughHC_Amount/Card/Gems/Amount"));
    }

    [Fact]
    public void A_double_click_on_a_price_buys_nothing()
    {
        _player.Press("Tools/Buildings");
        var tile = _player.ScrollTo(_villa);
        // The pointer is placed by hand because PointerDown would assert that the button can be
        // hit, and it only comes up with the first click. The second click then falls on the
        // button that has just appeared, and must not buy.
        _player.Host.Input.Pointer = ScreenGestures.Centre(BuyButton(tile));

        for (var i = 0; i < 2; i++)
        {
            _player.Host.Input.Hold(MouseButton.Left);
            _player.Host.Run(3);
            _player.PointerUp();
        }

        Assert.Equal((true, false, 0), (BuyButton(tile).IsActive, IsBuying(tile), tile.ItemCount));
    }

    [Fact]
    public void The_practice_challenge_shows_neither_counts_nor_prices()
    {
        // The reader is swapped before the shelf opens, so the tiles are filled with the practice
        // flag already set.
        DataReaders.Cache.Remove<ITutorialDataReader>();
        DataReaders.Cache.Add<ITutorialDataReader>(new PracticeFlags());

        _player.Press("Tools/Buildings");

        Assert.All(MenuPlayer.Tiles, static tile =>
            Assert.Equal([tile.Resource.Get().GetLocalizedStructureName()], tile.GetComponentsInChildren<Label>().Select(static label => label.Text)));
    }

    private static SceneObject BuyButton(OptimizedStructureInventoryListItem tile) => tile.Owner.FindChild("Buy")!;

    private static bool IsBuying(OptimizedStructureInventoryListItem tile) => IsShown(tile, "Buying");

    /// <summary>
    /// Reads the part's own active flag, so a hidden parent does not count.
    /// </summary>
    private static bool IsShown(OptimizedStructureInventoryListItem tile, string part) => tile.Owner.FindChild(part)!.IsActive;

    /// <summary>Sets the balance and clicks the structure's tile, which brings up its buy button.</summary>
    private OptimizedStructureInventoryListItem Offer(ResourceRef<StructureResource> structure, ResourceRef<ItemResource> currency, int balance)
    {
        // The balance is set before the tile is clicked, so the purchase already finds it.
        _player.Host.Await(_player.Game.Require<IInventoryService>().ChangeQuantity(balance, currency));
        _player.Press("Tools/Buildings");
        var tile = _player.ScrollTo(structure);
        _player.Click(tile.Owner);
        _player.Settle();
        return tile;
    }

    /// <summary>Plays until the tile has left its purchase state and returns the feedback animations that it played.</summary>
    private HashSet<string> WatchFeedback(OptimizedStructureInventoryListItem tile)
    {
        var animator = tile.GetComponent<Animator>()!;
        var played = new HashSet<string>();
        // Counts down only in checks where the tile is not buying, because the && skips the
        // decrement otherwise. If the tile stops buying at check 20, playing ends at check 22,
        // which leaves time for feedback that starts after the state has ended.
        var framesLeft = 3;
        _player.Host.RunUntil(() =>
        {
            var state = animator.GetCurrentState(animator.GetLayerIndex("Feedback"));
            played.UnionWith(new[] { "PurchaseConfirmed", "UpdateAmount" }.Where(state.IsTag));
            return !IsBuying(tile) && --framesLeft == 0;
        });
        return played;
    }

    /// <summary>
    /// Reports the practice challenge as the one flag set; the comparison is exact, so a
    /// combination of flags yields false.
    /// </summary>
    private sealed class PracticeFlags : ITutorialDataReader
    {
        public bool IsFlagSet(TutorialBoolFlags flags) => flags == TutorialBoolFlags.PracticeChallenge;

        public TutorialBoolFlags GetCurrentFlags() => TutorialBoolFlags.PracticeChallenge;

        public bool IsSystemActive() => true;
    }
}
