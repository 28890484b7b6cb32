/*
 * Structure notifications are translated into three kinds of visuals: entities in the view
 * adapter, containers that carry a dragged structure, and markers over structures not owned. A
 * drag takes a container in PrepareContainer or OnMoved, whichever runs first, and OnMoved then
 * positions it. Placing moves that container from _currentContainer to _beingPlaced until its
 * animation ends, while cancelling returns it to the pool. PlaceStructure creates the entity and
 * Remove takes down everything kept for an id. Dispose ends the subscriptions, which also tells
 * delayed calls to do nothing.
 */
using Korvex.Landscape;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Adapters;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.HUD;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core.Structures.Controllers;

/// <summary>Marks the controller that shows structures.</summary>
public interface IStructureController : IController;

/// <summary>Handles the structure notifications by updating entities, placement containers and not-owned markers.</summary>
public sealed class StructureController : IStructureController
{
    /// <summary>Between a plot's hedge and the flags around the buildable area, in metres.</summary>
    private const float SpaceBesideFlags = 0.4f;

    private static readonly ILogger _logger = LoggerProvider.Get<StructureController>();

    /// <summary>The middle and the corners of a plot of unit size.</summary>
    private static readonly Vector3[] _plotPoints =
        [Vector3.Zero, new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f), new(0.5f, 0, -0.5f), new(-0.5f, 0, -0.5f)];

    /// <summary>
    /// May be missing; the calls then skip the ownership update and structures keep their stored
    /// type.
    /// </summary>
    [Inject] private IStructureService? _service;

    private readonly TerrainDataReader _terrain = DataReaders.Cache.Require<TerrainDataReader>();
    private readonly IStructuresDataReader _reader = DataReaders.Cache.Require<IStructuresDataReader>();
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly AreaBoundsAdapter _bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
    private readonly float _tileSize;
    private readonly IStructureViewAdapter _view;
    private readonly IRoutineRunner _routines;
    private readonly StructurePlacementContainerPool _containers;
    private readonly NotOwnedStructureMarkerHandler _markers;

    /// <summary>The containers that still play their place animation; their entities are hidden meanwhile.</summary>
    private readonly Dictionary<StructureId, StructurePlacementContainer> _beingPlaced = [];

    /// <summary>
    /// The container of the structure being dragged, or null between drags and when the pool had
    /// none to give.
    /// </summary>
    private StructurePlacementContainer? _currentContainer;
    /// <summary>
    /// True while a picked-up structure has not left its stored place. OnMoved passes it on as
    /// glide, so only the movement there is smoothed.
    /// </summary>
    private bool _isAtPickUpPlace;
    private Action? _unsubscribe;

    public StructureController(IStructureViewAdapter view, IRoutineRunner routineRunner)
    {
        _view = view;
        _routines = routineRunner;
        var config = _configs.GetGlobalConfig<StructuresGlobalConfig>();
        _containers = new StructurePlacementContainerPool(config.StructurePlacementContainerTemplate);
        _markers = new NotOwnedStructureMarkerHandler(routineRunner, _reader, config);
        _tileSize = config.TileSizeInMetres;

        var bus = NotificationBuses.Core;
        bus.Subscribe<StructurePlacedNotification>(OnPlaced, ref _unsubscribe);
        bus.Subscribe<StructurePlacementBeganNotification>(OnPlacementBegan, ref _unsubscribe);
        bus.Subscribe<StructureDestroyedNotification>(destroyed => Remove(destroyed.StructureId), ref _unsubscribe);
        bus.Subscribe<StructureValidityUpdatedNotification>(OnValidityUpdated, ref _unsubscribe);
        bus.Subscribe<BeingPlacedStructureCanceledNotification>(OnCanceled, ref _unsubscribe);
        bus.Subscribe<BeingPlacedStructureMovedNotification>(OnMoved, ref _unsubscribe);
        bus.Subscribe<StructurePickedUpNotification>(pickedUp => Remove(pickedUp.StructureId), ref _unsubscribe);
        bus.Subscribe<StructureBecameOwnedNotification>(owned => _markers.DestroyPreviewStructureIcon(owned.StructureId), ref _unsubscribe);
        NotificationBuses.Application.Subscribe<StructurePurchasedNotification>(OnPurchased, ref _unsubscribe);
        ContextRegistry.Register(this);
    }

    public void Dispose()
    {
        if (_unsubscribe is null) return;
        _unsubscribe();
        _unsubscribe = null;
        // The containers are not freed one by one, since their pool is disposed a few steps later.
        _beingPlaced.Clear();
        OverhangingPlots.Current.Clear();
        _currentContainer = null;
        _containers.Dispose();
        _markers.Dispose();
    }

    private void OnPlaced(StructurePlacedNotification placed)
    {
        var id = placed.StructureId;
        // Comes first because the entity must exist before it can be hidden below.
        PlaceStructure(id);
        // Placements without a drag, or without a container, have no animation, so their entity
        // stays visible from the start.
        if (placed.BeingPlacedStructureId is null || _currentContainer is not { } container) return;

        // Handed over to _beingPlaced, so the next drag takes a container of its own.
        _currentContainer = null;
        if (_view.HasStructure(id)) _view.SetStructureInvisible(id);
        // Add throws if the id is still listed. Picking a structure up goes through Remove, which
        // clears its entry before it can be placed again.
        _beingPlaced.Add(id, container);
        container.PlaceStructure(() =>
        {
            // If Remove has already taken the entry, the result is false and the late callback
            // changes nothing.
            if (StopActiveStructurePlacement(id) && _view.HasStructure(id)) _view.SetStructureVisible(id);
        });
    }

    /// <summary>
    /// Even with a delay of 0 the call goes through the routine runner, so PrepareContainer has to
    /// check again whether this drag is still the current one.
    /// </summary>
    private void OnPlacementBegan(StructurePlacementBeganNotification began) => _routines.Invoke(PrepareContainer, began.BeingPlacedStructureId, 0f);

    // Until its first move the record is at the world's origin, which has nothing to do with the pointer.
    private void PrepareContainer(BeingPlacedStructureId id)
    {
        // Taken early but kept inactive; OnMoved activates it once there is a real position.
        if (IsBeingDragged(id) && _currentContainer is null) TakeContainer(id)?.Owner.SetActive(false);
    }

    // The first move may already take the container. The end of the frame comes after drawing, so a picked-up structure would
    // flicker.
    private void OnMoved(BeingPlacedStructureMovedNotification moved)
    {
        var id = moved.CurrentSelectedStructureId;
        // Moves of an earlier drag are ignored, as are moves for which no container is available.
        if (!IsBeingDragged(id) || (_currentContainer ?? TakeContainer(id)) is not { } container) return;

        container.Owner.SetActive(true);
        var (position, rotation) = (_reader.BeingPlacedStructurePosition, _reader.BeingPlacedStructureRotation);
        var isValid = _reader.BeingPlacedStructurePositionValid;
        // A valid position is used as it is. An invalid one may lie outside the level building
        // area and is lifted above the terrain.
        container.MoveTo(isValid ? position : AboveTerrain(position, rotation, container.Size), rotation, glide: _isAtPickUpPlace);
        container.SetValid(isValid);

        // Picking up snaps the structure again, and the first pointer move takes it to the ground behind its roof. Both are
        // jumps.
        _isAtPickUpPlace = _isAtPickUpPlace && _reader.BeforeSnappingLocation == _reader.GetStructure(_reader.MovingStructureId).Position;
    }

    // The building area is level, but a hill beside it would hide the plot.
    private Vector3 AboveTerrain(Vector3 position, Quaternion rotation, Vector3 size)
    {
        // Keeps the greatest height found and never lowers the plot: with Y at 10 and terrain
        // heights of 9, 12, 10, 8 and 11 the result is 12.
        foreach (var point in _plotPoints)
        {
            var height = _terrain.GetTerrainHeightAt(position + Vector3.Transform(size * point, rotation));
            position.Y = MathF.Max(position.Y, height);
        }

        return position;
    }

    /// <summary>
    /// The null check covers PrepareContainer calls that were scheduled before Dispose and run
    /// after it.
    /// </summary>
    private bool IsBeingDragged(BeingPlacedStructureId id) => _unsubscribe is not null && _reader.CurrentBeingPlacedStructureId == id;

    private StructurePlacementContainer? TakeContainer(BeingPlacedStructureId id)
    {
        // The result can be null; _currentContainer then stays empty and the next move tries
        // again.
        _currentContainer = _containers.GetPlacementContainer(_reader.GetBeingPlacedStructure(id));
        _isAtPickUpPlace = _reader.IsMovingStructure;
        if (_currentContainer is not null && _isAtPickUpPlace)
        {
            var stored = _reader.GetStructure(_reader.MovingStructureId);
            // Puts the container exactly where the structure stood before the pick-up starts, so
            // that the following glide begins there.
            _currentContainer.MoveTo(stored.Position, stored.Rotation, glide: false);
            _currentContainer.StartPickUpStructure();
        }

        return _currentContainer;
    }

    private void OnCanceled(BeingPlacedStructureCanceledNotification canceled)
    {
        // Picking up has removed the entity, so a cancelled move has to create it again from the
        // stored record. A cancelled new structure only gives its container back.
        if (canceled.WasMovingStructure) PlaceStructure(canceled.WasMovedStructureId);
        if (_currentContainer is not null) _containers.Free(_currentContainer);
        _currentContainer = null;
    }

    private void OnValidityUpdated(StructureValidityUpdatedNotification updated)
    {
        if (_reader.IsInvalid(updated.StructureId, out var reason)) _view.SetPlacedStructureInvalidShaderFlag(updated.StructureId, reason);
        else _view.SetPlacedStructureValidShaderFlag(updated.StructureId);
    }

    /// <summary>
    /// Lets the service reassign ownership among the placed structures of this kind. The marker is
    /// not touched here; it goes when StructureBecameOwnedNotification arrives.
    /// </summary>
    private void OnPurchased(StructurePurchasedNotification purchased) => _service?.UpdatePlacedNotOwnedStructureData(purchased.StructureResourceRef);

    private void PlaceStructure(StructureId id)
    {
        // A queued notification can arrive after its structure was destroyed.
        if (!_reader.TryGetStructure(id, out var structure)) return;
        // Without a config or a template no entity is created, and neither an overhanging plot nor
        // a marker is recorded.
        if (_configs.GetStructureConfig(structure.ResourceRef) is not { } config)
        {
            _logger.Error("Failed to place structure, no {0} found for {1}", nameof(StructureConfig), structure.ResourceRef);
            return;
        }

        if (string.IsNullOrEmpty(config.StructureTemplateAssetReference.AssetGuid))
        {
            _logger.Error(
                "Failed to place structure, no {0} found for from StructureConfig {1}", nameof(config.StructureTemplateAssetReference),
                structure.ResourceRef);
            return;
        }

        _view.InstantiateStructure(id, config, structure.Position, structure.Rotation);
        // Adds 0.4 m on both sides, so a plot of 10 by 20 m is tested as 10.8 by 20.8 m.
        var size = config.GetSize(_tileSize) + new Vector3(2 * SpaceBesideFlags);
        if (!_bounds.IsRectFullyInBounds2D(structure.Position, size, structure.Rotation, AreaBoundsType.BuildableArea))
            OverhangingPlots.Current.Add(id, structure.Position, structure.Rotation, size);
        if (structure.StructureType != StructureType.NotOwnedStructure) return;

        // The update may turn this structure into an owned one, so its type is read again before a
        // marker is created.
        _service?.UpdatePlacedNotOwnedStructureData(structure.ResourceRef);
        var isStillNotOwned = _reader.GetStructure(id).StructureType == StructureType.NotOwnedStructure;
        if (isStillNotOwned) _markers.CreatePreviewStructureIcon(id, structure.Position, config);
    }

    /// <summary>
    /// Serves both destruction and pick-up. The id may have no running animation, entity or marker;
    /// such steps are skipped.
    /// </summary>
    private void Remove(StructureId id)
    {
        StopActiveStructurePlacement(id);
        if (_view.HasStructure(id)) _view.DestroyStructure(id);
        OverhangingPlots.Current.Remove(id);
        _markers.DestroyPreviewStructureIcon(id);
    }

    private bool StopActiveStructurePlacement(StructureId id)
    {
        // Only the caller that removes the entry frees the container, so it returns to the pool
        // once even if the animation callback and Remove both get here.
        if (!_beingPlaced.Remove(id, out var container)) return false;
        _containers.Free(container);
        return true;
    }
}
