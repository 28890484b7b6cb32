using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.LocalServices.Http;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>
/// The invariants that must hold whatever the <see cref="Monkey"/> does. Violations are collected in <see cref="Faults"/>.
/// </summary>
internal sealed class GameInvariants(Monkey monkey)
{
    private const string ItemsQuery = "SELECT item, quantity FROM items WHERE player = (SELECT max(number) FROM players WHERE hash IS NOT NULL)";

    /// <summary>The baseline is the largest of the first samples, because screens and assets are loaded when they are first needed.</summary>
    private const int WarmUpSamples = 5;

    /// <summary>Room for the caches: the lands and sounds, which stay loaded, and the files of downloaded pictures.</summary>
    private const long MaxHeapGrowth = 25_000_000;

    /// <summary>A download or a closed game can linger for a moment, so only this many high samples in a row count as growth.</summary>
    private const int HighSamplesForLeak = 3;

    /// <summary>More than all tabs of the menu together, which are built when they are first opened.</summary>
    private const int MaxObjectGrowth = 3000;

    /// <summary>What a failed request or a cheat with a wrong name throws. These are the only exceptions that the game may log.</summary>
    private static readonly string[] _requestFailures =
        ["Nimbral.ClientAPI.Error: ", "System.Net.Http.HttpRequestException: ", "Voting Challenge Not Loaded Error", "No event has '"];

    private readonly Dictionary<Guid, string> _designs = [];
    private readonly HashSet<string> _consumedOrders = [];
    private readonly LeakDetector _leaks = new(maxRoundsKept: 3);
    private Dictionary<string, long> _items = [];
    private IStructuresDataReader? _openDesign;
    private Guid _openChallenge;
    private long _usedReceipts;
    private bool _isSubmitted;
    private bool _hasLostResponse;
    private int _highSamples;
    private int _samples;
    private (long Heap, int Objects) _baseline;

    public List<string> Faults { get; } = [];

    public int Submissions { get; private set; }

    public int DesignsFoundAgain { get; private set; }

    public string Footprint { get; private set; } = "";

    /// <summary>Cheats take money and switch accounts on purpose, and the editor has no player.</summary>
    private bool ChecksPossessions => monkey.Flavour == BuildFlavour.Release;

    /// <summary>No unhandled exception in the game or the backend, nothing paid without a return, no design lost.</summary>
    public void CheckAfterAction()
    {
        foreach (var (kind, text) in monkey.Game.Host.Log.Drain())
        {
            _hasLostResponse |= text.Contains("not able to reach backend", StringComparison.Ordinal);
            if (kind is LogKind.Error or LogKind.Assert or LogKind.Exception && IsException(text)) Faults.Add($"{kind}: {text}");
        }

        if (EngineHost.IsRunning) _leaks.Track();
        var exchanges = monkey.Game.DrainExchanges();
        Faults.AddRange(exchanges.Where(static e => e.Status == 500).Select(static e => $"The backend failed on {e.Method} {e.Path}"));
        if (!ChecksPossessions) return;
        if (exchanges.Count > 0) CheckRequests(exchanges);
        if (DataReaders.Cache.Find<IStructuresDataReader>() is { } structures) CheckDesign(structures);
    }

    /// <summary>With no request under way: the game shows what the backend has stored, and every paid order was delivered.</summary>
    public void CheckAtRest()
    {
        CheckAfterAction();
        if (!ChecksPossessions) return;
        if (_consumedOrders.Count > Query("SELECT '', count(*) FROM used_receipts")[""]) Faults.Add("A paid order was closed without delivery.");
        if (DataReaders.Cache.Find<IInventoryDataReader>() is not { IsLoaded: true } inventory) return;
        if (DataReaders.Cache.Find<ITutorialDataReader>()?.IsFlagSet(TutorialBoolFlags.MockInventory) == true) return;

        // After a lost response the game is behind until its next inventory request.
        var isUpToDate = inventory.GetInventoryVersion() == Query("SELECT '', max(inventory_version) FROM players WHERE hash IS NOT NULL")[""];
        if (isUpToDate) _hasLostResponse = false;
        foreach (var (id, stored) in Query(ItemsQuery))
        {
            var item = ResourceRef<ItemResource>.Of(id);
            inventory.TryGetItemCount(item, out var owned);
            var atHand = inventory.GetLocalItemCount(item);
            if (!_hasLostResponse && owned != stored) Faults.Add($"The game counts {owned} of {id}, the backend {stored}.");
            if (atHand < 0 || (atHand != owned && PlayedGame.IsReady<MainMenuState>())) Faults.Add($"{atHand} of {id} are at hand, {owned} are owned.");
        }
    }

    /// <summary>Call it in the main menu, where the same things are loaded each time. All launches share one baseline.</summary>
    public void CheckMemory()
    {
        DiscardPixels();
        var leaked = _leaks.EndRound();
        if (leaked.Count > 0) Faults.Add($"Destroyed components pile up: {string.Join(", ", leaked.Take(5))}");
        var heap = GC.GetTotalMemory(forceFullCollection: true);
        var objects = Find.All<Transform>(includePersistent: true).Count;
        if (++_samples <= WarmUpSamples) _baseline = (Math.Max(_baseline.Heap, heap), Math.Max(_baseline.Objects, objects));
        Footprint = $"heap {heap / 1_000_000} MB, {objects} objects";
        var isHigh = heap > _baseline.Heap + MaxHeapGrowth || objects > _baseline.Objects + MaxObjectGrowth;
        _highSamples = isHigh ? _highSamples + 1 : 0;
        if (_highSamples >= HighSamplesForLeak)
            Faults.Add($"Memory keeps growing: from {_baseline.Heap / 1_000_000} MB and {_baseline.Objects} objects to {Footprint}");
    }

    /// <summary>Drawing a picture frees its pixels. A headless game never draws, and ten pictures would outweigh any leak.</summary>
    private static void DiscardPixels()
    {
        foreach (var image in Find.All<RawImage>(includePersistent: true)) image.Texture?.DiscardPixels();
        foreach (var pair in DataReaders.Cache.Find<VotingDataReader>()?.GetChoices() ?? [])
        {
            pair.LeftSubmissionData?.Image?.DiscardPixels();
            pair.RightSubmissionData?.Image?.DiscardPixels();
        }
    }

    /// <summary>Errors without a stack trace are also logged for a cancelled purchase or a refused name.</summary>
    private static bool IsException(string error) => error.Contains("   at ", StringComparison.Ordinal) && !_requestFailures.Any(error.Contains);

    private void CheckRequests(List<Exchange> exchanges)
    {
        var hasSubmitted = false;
        foreach (var exchange in exchanges)
        {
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

        // One query, because a purchase may be committed between two.
        var (before, receiptsBefore) = (_items, _usedReceipts);
        _items = Query($"{ItemsQuery} UNION ALL SELECT '', count(*) FROM used_receipts");
        _items.Remove("", out _usedReceipts);
        var hasGained = _items.Any(item => item.Value > before.GetValueOrDefault(item.Key));
        var hasPaid = new[] { Goods.Coins, Goods.Gems, Goods.Tickets }.Select(static money => $"{money.Guid}")
            .Any(id => _items.GetValueOrDefault(id) < before.GetValueOrDefault(id));
        hasPaid |= _usedReceipts > receiptsBefore;
        if (hasPaid && !hasGained && !hasSubmitted) Faults.Add($"Money was taken for nothing by {string.Join(", ", exchanges.Select(static e => e.Path))}");
    }

    /// <summary>Every visit to a scenario has its own reader, so a new one means that the design has been loaded.</summary>
    private void CheckDesign(IStructuresDataReader structures)
    {
        var isNewVisit = structures != _openDesign;
        if (isNewVisit && !PlayedGame.IsReady<ScenarioState>()) return;
        if (DataReaders.Cache.Find<RoadGraphDataReader>() is not { } roads) return;

        var own = structures.GetAllStructuresData().Where(static structure => structure.Id.PlacementSource == PlacementSource.UserSpace).ToList();
        var checksum = own.Aggregate(0, static (sum, structure) => unchecked(sum + HashCode.Combine(structure.ResourceRef.Guid, structure.Position)));
        var design = $"{own.Count} structures (checksum {checksum}), " +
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
