using Korvex.Engine;
using Korvex.LocalServices.Http;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Persistence.DataAccess;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>What must hold whatever the <see cref="Monkey"/> does. Violations are collected in <see cref="Faults"/>.</summary>
internal sealed class GameInvariants(Monkey monkey)
{
    /// <summary>Room for the lands, which stay loaded, and for pictures, which a headless game never draws and so keeps decoded.</summary>
    private const long MaxHeapGrowth = 150_000_000;

    /// <summary>More than all tabs of the menu together, which are built when they are first opened.</summary>
    private const int MaxObjectGrowth = 3000;

    /// <summary>What a failed request throws. These are the only exceptions that the game may log.</summary>
    private static readonly string[] _requestFailures =
        ["Nimbral.ClientAPI.Error: ", "System.Net.Http.HttpRequestException: ", "Voting Challenge Not Loaded Error"];

    private readonly Dictionary<Guid, string> _designs = [];
    private readonly HashSet<string> _consumedOrders = [];
    private Dictionary<string, long> _items = [];
    private IStructuresDataReader? _openDesign;
    private Guid _openChallenge;
    private bool _isSubmitted;
    private bool _hasLostResponse;
    private bool _wasHigh;
    private PlayedGame? _measuredGame;
    private (long Heap, int Objects) _firstFootprint;

    public List<string> Faults { get; } = [];

    public int Submissions { get; private set; }

    public int DesignsFoundAgain { get; private set; }

    public string Footprint { get; private set; } = "";

    /// <summary>No unhandled exception in the game or the backend, nothing paid without a return, no design lost.</summary>
    public void CheckAfterAction()
    {
        foreach (var (kind, text) in monkey.Game.Host.Log.Drain())
        {
            _hasLostResponse |= text.Contains("not able to reach backend", StringComparison.Ordinal);
            if (kind is LogKind.Error or LogKind.Assert or LogKind.Exception && IsException(text)) Faults.Add($"{kind}: {text}");
        }

        var exchanges = monkey.Game.DrainExchanges();
        if (exchanges.Count > 0) CheckRequests(exchanges);
        if (DataReaders.Cache.Find<IStructuresDataReader>() is { } structures) CheckDesign(structures);
    }

    /// <summary>With no request under way: the game shows what the backend has stored, and every paid order was delivered.</summary>
    public void CheckAtRest()
    {
        CheckAfterAction();
        if (_consumedOrders.Count > Query("SELECT '', count(*) FROM used_receipts")[""]) Faults.Add("A paid order was closed without delivery.");
        if (DataReaders.Cache.Find<IInventoryDataReader>() is not { IsLoaded: true } inventory) return;
        if (DataReaders.Cache.Find<ITutorialDataReader>()?.IsFlagSet(TutorialBoolFlags.MockInventory) == true) return;

        // After a lost response the game is behind until its next inventory request.
        var isUpToDate = inventory.GetInventoryVersion() == Query("SELECT '', max(inventory_version) FROM players WHERE hash IS NOT NULL")[""];
        if (isUpToDate) _hasLostResponse = false;
        foreach (var (id, stored) in StoredItems())
        {
            var item = ResourceRef<ItemResource>.Of(id);
            inventory.TryGetItemCount(item, out var owned);
            var atHand = inventory.GetLocalItemCount(item);
            if (!_hasLostResponse && owned != stored) Faults.Add($"The game counts {owned} of {id}, the backend {stored}.");
            if (atHand < 0 || (atHand != owned && PlayedGame.IsReady<MainMenuState>())) Faults.Add($"{atHand} of {id} are at hand, {owned} are owned.");
        }
    }

    /// <summary>Call it in the main menu, where the same things are loaded each time. A single high sample is not a leak.</summary>
    public void CheckMemory()
    {
        var heap = GC.GetTotalMemory(forceFullCollection: true);
        var objects = Find.All<Transform>(includePersistent: true).Count;

        // Games that this process has closed can stay in its heap for a while, which the real program never sees.
        if (_measuredGame != monkey.Game) (_measuredGame, _firstFootprint) = (monkey.Game, (heap, objects));
        var first = _firstFootprint;
        Footprint = $"heap {heap / 1_000_000} MB, {objects} objects";
        var isHigh = heap > first.Heap + MaxHeapGrowth || objects > first.Objects + MaxObjectGrowth;
        if (isHigh && _wasHigh) Faults.Add($"Memory keeps growing: from {first.Heap / 1_000_000} MB and {first.Objects} objects to {Footprint}");
        _wasHigh = isHigh;
    }

    /// <summary>Errors without a stack trace are also logged for a cancelled purchase or a refused name.</summary>
    private static bool IsException(string error) => error.Contains("   at ", StringComparison.Ordinal) && !_requestFailures.Any(error.Contains);

    private void CheckRequests(List<Exchange> exchanges)
    {
        var hasSubmitted = false;
        foreach (var exchange in exchanges)
        {
            if (exchange.Status == 500) Faults.Add($"The backend failed on {exchange.Method} {exchange.Path}");
            if (exchange.Status != 200) continue;
            if (exchange.Method == "DELETE" && exchange.Path.Contains("store/purchases")) _consumedOrders.Add(exchange.Path);
            hasSubmitted |= exchange.Method == "PUT" && exchange.Path.Contains("/challenge/");
        }

        if (hasSubmitted)
        {
            Submissions++;
            _isSubmitted = true;
            _designs.Remove(_openChallenge);
        }

        var before = _items;
        _items = StoredItems();
        var hasGained = _items.Any(item => item.Value > before.GetValueOrDefault(item.Key));
        var hasPaid = new[] { Goods.Coins, Goods.Gems, Goods.Tickets }.Select(static money => $"{money.Guid}")
            .Any(id => _items.GetValueOrDefault(id) < before.GetValueOrDefault(id));
        if (hasPaid && !hasGained && !hasSubmitted) Faults.Add($"Money was taken for nothing by {string.Join(", ", exchanges.Select(static e => e.Path))}");
    }

    /// <summary>Every visit to a scenario has its own reader, so a new one means that the design has been loaded.</summary>
    private void CheckDesign(IStructuresDataReader structures)
    {
        var isNewVisit = structures != _openDesign;
        if (isNewVisit && !PlayedGame.IsReady<ScenarioState>()) return;
        if (DataReaders.Cache.Find<RoadGraphDataReader>() is not { } roads) return;

        var design = $"{structures.GetAllStructuresData().Count(static structure => structure.Id.PlacementSource == PlacementSource.UserSpace)} structures, " +
            $"{roads.GetAllSegmentsOfGraph(RoadGraphViewType.Default).Count()} roads, {BoardBrushing.Props.Count} plants";
        if (isNewVisit)
        {
            _openDesign = structures;
            _openChallenge = DataReaders.Cache.Require<ChallengesDataReader>().GetCurrentChallenge()!.ResourceRef.Guid;
            _isSubmitted = false;
            if (_designs.TryGetValue(_openChallenge, out var left))
            {
                DesignsFoundAgain++;
                if (left != design) Faults.Add($"A design was left with {left} and found with {design}.");
            }
        }

        if (!_isSubmitted) _designs[_openChallenge] = design;
    }

    private Dictionary<string, long> StoredItems() =>
        Query("SELECT item, quantity FROM items WHERE player = (SELECT max(number) FROM players WHERE hash IS NOT NULL)");

    private Dictionary<string, long> Query(string sql)
    {
        using var connection = new SqliteConnection($"Data Source={Path.Combine(monkey.DataFolder, "services", "services.db")};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand(sql, connection);
        using var reader = command.ExecuteReader();
        Dictionary<string, long> rows = [];
        while (reader.Read()) rows[reader.GetString(0)] = reader.IsDBNull(1) ? 0 : reader.GetInt64(1);
        return rows;
    }
}
