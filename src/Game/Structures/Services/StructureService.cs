/*
 * Keeps the stored structures, the cells they cover in the area, the player's local item counts
 * and the listeners in step whenever a structure is loaded, placed, destroyed, marked or paid for.
 * State is read through the cached readers and changed through the writer and the area, inventory
 * and nature services. Loading needs a loaded inventory and hands out owned copies as it goes.
 * Creation and destruction pass through OccupyPlot and VacatePlot, which look structures up by id,
 * so the data has to exist while they run. Dispose ends the subscription made in the constructor.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Snapping;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Services;

/// <inheritdoc/>
public sealed partial class StructureService : IStructureService
{
    private static readonly ILogger _logger = LoggerProvider.Get<StructureService>();

    private readonly IStructuresDataReader _reader = DataReaders.Cache.Require<IStructuresDataReader>();
    private readonly NatureBrushDataReader _natureReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly IInventoryDataReader _inventoryReader = DataReaders.Cache.Require<IInventoryDataReader>();
    private readonly PlacementSourceDataReader _sources = DataReaders.Cache.Require<PlacementSourceDataReader>();
    private readonly TerrainDataReader _terrain = DataReaders.Cache.Require<TerrainDataReader>();
    private readonly CameraDataReader _camera = DataReaders.Cache.Require<CameraDataReader>();
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly StructuresDataWriter _writer;
    private readonly INatureBrushService _natureService;
    private readonly IInventoryService _inventoryService;
    private readonly IAreaService _areaService;
    private readonly StructuresGlobalConfig _config;
    private readonly IStructureSnappingEvaluator _snapping;
    /// <summary>
    /// Null unless the snapping config asked for turning when the service was constructed.
    /// </summary>
    private readonly FrontTurner? _frontTurner;
    private readonly Listing _listing;
    /// <summary>
    /// Buffer reused by ClearMarksExcept, which empties it before each use.
    /// </summary>
    private readonly List<StructureId> _marksToClear = [];

    private readonly Action _publishPotentialPlacement = NotificationBuses.Core.GetPublishAction<PotentialStructurePlacementMessage>();
    private readonly Action _publishHighlighted = NotificationBuses.Core.GetPublishAction<HighlightedStructureSelectedNotification>();
    private readonly Action<StructurePlacementBeganNotification> _publishBegan = Publisher<StructurePlacementBeganNotification>();
    private readonly Action<BeingPlacedStructureMovedNotification> _publishMoved = Publisher<BeingPlacedStructureMovedNotification>();
    private readonly Action<StructurePlacedNotification> _publishPlaced = Publisher<StructurePlacedNotification>();
    private readonly Action<StructurePlacementFinishedNotification> _publishFinished = Publisher<StructurePlacementFinishedNotification>();
    private readonly Action<BeingPlacedStructureCanceledNotification> _publishCanceled = Publisher<BeingPlacedStructureCanceledNotification>();
    private readonly Action<StructurePlacementRefusedNotification> _publishRefused = Publisher<StructurePlacementRefusedNotification>();
    private readonly Action<StructurePickedUpNotification> _publishPickedUp = Publisher<StructurePickedUpNotification>();
    private readonly Action<StructureDestroyedNotification> _publishDestroyed = Publisher<StructureDestroyedNotification>();
    private readonly Action<NotOwnedStructureReplacedNotification> _publishReplaced = Publisher<NotOwnedStructureReplacedNotification>();
    private readonly Action<StructureValidityUpdatedNotification> _publishValidity = Publisher<StructureValidityUpdatedNotification>();
    private readonly Action<StructureBecameOwnedNotification> _publishBecameOwned = Publisher<StructureBecameOwnedNotification>();
    /// <summary>
    /// Filled by Subscribe through its ref parameter and invoked by Dispose.
    /// </summary>
    private Action? _unsubscribe;

    /// <summary>
    /// The field initialisers have run by now, so the readers can already be used here.
    /// </summary>
    public StructureService(INatureBrushService natureBrushService, StructuresDataWriter writer, ServiceLocator services)
    {
        _natureService = natureBrushService;
        _writer = writer;
        _inventoryService = services.Require<IInventoryService>();
        _areaService = services.Require<IAreaService>();
        _listing = new Listing(_reader);
        _config = _configs.GetGlobalConfig<StructuresGlobalConfig>();
        var snappingConfig = _configs.GetGlobalConfig<StructureSnappingGlobalConfig>();
        _snapping = new StructureSnappingEvaluator(snappingConfig, _reader, _configs, DataReaders.Cache.Require<RoadGraphDataReader>());
        if (snappingConfig.TurnsFrontsFromWalls) _frontTurner = new FrontTurner(_reader);
        NotificationBuses.Core.Subscribe<ActiveBuildToolChangedNotification>(OnBuildToolChanged, ref _unsubscribe);
    }

    /// <summary>
    /// Instantiates the stored structures, once per load. The player's newest structures get the owned copies first. The others stay
    /// as not owned, however many they are: another design may have used up their copies, and a saved design must not lose anything.
    /// </summary>
    public void ImportAllStructures()
    {
        // With an empty inventory the whole design would become unpaid, and the next save would make that final.
        if (!_inventoryReader.IsLoaded) throw new InvalidOperationException("Structures cannot be imported before the inventory is loaded.");

        // Has to come before the snapshot below, so that kinds without content neither claim
        // copies nor get imported.
        LeaveOutMissingKinds();
        // Each structure handled in the first loop is taken out, so what is left at the end is
        // whatever the player's placement order does not list.
        var remaining = _reader.GetAllStructuresData().ToDictionary(static structure => structure.Id);
        // Filled newest first and read back last in, first out. For the placement order A, B, C
        // with nothing owned, C, B, A are pushed and the references are added as A, B, C.
        var notOwned = new Stack<StructureId>();
        var copiesLost = new Dictionary<ResourceRef<StructureResource>, int>();
        // Each pass uses up a copy, so the order decides who is owned: with one copy and the order
        // A, B of the same kind, B gets it and A does not. The list is copied because the loop
        // writes to the structures.
        foreach (var id in _reader.GetUserStructurePlacementOrder().Reverse().ToList())
        {
            // Skips an id that has no stored structure or that was already handled.
            if (!remaining.Remove(id, out var structure)) continue;
            // Must be read before the type is rewritten below.
            var wasOwned = structure.StructureType == StructureType.PurchasedStructure;
            var isOwned = _inventoryService.TryRemoveStructureLocally(structure, 1);
            var lostBefore = copiesLost.GetValueOrDefault(structure.ResourceRef);
            // Net loss per kind: plus one when a purchased structure finds no copy, minus one when
            // an unpaid one gains a copy. If a newer unpaid B takes the only copy of an older
            // purchased A, the count goes to -1 and back to 0.
            copiesLost[structure.ResourceRef] = lostBefore + (wasOwned ? 1 : 0) - (isOwned ? 1 : 0);
            if (isOwned)
            {
                _writer.SetToPurchased(id);
            }
            else
            {
                _writer.ChangeStructureType(id, StructureType.NotOwnedStructure);
                notOwned.Push(id);
            }

            Import(id);
        }

        foreach (var id in notOwned) _writer.AddNotOwnedStructureReference(id);
        // These keep their stored type and take nothing from the inventory.
        foreach (var id in remaining.Keys) Import(id);

        // A structure that only passed its copy to a newer one of its kind has lost nothing.
        var usedElsewhere = copiesLost.Values.Where(static count => count > 0).Sum();
        // Only positive counts were summed, so a gain in one kind does not hide a loss in another:
        // 2 and -1 report 2.
        if (usedElsewhere > 0) LoadingNotices.Current.ReportBuildingsUsedElsewhere(usedElsewhere);
    }

    /// <summary>
    /// Takes no copy from the inventory; a caller that has to pay for the structure does so itself.
    /// The data is written first because the area needs the new id.
    /// </summary>
    public StructureData CreateStructure(
        ResourceRef<StructureResource> resourceRef, Vector3 position, Quaternion rotation, StructureType structureType,
        PlacementSource placementSource)
    {
        var structure = _writer.CreateStructure(position, rotation, resourceRef, structureType, placementSource);
        OccupyPlot(structure);
        _publishPlaced(new StructurePlacedNotification(structure.Id));
        return structure;
    }

    /// <summary>
    /// Returns false and changes nothing when the placement source forbids deletion.
    /// </summary>
    public bool DestroyStructure(StructureId structureId)
    {
        var structure = _reader.GetStructure(structureId);
        if (!_sources.CanDelete(structureId.PlacementSource)) return false;
        // A placement in progress is ended while the structure's data still exists.
        if (_reader.MovingStructureId == structureId) CancelCurrentStructurePlacement();

        // Must precede the deletion, because the plot's size is looked up by the structure's id.
        VacatePlot(structure);
        _logger.Debug("{0}", _listing);
        _writer.DeleteStructure(structureId);
        _logger.Debug("{0}", _listing);
        // Carries the data along, since the id can no longer be looked up.
        _publishDestroyed(new StructureDestroyedNotification(structureId, structure));
        _inventoryService.TryAddStructureLocally(structure, 1);
        return true;
    }

    /// <summary>
    /// Structures whose placement source forbids deletion stay.
    /// </summary>
    public void DestroyAllStructures()
    {
        foreach (var structure in _reader.GetAllStructuresData()) DestroyStructure(structure.Id);
    }

    public void DestroyInvalidStructures()
    {
        // The ids are copied because destroying a structure can change the marks.
        foreach (var id in _reader.GetInvalidStructures().Keys.ToList())
        {
            // A marked structure may have been destroyed already.
            if (_reader.TryGetStructure(id, out _)) DestroyStructure(id);
        }

        // Also drops the marks of structures that could not be deleted. Unlike
        // SetAllStructuresAsValid, no validity notification is published here.
        _writer.SetAllStructuresValid();
    }

    public void SetCurrentHighlightedStructureId(StructureId structureId)
    {
        // A refused request leaves the earlier selection in place and notifies nobody.
        if (!CanEdit(_reader.GetStructure(structureId))) return;
        _writer.SetCurrentHighlightedStructureId(structureId);
        _publishHighlighted();
    }

    public void SetStructureInvalid(StructureId structureId, CollisionReason reason)
    {
        // DestroyInvalidStructures could not remove a structure that its source protects, so such
        // a structure is not marked.
        if (!_sources.CanDelete(_reader.GetStructure(structureId).Id.PlacementSource)) return;
        if (_writer.SetStructureInvalid(structureId, reason)) _publishValidity(new StructureValidityUpdatedNotification(structureId));
    }

    public void SetStructureValid(StructureId structureId)
    {
        if (_writer.SetStructureValid(structureId)) _publishValidity(new StructureValidityUpdatedNotification(structureId));
    }

    public void SetAllStructuresAsValid() => ClearMarksExcept(null);

    /// <summary>
    /// Pays for waiting structures of one kind with the copies now in the inventory. With A, B, C
    /// waiting, C selected and two copies, the order becomes C, A, B: C and A are purchased and B
    /// goes on waiting.
    /// </summary>
    public void UpdatePlacedNotOwnedStructureData(ResourceRef<StructureResource> resourceRef)
    {
        var waiting = _reader.GetAllNotOwnedStructuresOfType(resourceRef);

        // Whoever buys on a building's card means that building, even if the pack does not cover all.
        if (_reader.GetCurrentHighlightedStructureId() is { } selected && waiting.Remove(selected)) waiting.Insert(0, selected);
        var count = Math.Min(waiting.Count, _inventoryReader.GetLocalItemCount(resourceRef));
        if (count < 1) return;

        _inventoryService.RemoveItemLocally(resourceRef, count);
        for (var i = 0; i < count; i++) _writer.SetToPurchased(waiting[i]);
        // A separate loop, so that a listener reacting to the first notification already finds the
        // whole batch purchased.
        for (var i = 0; i < count; i++) _publishBecameOwned(new StructureBecameOwnedNotification(waiting[i]));
    }

    /// <summary>
    /// Only item counts change; the structures stay placed and keep their type.
    /// </summary>
    public void ReturnPlacedBuildingsToInventory()
    {
        foreach (var structure in _reader.GetOwnedStructuresPlacedByUser()) _inventoryService.AddItemLocally(structure.ResourceRef, 1);
        _inventoryService.ResetLocalDeltas();
    }

    /// <summary>
    /// A second call does nothing, because the action is cleared after its use.
    /// </summary>
    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    /// <summary>
    /// Static because field initialisers call it, and they cannot use instance methods.
    /// </summary>
    private static Action<T> Publisher<T>()
        where T : INotification => NotificationBuses.Core.GetPublishDataAction<T>();

    private bool CanEdit(StructureData structure) =>
        structure.StructureType != StructureType.BrushedStructure && _sources.CanEditStructures(structure.Id.PlacementSource);

    /// <summary>Nobody could see, pay for or remove such a structure, and an unpaid one would prevent the submission for good.</summary>
    private void LeaveOutMissingKinds()
    {
        var count = 0;
        // GroupBy reads the whole source before it yields the first group, so leaving structures
        // out inside the loop does not disturb it, and the group's count stays the same
        // afterwards.
        foreach (var kind in _reader.GetAllStructuresData().GroupBy(static structure => structure.ResourceRef))
        {
            // A kind stays only if its reference resolves and it has a structure config.
            if (kind.Key.GetNull() is not null && _configs.GetStructureConfig(kind.Key) is not null) continue;
            _logger.Warn("The content has no structure {0}. Left out of the town, but kept in its save: {1}", kind.Key, kind.Count());
            foreach (var structure in kind) _writer.LeaveOutStructure(structure.Id);
            count += kind.Count();
        }

        if (count > 0) LoadingNotices.Current.ReportMissingKinds(count);
    }

    /// <summary>
    /// Unlike OccupyPlot, this removes no nature props, so loading a design leaves its props alone.
    /// </summary>
    private void Import(StructureId id)
    {
        _areaService.AddStructure(id);
        _publishPlaced(new StructurePlacedNotification(id));
    }

    private void OccupyPlot(StructureData structure)
    {
        _areaService.AddStructure(structure.Id);
        // Without a config the size is unknown: the cells stay occupied, but no props are cleared.
        if (_reader.GetStructureConfig(structure.Id) is not { } kind) return;
        var props = _natureReader.TryFindNaturePropsAround(structure.Position, kind.GetSize(_config.TileSizeInMetres), structure.Rotation);
        // Copied first, so that destroying props cannot disturb the enumeration.
        foreach (var prop in props.ToArray()) _natureService.DestroyNatureProp(prop);
    }

    // Cells on a shared wall belong to both structures, so the neighbours are marked again.
    private void VacatePlot(StructureData structure)
    {
        // Has to come before the neighbours are added again, or it would clear the shared cells
        // once more.
        _areaService.RemoveStructure(structure.Id);
        if (_reader.GetStructureConfig(structure.Id) is not { } kind) return;
        // One extra tile on each axis makes the box reach neighbours that only touch the plot:
        // with 5 metre tiles, 20 by 30 becomes 25 by 35.
        var reach = kind.GetSize(_config.TileSizeInMetres) + new Vector3(_config.TileSizeInMetres);
        foreach (var hit in _reader.BoxOverlap(structure.Position, structure.Rotation, reach).ToArray())
        {
            // While notifications are queued, the view still holds structures that are already destroyed.
            if (hit.HitStructure != structure.Id && _reader.TryGetStructure(hit.HitStructure, out _)) _areaService.AddStructure(hit.HitStructure);
        }
    }

    /// <summary>
    /// Clears the marks of structures not in the given set; null keeps none. Ids are collected
    /// first and cleared afterwards, because SetStructureValid changes the marks being enumerated.
    /// </summary>
    private void ClearMarksExcept(HashSet<StructureId>? kept)
    {
        var marks = _reader.GetInvalidStructures();
        if (marks.Count == 0) return;
        _marksToClear.Clear();
        foreach (var (id, _) in marks)
        {
            // With a null set the comparison is null against true, which counts as different, so
            // the id is added.
            if (kept?.Contains(id) != true) _marksToClear.Add(id);
        }

        for (var i = 0; i < _marksToClear.Count; i++) SetStructureValid(_marksToClear[i]);
    }

    /// <summary>Builds the list of all structures only when a log line is really written.</summary>
    private sealed class Listing(IStructuresDataReader reader)
    {
        /// <summary>
        /// Reads afresh on each call, so the one shared instance shows the state at the moment of
        /// formatting.
        /// </summary>
        public override string ToString() => reader.Print();
    }
}
