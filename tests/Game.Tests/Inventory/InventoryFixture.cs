/*
 * Runs InventoryService with this object as its backend, so tests can compare the requests it
 * sends with the notifications it publishes. The constructor fills the balancing, then builds the
 * reader and the service's writer over one InventoryData and puts the reader in the static cache.
 * The backend keeps its own state in _owned and _version: change requests go through Apply, which
 * alters that state and answers with an update, while Own alters it directly and has the service
 * load it.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Tests.Startup;
using Nimbral.ClientAPI.Inventory;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;
using Nimbral.Common.Inventory.DTO;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Tests.Inventory;

/// <summary>The real inventory service over a small balancing and a backend that records its requests.</summary>
public sealed class InventoryFixture : IInventoryApiAsync, IDisposable
{
    /// <summary>
    /// A field initializer runs before the constructor body, so the host exists when the balancing
    /// and the subscriptions are set up.
    /// </summary>
    private readonly TestHost _host = new();
    /// <summary>
    /// What the backend holds for the player, separate from the client's InventoryData. Entity adds
    /// an entry when an item is first touched.
    /// </summary>
    private readonly Dictionary<ResourceRef<ItemResource>, InventoryEntityDTO> _owned = [];
    private Action? _unsubscribe;
    /// <summary>
    /// Rises by one with each accepted change and stays the same on a load. InventoryTests picks
    /// versions around the starting 12, so changing it breaks those cases.
    /// </summary>
    private long _version = 12;

    public InventoryFixture()
    {
        // The instance is dropped at once, so what counts here is the effect of its constructor.
        _ = new Buses();
        // A structure's cost pays for a pack of five: one Barn purchase is expected as "Barn +5,
        // Coins -100". The progression table asks 100 Experience for level 2 and 150 for level 3,
        // and has no entry beyond that.
        Balancing.Init(LoggerProvider.Get<InventoryFixture>(),
        [
            Resource<ItemResource>(Goods.Coins, "Coins"),
            Resource<ItemResource>(Goods.Gems, "Gems"),
            Resource<ItemResource>(Goods.Tickets, "Tickets"),
            Resource<LevelableItemResource>(Experience, "Experience"),
            Structure(Barn, "Barn", Goods.Coins.Times(100)),
            Structure(Shed, "Shed", Goods.Coins.Times(30)),
            Structure(Tower, "Tower", Goods.Gems.Times(10)),
            new CurrenciesSingleton
            {
                Id = new ResourceId(Guid.NewGuid()),
                SoftCurrency = Goods.Coins,
                HardCurrency = Goods.Gems,
                UserProgression = ResourceRef<LevelableItemResource>.Of(Experience.Guid),
            },
            new ProgressionTableResource
            {
                Id = new ResourceId(Guid.NewGuid()),
                Name = "player_progression_table",
                StartLevel = 1,
                ProgressionTable = [new() { Level = 2, Costs = [Experience.Times(100)] }, new() { Level = 3, Costs = [Experience.Times(150)] }],
            },
        ]);
        // Reader and writer must share this object, or the tests would not see what the service
        // writes.
        var data = new InventoryData().Initialize();
        Reader = new InventoryDataReader(data);
        DataReaders.Cache.Add(Reader);
        Service = new InventoryService(new InventoryDataWriter(data), this);
        NotificationBuses.Application.Subscribe<InventoryItemChangedNotification>(n => Received.Add($"changed {n.Item.Get().Name}"), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<StructurePurchasedNotification>(
            n => Received.Add($"bought {n.StructureResourceRef.Get().Name}"), ref _unsubscribe);
    }

    /// <summary>
    /// The random ids are made once per process, so they stay the same while each fixture
    /// initializes the balancing again.
    /// </summary>
    public static ResourceRef<ItemResource> Experience { get; } = new(Guid.NewGuid());

    public static ResourceRef<StructureResource> Barn { get; } = new(Guid.NewGuid());

    public static ResourceRef<StructureResource> Shed { get; } = new(Guid.NewGuid());

    public static ResourceRef<StructureResource> Tower { get; } = new(Guid.NewGuid());

    public IInventoryDataReader Reader { get; }

    public InventoryService Service { get; }

    /// <summary>As "Barn +5, Coins -100".</summary>
    public List<string> Requests { get; } = [];

    /// <summary>
    /// Holds entries in the order of publication, such as "changed Barn" and "bought Barn", so
    /// tests can compare sequences.
    /// </summary>
    public List<string> Received { get; } = [];

    /// <summary>
    /// While true, a change request is still recorded but fails with an IOException before the
    /// backend state is touched. Loading keeps working.
    /// </summary>
    public bool IsRefusing { get; set; }

    /// <summary>Gives the item to the player on the backend and loads the inventory.</summary>
    public void Own<T>(ResourceRef<T> item, int count)
        where T : class, IAbstractResource
    {
        // Sets the quantity instead of adding to it, and leaves no entry in Requests and no new
        // version. The load that follows carries it to the client and drops the local deltas
        // there. The reference is rebuilt from its Guid because _owned is keyed by item
        // references.
        Entity(new ResourceRef<ItemResource>(item.Guid)).Quantity = count;
        Service.LoadInventory(null, null);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The list is new, but the entities in it are the ones in _owned, so a later backend change
    /// also alters what was handed out here.
    /// </summary>
    Task<InventoryResponse> IInventoryApiAsync.ReadInventory() =>
        Task.FromResult(new InventoryResponse { Entities = [.. _owned.Values], InventoryVersion = _version });

    Task<DebugInventoryResponse> IInventoryApiAsync.ChangeQuantity(ChangeQuantityRequest request) =>
        Apply("", request.ResourceChange!, static (entity, change) => entity.Quantity += change);

    Task<DebugInventoryResponse> IInventoryApiAsync.ChangeLevel(ChangeLevelRequest request) =>
        Apply("level ", request.ResourceChange!, static (entity, change) => entity.Level += change);

    /// <summary>
    /// Treats an upgrade as one more level for the item, recorded as "upgrade Experience +1".
    /// </summary>
    async Task<UpgradeResponse> IInventoryApiAsync.Upgrade(UpgradeRequest request)
    {
        var item = new ResourceRef<ItemResource>(request.LevelableItem.Guid);
        var response = await Apply("upgrade ", [item.Times(1)], static (entity, change) => entity.Level += change);
        return new UpgradeResponse { InventoryUpdateDTO = response.InventoryUpdateDTO };
    }

    Task<LevelUpResponse> IInventoryApiAsync.LevelUp(LevelUpRequest request) => throw new NotSupportedException();

    private static T Resource<T>(ResourceRef<ItemResource> item, string name)
        where T : ItemResource, new() =>
        new() { Id = new ResourceId(item.Guid), Name = name };

    private static StructureResource Structure(ResourceRef<StructureResource> structure, string name, ResourceQuantity cost) =>
        new() { Id = new ResourceId(structure.Guid), Name = name, Cost = cost };

    /// <summary>
    /// Records the request first, so that refused ones show up too, then changes the state and
    /// answers with the next version. The kind becomes a prefix of the recorded text, and the
    /// callback decides whether the number goes to the quantity or to the level.
    /// </summary>
    private Task<DebugInventoryResponse> Apply(string kind, List<ResourceQuantity> changes, Action<InventoryEntityDTO, int> apply)
    {
        // The format writes the sign for gains as well, as in "Barn +5, Coins -100", and the names
        // are looked up in the balancing.
        Requests.Add(kind + string.Join(", ", changes.Select(static change => $"{change.ResourceRef.Get().Name} {change.Quantity:+0;-0}")));
        if (IsRefusing) return Task.FromException<DebugInventoryResponse>(new IOException("refused"));
        foreach (var change in changes) apply(Entity(change.ResourceRef), change.Quantity);
        // The update carries the totals after the change, not the differences: owning 1 Barn and
        // buying 5 reports 6.
        var update = new InventoryUpdateDTO { InventoryVersion = ++_version, Updated = [.. changes.Select(change => Entity(change.ResourceRef))] };
        return Task.FromResult(new DebugInventoryResponse { InventoryUpdateDTO = update });
    }

    /// <summary>
    /// Returns the stored instance, so what callers write to it stays in _owned. An item not seen
    /// before starts with quantity and level 0.
    /// </summary>
    private InventoryEntityDTO Entity(ResourceRef<ItemResource> item)
    {
        _owned.TryAdd(item, new InventoryEntityDTO { ResourceRef = item });
        return _owned[item];
    }
}
