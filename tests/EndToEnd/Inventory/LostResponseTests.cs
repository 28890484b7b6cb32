using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.EndToEnd.Inventory;

/// <summary>The backend executes a request, but the connection drops before the response.</summary>
public sealed class LostResponseTests : IDisposable
{
    private const string Toast = "GenericToast/Content/Card";

    // The run that is voted on must not end during a test.
    private readonly PlayedGame _game = new(startTime: new DateTimeOffset(2026, 5, 4, 9, 1, 0, TimeSpan.Zero));

    public LostResponseTests()
    {
        _game.StartInMenu();
        _game.Host.RunUntil(static () => !ExternalWork.IsPending && DataReaders.Cache.Require<VotingDataReader>().GetVotingState() == VotingState.ChallengeReceived);
        _game.Host.Run(5);
    }

    private IInventoryService Inventory => _game.Require<IInventoryService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_purchase_shows_up_when_the_backend_answers_again_and_placed_structures_stay_placed()
    {
        _game.Host.Await(Inventory.ChangeQuantity(3, Goods.Villa));
        _game.Host.Await(Inventory.ChangeQuantity(0, Goods.Cottage));
        Inventory.RemoveItemLocally(Goods.Villa, 2);
        var coins = BoardBrushing.Kind("Cottage").Get().Cost!.Quantity;
        _game.Host.Await(Inventory.ChangeQuantity(coins, Goods.Coins));
        _game.Faults.Cut("POST", "inventory");
        for (var i = 0; i < 5; i++) _game.Faults.Cut("GET", "inventory");

        Lose(Inventory.PurchaseStructureAsync(BoardBrushing.Kind("Cottage")));

        _game.Host.RunUntil(() => _game.Ui.IsVisible(Toast));
        _game.Host.RunUntil(static () => Count(Goods.Cottage) == InventoryService.PackSize);
        Assert.True(Count(Goods.Coins) < coins);
        Assert.Equal(1, Count(Goods.Villa));
    }

    [Fact]
    public void A_purchase_that_overtakes_the_refresh_hides_nothing()
    {
        var held = new TaskCompletionSource();
        _game.Faults.Cut("POST", "inventory");
        _game.Faults.Delay("GET", "inventory", held.Task);
        Lose(Inventory.ChangeQuantity(77, Goods.Gems));
        _game.Host.RunUntil(() => !_game.Faults.IsArmed);

        _game.Host.Await(Inventory.ChangeQuantity(33, Goods.Tickets));
        held.SetResult();

        _game.Host.RunUntil(static () => !ExternalWork.IsPending && Count(Goods.Gems) == 77);
        Assert.Equal(33, Count(Goods.Tickets));
    }

    [Fact]
    public void The_rewards_of_a_vote_and_of_a_claim_arrive()
    {
        var voting = _game.Require<IVotingService>();
        _game.Host.Await(voting.RequestVotingChoicesAsync());
        while (DataReaders.Cache.Require<VotingDataReader>().GetCurrentChoice() is not null)
        {
            voting.Vote(VotingChoice.Left);
            voting.AdvanceToNextChoice();
        }

        var tickets = Count(Goods.Tickets);
        _game.Faults.Cut("POST", "challenge");
        Lose(voting.SendVoting());
        _game.Host.RunUntil(() => Count(Goods.Tickets) > tickets);

        var coins = Count(Goods.Coins);
        var inbox = DataReaders.Cache.Require<MessageInboxDataReader>();
        var parcel = inbox.GetInboxMessageIds().First(id => inbox.GetMessageType(id) == MessageType.DailyReward);
        _game.Faults.Cut("POST", "inboxmessage");
        Lose(_game.Require<IMessageInboxService>().ClaimMessageRewards(parcel));
        _game.Host.RunUntil(() => Count(Goods.Coins) > coins);
    }

    private static int Count(ResourceRef<ItemResource> item) => DataReaders.Cache.Require<IInventoryDataReader>().GetLocalItemCount(item);

    private void Lose(Task request)
    {
        _game.Host.RunUntil(() => request.IsCompleted);
        Assert.NotNull(request.Exception);
    }
}
