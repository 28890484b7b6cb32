/*
 * Exercises InventoryService through the recorded backend of InventoryFixture: local changes,
 * update versions, purchases, developer commands and the player's level. Most expectations rest on
 * two counts, the owned one that came from the backend and the local one, which adds a delta the
 * backend has not been told about. The tests compare ordered lists of requests and notifications,
 * so the order of calls within a test matters. xUnit creates the class anew for each case, which
 * gives each a fresh fixture.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Nimbral.Libs.Rest.User;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities.TimeUtils;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.User;
using Nimbral.Common.User.Metadata;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Tests.Inventory;

public sealed class InventoryTests : IDisposable
{
    private static readonly ResourceRef<StructureResource> _barn = InventoryFixture.Barn;

    private readonly InventoryFixture _inventory = new();

    private InventoryService Service => _inventory.Service;

    private IInventoryDataReader Reader => _inventory.Reader;

    public void Dispose() => _inventory.Dispose();

    [Fact]
    public void Placing_changes_the_local_count_but_not_the_owned_count()
    {
        _inventory.Own(_barn, 3);

        // Leaves 3 owned and a delta of -2, hence 1 at hand.
        Service.RemoveItemLocally(_barn, 2);

        Assert.True(Reader.TryGetItemCount(_barn, out var owned));
        Assert.Equal((3, 1), (owned, Reader.GetLocalItemCount(_barn)));
        Assert.Equal(_barn.Guid, Assert.Single(Reader.GetAllLocallyModifiedItems()).Guid);

        // A removal is measured against the local count of 1, not the 3 owned. The refused call
        // must leave the delta at -2, or adding 2 below would not bring it back to zero.
        var refusal = Assert.Throws<ArgumentException>(() => Service.RemoveItemLocally(_barn, 2));
        Assert.Equal($"Tried to consume 2 items from {_barn}, but only 1 are present in the inventory", refusal.Message);

        Service.AddItemLocally(_barn, 2);
        // With a delta of zero the item no longer counts as modified. The two notifications belong
        // to the successful removal and the addition; neither the load nor the refused removal
        // publishes one.
        Assert.Empty(Reader.GetAllLocallyModifiedItems());
        Assert.Equal(["changed Barn", "changed Barn"], _inventory.Received);
        Assert.Empty(_inventory.Requests);
    }

    /// <summary>
    /// Taking needs a structure in UserSpace and an item at hand, while returning depends on the
    /// type and not on the count. A purchased structure with 0 owned is therefore not taken but
    /// still returned, ending at 1, and a NotOwnedStructure with 1 owned is taken but not returned,
    /// ending at 0.
    /// </summary>
    [Theory]
    [InlineData(PlacementSource.UserSpace, StructureType.PurchasedStructure, 1, true, true)]
    [InlineData(PlacementSource.UserSpace, StructureType.PurchasedStructure, 0, false, true)]
    [InlineData(PlacementSource.UserSpace, StructureType.NotOwnedStructure, 1, true, false)]
    [InlineData(PlacementSource.UserSpace, StructureType.BrushedStructure, 0, false, false)]
    [InlineData(PlacementSource.MapSpace, StructureType.PurchasedStructure, 1, false, false)]
    public void Only_the_players_own_structures_are_taken_and_returned(
        PlacementSource layer, StructureType type, int owned, bool isTaken, bool isReturned)
    {
        _inventory.Own(_barn, owned);
        var structure = new StructureData(new StructureId(0, layer), _barn, default, default, type);

        Assert.Equal(isTaken, Service.TryRemoveStructureLocally(structure, 1));
        Assert.Equal(isReturned, Service.TryAddStructureLocally(structure, 1));
        Assert.Equal(owned - (isTaken ? 1 : 0) + (isReturned ? 1 : 0), Reader.GetLocalItemCount(_barn));
    }

    /// <summary>
    /// The load brings version 12 and the removal a delta of -1, so 2 coins are at hand. Versions
    /// 11 and 12 are ignored; version 13 sets the owned count to 9 and keeps the delta, 9 - 1 = 8.
    /// </summary>
    [Theory]
    [InlineData(11, 2)]
    [InlineData(12, 2)]
    [InlineData(13, 8)]
    public void Only_a_newer_update_counts_and_it_keeps_the_local_delta(long version, int atHand)
    {
        _inventory.Own(Goods.Coins, 3);
        Service.RemoveItemLocally(Goods.Coins, 1);

        Service.UpdateInventoryFromDto(new() { InventoryVersion = version, Updated = [new() { ResourceRef = Goods.Coins, Quantity = 9 }] });

        Assert.Equal((atHand, Math.Max(12, version)), (Reader.GetLocalItemCount(Goods.Coins), Reader.GetInventoryVersion()));
        // The local removal publishes one notification, and an accepted update adds the second.
        Assert.Equal(version > 12 ? 2 : 1, _inventory.Received.Count);
    }

    [Fact]
    public void A_full_load_takes_an_older_version_and_drops_the_deltas()
    {
        Assert.False(Reader.IsLoaded);
        // Puts the client at version 40, far ahead of the backend's 12. An update would be
        // rejected as older, but a full load replaces the state whatever its version.
        Service.UpdateInventoryFromDto(new() { InventoryVersion = 40, Updated = [] });
        Service.AddItemLocally(_barn, 5);

        // The load also discards the 5 added locally, so 1 is at hand and not 6.
        _inventory.Own(_barn, 1);

        Assert.Equal((true, 12, 1), (Reader.IsLoaded, Reader.GetInventoryVersion(), Reader.GetLocalItemCount(_barn)));
    }

    [Fact]
    public async Task A_single_purchase_buys_a_pack_only_when_the_local_count_is_zero()
    {
        using var log = new GameLog();
        _inventory.Own(_barn, 1);
        await Service.PurchaseStructureAsync(_barn);
        Assert.Empty(_inventory.Received);
        Assert.Contains("Info Skipped Barn purchase as we already have 1 in the inventory.", log.Lines);

        // Brings the local count to 0 while 1 is still owned, which shows that the local count
        // decides whether to buy.
        Service.RemoveItemLocally(_barn, 1);
        await Service.PurchaseStructureAsync(_barn);

        Assert.Equal(["Barn +5, Coins -100"], _inventory.Requests);
        // The first entry comes from the local removal, the next two from the backend's update,
        // and the purchase itself is announced last.
        Assert.Equal(["changed Barn", "changed Barn", "changed Coins", "bought Barn"], _inventory.Received);
        // The backend now reports 1 + 5 = 6 owned, and the delta of -1 survives the update,
        // leaving 5.
        Assert.Equal(5, Reader.GetLocalItemCount(_barn));
    }

    /// <summary>
    /// With 2 towers owned, needing 7 leaves 5 missing, which is one pack, and needing 8 leaves 6,
    /// which rounds up to two. When the flag is false the amount counts packs and the owned towers
    /// are ignored, so 3 gives 15.
    /// </summary>
    [Theory]
    [InlineData(true, 7, "Tower +5, Gems -10")]
    [InlineData(true, 8, "Tower +10, Gems -20")]
    [InlineData(false, 3, "Tower +15, Gems -30")]
    public async Task An_amount_counts_needed_items_or_packs(bool onlyRequired, int amount, string request)
    {
        _inventory.Own(InventoryFixture.Tower, 2);

        await Service.PurchaseStructureAsync(onlyRequired, (InventoryFixture.Tower, amount));

        Assert.Equal([request], _inventory.Requests);
    }

    [Fact]
    public async Task One_request_sums_each_currency_and_notifies_for_skipped_entries_too()
    {
        _inventory.Own(InventoryFixture.Tower, 2);

        // Barn needs one pack for 100 coins and Shed two for 60, together 160. The 2 towers are
        // already owned, so they add neither goods nor Gems to the request, yet their purchase is
        // still announced.
        await Service.PurchaseStructureAsync(true, (_barn, 1), (InventoryFixture.Tower, 2), (InventoryFixture.Shed, 6));

        Assert.Equal(["Barn +5, Shed +10, Coins -160"], _inventory.Requests);
        // Looks at the last three entries because the changed notifications of the update come
        // before them.
        Assert.Equal(["bought Barn", "bought Tower", "bought Shed"], _inventory.Received.TakeLast(3));
    }

    [Fact]
    public async Task A_rejected_purchase_changes_and_publishes_nothing()
    {
        // The request reaches the backend and fails there, so this also shows that the service
        // changes nothing ahead of the answer and passes the exception on.
        _inventory.IsRefusing = true;

        await Assert.ThrowsAsync<IOException>(() => Service.PurchaseStructureAsync(_barn));

        Assert.Empty(_inventory.Received);
        Assert.Equal(0, Reader.GetLocalItemCount(_barn));
    }

    [Fact]
    public void Developer_commands_send_the_difference_to_what_is_owned()
    {
        _inventory.Own(Goods.Tickets, 4);
        _inventory.Own(_barn, 9);
        // Makes the local ticket count 3 while 4 are owned. The command below must then send 10 -
        // 4 = 6 and not 7.
        Service.RemoveItemLocally(Goods.Tickets, 1);

        Service.SetTicketCount(10);
        Service.Kaching();
        Service.SetAccountLevel(3);
        Service.Levelup();
        Service.GetAllStructures();
        // Another delta that must not affect a request: the removal still sends the 999 owned
        // barns and not 998.
        Service.RemoveItemLocally(_barn, 1);
        Service.RemoveAllStructures();

        Assert.Equal(
            [
                "Tickets +6", "Coins +1000000", "Gems +1000000", "Tickets +1000000", "level Experience +3", "level Experience +1",
                "Barn +990, Shed +999, Tower +999", "Barn -999, Shed -999, Tower -999",
            ],
            _inventory.Requests);
        // The delta of -1 from before must not push the count below zero.
        Assert.Equal(0, Reader.GetLocalItemCount(_barn));
    }

    [Fact]
    public void Developer_mode_owns_every_structure_without_a_request()
    {
        // The count must end at 500 and not 501, so the command sets it regardless of an earlier
        // delta.
        Service.AddItemLocally(_barn, 1);

        Service.SetAllStructuresToOwnedLocally();

        Assert.All(Balancing.GetAllRefs<StructureResource>(), structure => Assert.Equal(500, Reader.GetLocalItemCount(structure)));
        Assert.Empty(_inventory.Requests);
    }

    [Fact]
    public async Task The_players_level_and_progress_follow_the_inventory()
    {
        // The user id marks which records belong to the local player. For that player the level
        // comes from the Experience item, for others from the metadata in the record.
        var data = new TransientUserData { UserId = "me" };
        var users = new UserDataReader(data);
        DataReaders.Cache.Add(users);
        using var service = new UserService(new UserDataWriter(data), new MockUserApi(), new EngineTimeProvider());
        _inventory.Own(InventoryFixture.Experience, 30);

        service.UpdateUserData(new UserDto { UserId = "me", UserMetadata = new PublicUserMetadata { Level = 3, LevelProgression = 7 } });
        service.UpdateUserData(new UserDto { UserId = "other", UserMetadata = new PublicUserMetadata { Level = 3, LevelProgression = 7 } });
        // The record's level 3 and progress 7 are ignored for "me". The item has level 0, which
        // shows as start level 1, with 30 Experience towards the 100 that level 2 costs.
        Assert.Equal((1, 30, 100), Progress("me"));

        Service.SetAccountLevel(1);
        Service.SetAccountValue(120);
        // Raises the item from level 1 to 2 and leaves its quantity at 120; the next requirement
        // becomes the 150 of level 3.
        await Service.LevelUpPlayerAsync();

        Assert.Equal((2, 120, 150), Progress("me"));
        // Level 3 is the last in the table, so there is no next requirement. The inventory changes
        // must not touch this user.
        Assert.Equal((3, 7, null), Progress("other"));

        (int, int, int?) Progress(string userId)
        {
            var user = users.GetUserMetaData(userId)!.Value;
            return (user.Level, user.LevelProgression, user.NextLevelRequirement);
        }
    }
}
