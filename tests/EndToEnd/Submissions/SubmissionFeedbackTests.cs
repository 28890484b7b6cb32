/*
 * Submits designs that still lack something and follows the popups that ask for it: unowned
 * structures first, then coins to exchange, then tickets. Tests set exact amounts of each
 * currency, so that the price or shortage a popup shows can be predicted, and compare the
 * inventory afterwards to see that nothing was paid twice. Some arm a server fault before a
 * purchase to see how a popup recovers. The last test leaves the scenario in three ways and checks
 * the save, the returned structures and the menu page.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.Shops.Data;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Submissions;

/// <summary>The popups for what a submission still needs, and the three ways out of a scenario.</summary>
public sealed class SubmissionFeedbackTests : SubmittingPlayer
{
    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    [Fact]
    public void The_popups_go_through_each_unowned_structure_and_then_the_tickets()
    {
        // The amounts are two tickets and five coins short, so that both shortages come up after
        // the structures.
        Own(Goods.Tickets, Fee - 2);
        Own(Goods.Gems, 50);
        Own(Goods.Coins, PriceOf("Villa") + PriceOf("Cottage") - 5);
        Own(Goods.Cottage, 0);
        Place("Villa", 2, StructureType.NotOwnedStructure);
        Place("Cottage", 1, StructureType.NotOwnedStructure);
        ShowDiorama();

        Press("Content/Submit");
        Assert.Equal("Villa", Ui.TextOf("Unbought/Card/Title"));
        Board.Game.Faults.Refuse("POST", "inventory/changequantity", new NimbralException(0, 500, "out of order"));
        Press("Unbought/Card/Buy");
        WaitFor("GenericToast/Content/Card");
        // The refused purchase changes nothing: two villas and one cottage are still unowned, and
        // the popup stays open for another try.
        Assert.Equal(3, Structures.GetNotOwnedStructuresCount());
        Press("Unbought/Card/Buy");
        Host.RunUntil(() => Ui.TextOf("Unbought/Card/Title") == "Cottage");
        // Without the pause, the next press would count as the second half of a double click.
        Host.Run(30);

        // The missing 5 coins are exchanged, and the purchase follows by itself.
        Press("Unbought/Card/Buy");
        Assert.Equal("5", Ui.TextOf("NotEnoughSC/Card/Coins/Amount"));
        Press("NotEnoughSC/Card/Buy");
        WaitFor("Tickets/Card");
        // The exchange brings exactly the five coins that were missing, so the purchase leaves
        // none.
        Assert.Equal((0, 0), (Structures.GetNotOwnedStructuresCount(), Count(Goods.Coins)));
        Assert.EndsWith("2", Ui.TextOf("Tickets/Card/Mark/Missing"));

        Press("Tickets/Card/Buy");
        Host.RunUntil(() => !Ui.IsVisible("Feedback/Town"));
        Assert.Equal(Fee, Count(Goods.Tickets));
        // Paying for everything does not send the design. That takes another press on Submit,
        // below.
        Assert.Equal(SubmissionState.Ready, State);
        Assert.Empty(Uploads);
        Assert.True(Ui.IsVisible("Hints/Paid"));

        Press("Content/Submit");
        WaitFor("Result/Card");
        // One pack of five villas paid for the two on the board.
        Assert.Equal(3, Count(Goods.Villa));
    }

    [Fact]
    public void All_missing_packs_are_bought_with_one_click_and_missing_coins_are_exchanged()
    {
        // Six cottages need two packs of five, the villa needs one.
        var price = PriceOf("Villa") + 2 * PriceOf("Cottage");
        Own(Goods.Tickets, Fee);
        Own(Goods.Coins, price - 5);
        Own(Goods.Gems, 50);
        Own(Goods.Cottage, 0);
        Place("Villa", 1, StructureType.NotOwnedStructure);
        Place("Cottage", 6, StructureType.NotOwnedStructure);
        ShowDiorama();
        Press("Content/Submit");
        Press("Unbought/Card/All");
        Assert.Equal("5", Ui.TextOf("NotEnoughSC/Card/Coins/Amount"));
        Press("NotEnoughSC/Card/Buy");

        WaitFor("Hints/Paid");
        // Two packs bring ten cottages and six are used, which leaves four.
        Assert.Equal((0, 0, 4), (Structures.GetNotOwnedStructuresCount(), Count(Goods.Coins), Count(Goods.Cottage)));
    }

    [Fact]
    public void Coins_are_not_exchanged_for_gems_that_other_missing_packs_cost()
    {
        // The carousel is paid in gems, which leaves only three for the exchange of coins.
        var gems = PriceOf("Carousel") + 3;
        Own(Goods.Tickets, Fee);
        Own(Goods.Coins, PriceOf("Villa") - 5);
        Own(Goods.Gems, gems);
        Place("Villa", 1, StructureType.NotOwnedStructure);
        Place("Carousel", 1, StructureType.NotOwnedStructure);
        ShowDiorama();
        Press("Content/Submit");

        Press("Unbought/Card/All");

        // Exchanging five coins costs four gems, one more than the three to spare. The popup has
        // to count the carousel's price too, since the total alone would seem to be enough.
        Assert.Equal("1", Ui.TextOf("NotEnoughHC_Amount/Card/Gems/Amount"));
        // The shortage is found before anything is spent.
        Assert.Equal(gems, Count(Goods.Gems));
    }

    [Fact]
    public void A_double_click_buys_one_structure_and_Enter_the_next()
    {
        Own(Goods.Tickets, Fee);
        Own(Goods.Coins, 1000);
        Own(Goods.Cottage, 0);
        Place("Cottage", 1, StructureType.NotOwnedStructure);
        Place("Villa", 1, StructureType.NotOwnedStructure);
        ShowDiorama();
        Press("Content/Submit");
        WaitFor("Unbought/Card/Buy");

        // The order of the two structures does not matter here, so the first title is read instead
        // of assumed.
        var first = Ui.TextOf("Unbought/Card/Title");
        Ui.Press("Unbought/Card/Buy");
        Host.RunUntil(() => Ui.TextOf("Unbought/Card/Title") != first);
        // This press comes as soon as the next structure is shown and stands for the second half
        // of a double click, which must not buy it.
        Ui.Press("Unbought/Card/Buy");
        // Waits for a purchase that the second press might have started, or the count below could
        // be checked too early.
        Host.RunUntil(static () => !ExternalWork.IsPending);
        Host.Run(30);
        Assert.Equal(1, Structures.GetNotOwnedStructuresCount());

        // By now enough time has passed, and Enter counts as a deliberate press.
        Ui.Type("\n");
        Host.RunUntil(() => !Ui.IsVisible("Feedback/Town"));
        Assert.Equal(0, Structures.GetNotOwnedStructuresCount());
    }

    [Fact]
    public void A_copy_that_the_bulldozer_freed_pays_for_an_unowned_structure()
    {
        Own(Goods.Tickets, Fee);
        Place("Cottage");
        Place("Cottage", 1, StructureType.NotOwnedStructure);
        // Destroying the owned cottage returns its copy to the inventory, where the unowned one
        // can use it.
        Board.Service<IStructureService>().DestroyStructure(Structures.GetOwnedStructuresPlacedByUser().Single().Id);
        ShowDiorama();

        Press("Content/Submit");

        Assert.Equal(0, Structures.GetNotOwnedStructuresCount());
        WaitFor("Result/Card");
        // The freed copy went into the submitted design, and no popup had to be answered.
        Assert.Equal(0, Count(Goods.Cottage));
    }

    [Theory]
    [InlineData("Unbought", 0, 0)]
    [InlineData("NotEnoughSC", 5, 0)]
    [InlineData("Tickets", 0, 2)]
    public void A_second_press_after_a_lost_response_goes_on_without_paying_again(string popup, int missingCoins, int missingTickets)
    {
        // Just one thing is short in each case, or nothing but the structure itself, so the popup
        // under test is where the response gets lost.
        Own(Goods.Tickets, Fee - missingTickets);
        Own(Goods.Gems, 50);
        Own(Goods.Coins, PriceOf("Cottage") - missingCoins);
        Own(Goods.Cottage, 0);
        Place("Cottage", 1, StructureType.NotOwnedStructure);
        ShowDiorama();
        Press("Content/Submit");
        // The other two popups appear only after the purchase of the cottage has been requested.
        if (popup != "Unbought") Press("Unbought/Card/Buy");
        WaitFor($"{popup}/Card/Buy");
        // Read before the fault, so that a higher version later shows that the server did carry
        // out the lost request.
        var version = TestBoard.Reader<IInventoryDataReader>().GetInventoryVersion();
        Board.Game.Faults.Cut("POST", "inventory/changequantity");
        Press($"{popup}/Card/Buy");
        // The failure and the refreshed inventory can arrive in either order, and the button waits for the failure.
        WaitFor("GenericToast/Content/Card");
        Host.RunUntil(() => TestBoard.Reader<IInventoryDataReader>().GetInventoryVersion() > version);

        Press($"{popup}/Card/Buy");
        WaitFor("Hints/Paid");

        var shop = TestBoard.Reader<ShopDataReader>();
        // Each shortage is subtracted once. A second payment would leave fewer gems than this.
        var gems = 50 - shop.GetCurrencyNeededForExchange(missingCoins, Goods.Coins, Goods.Gems)
            - shop.GetCurrencyNeededForExchange(missingTickets, Goods.Tickets, Goods.Gems);
        Assert.Equal((0, gems, 0), (Structures.GetNotOwnedStructuresCount(), Count(Goods.Gems), Count(Goods.Coins)));
    }

    [Theory]
    [InlineData("back")]
    [InlineData("confirmation")]
    [InlineData("vote")]
    public void Every_way_out_saves_the_design_and_returns_its_structures(string way)
    {
        // Without tickets, Submit leads to the ticket popup, whose other button is the way to
        // voting.
        Own(Goods.Tickets, 0);
        Place("Cottage", 2);
        // Both are read while the challenge is still running, as they are needed after it was
        // left.
        var (challenge, save) = (Challenge, SavePath);
        // Cottages on the board are not counted in the inventory until the player leaves.
        Assert.Equal(0, Count(Goods.Cottage));

        Leave(way);

        Assert.True(File.Exists(save));
        Assert.Equal(2, Count(Goods.Cottage));
        QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu);
        Assert.Equal(way == "vote" ? MainMenuState.Substates.Voting : MainMenuState.Substates.Home, menu!.CurrentSubstateIndex);
        // Only the way through the ticket popup remembers the challenge, so that the player can
        // return to it with the tickets earned by voting.
        Assert.Equal(way == "vote" ? challenge : null, TestBoard.Reader<RoutingDataReader>().GetTicketsEarnedReturnToChallenge());
        Assert.Empty(Board.Errors);
    }

    private void Leave(string way)
    {
        if (way == "confirmation")
        {
            // Staying is tried first, to see that it closes the popup and leaves the player in the
            // scenario.
            Press("Content/Back");
            Press("Popup/Card/Stay");
            Assert.False(Ui.IsVisible("ExitPopup/Popup/Card"));
            Press("Content/Back");
            Press("Popup/Card/Leave");
        }
        else
        {
            // From the diorama view, Back leaves without asking for confirmation.
            ShowDiorama();
            Press(way == "vote" ? "Content/Submit" : "Content/Back");
            if (way == "vote") Press("Tickets/Card/Other");
        }

        Board.Game.WaitForMenu();
    }
}
