using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Validation;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Services;

/// <summary>The drag of one structure, from selection to commit or cancel.</summary>
public sealed partial class StructureService
{
    private static readonly StructureType[] _blockingTypes = [StructureType.PurchasedStructure, StructureType.NotOwnedStructure];

    private ValidationResult _lastValidation;

    private StructureData Dragged => _reader.GetBeingPlacedStructure(_reader.CurrentBeingPlacedStructureId);

    private Vector3 TowardsCamera => Vectors.Normalize(-_camera.GetForward() with { Y = 0f });

    // A loaded design may be beyond the limit, and must not lose its structures to new ones. With a limit of 0 the commit would destroy
    // the structure it has just stored.
    private bool IsRefusedByLimit =>
        !_reader.IsMovingStructure && TypeOfNew(Dragged.ResourceRef) == StructureType.NotOwnedStructure
        && (_config.NotOwnedStructuresMaxPlacementCount < 1 || _reader.GetNotOwnedStructuresCount() > _config.NotOwnedStructuresMaxPlacementCount);

    public void SetSelectedStructureResourceRef(ResourceRef<StructureResource> resourceRef, bool immediately)
    {
        if (_reader.IsPotentiallyPlacing()) return;
        _writer.SetSelectedStructureResourceRef(resourceRef);
        _writer.SetStartPlacementImmediately(immediately);
    }

    public void BeginPotentialPlacement()
    {
        _writer.SetPotentialPlacement(true);
        _publishPotentialPlacement();
    }

    public void BeginStructurePlacement()
    {
        if (_reader.BeingPlacedStructureSelected) return;
        var resource = _reader.SelectedStructureResourceRef;
        var type = TypeOfNew(resource);
        _writer.SetCurrentStructureType(type);
        _writer.SetCurrentPlacePositionValid(false);
        _lastValidation = ValidationResult.StructureFailOutOfBounds; // until the pointer has hit the ground
        var id = _writer.CreateBeingPlacedStructure(Vector3.Zero, Quaternion.Identity, resource, type, _sources.GetCurrentSource());
        _writer.SelectBeingPlacedStructure(id);
        _publishBegan(new StructurePlacementBeganNotification(resource, id));
    }

    public void MoveBeingPlacedStructure(Vector3 position)
    {
        if (!_reader.BeingPlacedStructureSelected || GetDraggedKind() is not { } kind) return;
        var id = _reader.CurrentBeingPlacedStructureId;
        var before = Dragged;
        _writer.SetBeforeSnappingLocation(position);
        var snapToBrushed = _reader.GetCurrentStructureType() == StructureType.BrushedStructure;
        var snap = _snapping.EvaluateSnapping(position, before.Position, before.Rotation, kind, snapToBrushed);
        if (snap is { SegmentId: null } beside && beside.LineSnapNormal != Vector3.Zero) snap = TurnFromWalls(beside, kind);
        _writer.SetLastSnappingEvaluation(snap);

        // The evaluator only returns candidates that passed validation.
        _lastValidation = ValidationResult.Success;
        if (snap is { } found)
        {
            var onGround = found.SnappedPosition with { Y = _terrain.GetTerrainHeightAt(found.SnappedPosition) };
            _writer.MoveBeingPlacedStructure(id, onGround, found.Rotation);
        }
        else
        {
            var size = kind.GetSize(_config.TileSizeInMetres);
            var candidate = new StructurePlacementValidatorData(position, Rotations.Look(TowardsCamera), size, kind, null, _blockingTypes);
            _lastValidation = _reader.IsValidatePlacement(candidate);
            if (_lastValidation == ValidationResult.Success) candidate = _frontTurner?.TurnFromWalls(candidate, TowardsCamera) ?? candidate;
            _writer.MoveBeingPlacedStructure(id, position, candidate.Rotation);
        }

        _writer.SetCurrentPlacePositionValid(_lastValidation == ValidationResult.Success && !IsRefusedByLimit);
        UpdateCollisionMarks(kind, snap?.StructureId);
        _publishMoved(new BeingPlacedStructureMovedNotification(id));
    }

    public void TryPlaceBeingPlacedStructure()
    {
        if (!_reader.BeingPlacedStructureSelected) return;
        var kind = GetDraggedKind();
        if (kind is not null) UpdateCollisionMarks(kind, snappedTo: null);
        if (kind is null || !_reader.BeingPlacedStructurePositionValid || IsRefusedByLimit)
        {
            CancelCurrentStructurePlacement();
            _publishRefused(new StructurePlacementRefusedNotification(_lastValidation));
            return;
        }

        var structure = Commit(kind);
        SetAllStructuresAsValid();
        _publishFinished(new StructurePlacementFinishedNotification(structure.ResourceRef));
    }

    public void CancelCurrentStructurePlacement()
    {
        var wasMoving = _reader.IsMovingStructure;
        var movedId = _reader.MovingStructureId;
        _writer.SetLastSnappingEvaluation(null);
        _writer.SetStartPlacementImmediately(false);
        _writer.SetPotentialPlacement(false);
        _writer.ClearMoveFromId();
        if (_reader.BeingPlacedStructureSelected)
        {
            if (wasMoving) _areaService.AddStructure(movedId);
            var canceled = new BeingPlacedStructureCanceledNotification(_reader.CurrentBeingPlacedStructureId, Dragged.ResourceRef, wasMoving, movedId);
            _writer.ClearBeingPlacedStructure();
            _publishCanceled(canceled);
        }

        SetAllStructuresAsValid();
    }

    public bool TryPickupStructure(StructureId structureId)
    {
        var structure = _reader.GetStructure(structureId);
        if (!CanEdit(structure) || _reader.BeingPlacedStructureSelected) return false;

        _writer.SetSelectedStructureResourceRef(structure.ResourceRef);
        _writer.SetMoveFromId(structureId);
        VacatePlot(structure);
        _publishPickedUp(new StructurePickedUpNotification(structureId));
        BeginStructurePlacement();
        MoveBeingPlacedStructure(structure.Position);
        return true;
    }

    private StructureSnappingEvaluation TurnFromWalls(StructureSnappingEvaluation snap, StructureConfig kind)
    {
        if (_frontTurner is null) return snap;
        var size = kind.GetSize(_config.TileSizeInMetres);
        var placement = new StructurePlacementValidatorData(snap.SnappedPosition, snap.Rotation, size, kind, snap, _blockingTypes);
        return _frontTurner.TurnFromWalls(placement, TowardsCamera).StructureSnappingEvaluation ?? snap;
    }

    // Not the selected kind: the selection is not locked while a placed structure is moved.
    private StructureConfig? GetDraggedKind() => _configs.GetStructureConfig(Dragged.ResourceRef);

    private StructureData Commit(StructureConfig kind)
    {
        foreach (var covered in FindCollisions(kind).ToArray())
        {
            if (_reader.GetStructure(covered).StructureType.CanBeReplacedByNewStructure()) DestroyStructure(covered);
        }

        var draggedId = _reader.CurrentBeingPlacedStructureId;
        var wasMoving = _reader.IsMovingStructure;
        var structure = wasMoving ? StoreMovedStructure() : StoreNewStructure();
        OccupyPlot(structure);
        _writer.ClearBeingPlacedStructure();
        _writer.SetPotentialPlacement(false);
        _writer.ClearMoveFromId();
        _publishPlaced(new StructurePlacedNotification(structure.Id, draggedId, wasMoving));
        return structure;
    }

    private StructureData StoreMovedStructure()
    {
        _writer.MoveStructure(_reader.MovingStructureId, Dragged.Position, Dragged.Rotation);
        return _reader.GetStructure(_reader.MovingStructureId);
    }

    private StructureData StoreNewStructure()
    {
        var structure = CopyDraggedStructure();
        var isBeyondLimit = _reader.GetNotOwnedStructuresCount() > _config.NotOwnedStructuresMaxPlacementCount;
        if (isBeyondLimit && structure.StructureType == StructureType.NotOwnedStructure)
        {
            var oldest = _reader.GetOldestPlacedNotOwnedStructureId();
            _writer.RemoveNotOwnedStructureReference(oldest);
            var replaced = _reader.GetStructure(oldest).ResourceRef;
            DestroyStructure(oldest);
            _publishReplaced(new NotOwnedStructureReplacedNotification(replaced));
        }

        if (structure.StructureType == StructureType.PurchasedStructure) _inventoryService.TryRemoveStructureLocally(structure, 1);
        return structure;
    }

    /// <summary>A purchase that arrived during the drag may have brought a copy, or given the last one to another structure.</summary>
    private StructureData CopyDraggedStructure()
    {
        var structure = _writer.CopyTransientStructureToPersistent(_reader.CurrentBeingPlacedStructureId);
        var type = TypeOfNew(structure.ResourceRef);
        if (type == structure.StructureType) return structure;

        if (type == StructureType.PurchasedStructure) _writer.SetToPurchased(structure.Id);
        else _writer.SetToNotOwned(structure.Id);
        return _reader.GetStructure(structure.Id);
    }

    private StructureType TypeOfNew(ResourceRef<StructureResource> resource) =>
        _inventoryReader.GetLocalItemCount(resource) < 1 ? StructureType.NotOwnedStructure : StructureType.PurchasedStructure;

    // One metre less per tile, so that wall-to-wall neighbours do not count.
    private HashSet<StructureId> FindCollisions(StructureConfig kind)
    {
        var dragged = Dragged;
        return _reader.BoxOverlapHashSet(dragged.Position, dragged.Rotation, kind.GetSize(_config.TileSizeInMetres - 1));
    }

    private void UpdateCollisionMarks(StructureConfig kind, StructureId? snappedTo)
    {
        var colliding = FindCollisions(kind);
        if (snappedTo is { } neighbour) colliding.Remove(neighbour);
        foreach (var id in colliding)
        {
            if (_reader.IsInvalid(id, out _)) continue;
            var reason = _reader.GetStructure(id).StructureType == StructureType.BrushedStructure
                ? CollisionReason.BrushedStructureUnderneathPlaceStructure
                : CollisionReason.CollideWithBeingPlacedStructure;
            SetStructureInvalid(id, reason);
        }

        ClearMarksExcept(colliding);
    }

    private void OnBuildToolChanged()
    {
        CancelCurrentStructurePlacement();
        SetSelectedStructureResourceRef(ResourceRef<StructureResource>.Empty(), immediately: false);
    }
}
