using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Processing;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>
/// Turns a stroke into a preview road. The last point follows the pointer and leaves points behind it; backing up removes
/// them again. Derived listeners decide what happens when the stroke ends.
/// </summary>
public abstract class RoadDrawInputListener(RoadToolDependencies dependencies) : RoadBaseConstructionInputListener(dependencies)
{
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;
    private const float SpeedSmoothing = 3f;
    private const float SpeedWithoutTime = 0.5f;
    private const float SpacingAfterRemoval = 1.5f;
    private const int MaximumClampSteps = 12;

    private readonly DrawStraightLineProcessor _straightener =
        new(dependencies.RoadService, dependencies.RoadGraphDataReader, dependencies.RoadsGlobalConfig);

    private Vector3 _spacingOrigin;
    private Vector3 _lastStartPoint;
    private Vector3 _lastEndPoint;
    private Vector3 _previousWorldPosition;
    private float _previousWorldPositionTime;
    private float _nextMaxDistanceMultiplier = 1f;
    private float _drawSpeed;
    private bool _isLeavingStartRoad;

    public override InputListenerType InputListenerType => InputListenerType.RoadBuildingDrawMode;

    /// <summary>Called once when the validated stroke is let go.</summary>
    protected abstract void OnPlacementEndTouch();

    protected override InputEventResult OnFingerDown(InputEvent inputEvent)
    {
        // While a stroke waits for confirmation, the touch belongs to the camera.
        if (CurrentMode != EditMode.Idle) return InputEventResult.NotConsumed;

        if (TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground)) StartDrawing(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (CurrentMode != EditMode.Placement) return InputEventResult.NotConsumed;

        // A held button reports every frame, also while the pointer rests.
        if (TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground) &&
            !Vectors.Same(ground, _previousWorldPosition))
        {
            Draw(ground);
            _previousWorldPosition = ground;
        }

        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (CurrentMode != EditMode.Placement) return InputEventResult.NotConsumed;

        if (!Crossings.IsEndSnapped) _straightener.ProcessSegment(CurrentSegmentId, Preview, _drawSpeed, lastSegment: true);
        Validate();
        OnPlacementEndTouch();
        return InputEventResult.Consumed;
    }

    protected override void CancelPlacement()
    {
        base.CancelPlacement();
        _straightener.Reset();
        StructureService.SetAllStructuresAsValid();
        ConfirmationPanel?.SetOkButtonEnabled(true);
    }

    protected override void CommitPreviewPlacement()
    {
        _straightener.Reset();
        base.CommitPreviewPlacement();
    }

    private void StartDrawing(Vector3 pointer)
    {
        var start = pointer;
        var roadType = RoadGraphDataReader.GetActiveRoadResource();
        _isLeavingStartRoad = TryGraceSnapping(ref start);
        if (!_isLeavingStartRoad)
        {
            if (!AreaBoundsAdapter.IsInBounds2D(pointer, AreaBoundsType.BuildableArea))
            {
                PlacementService.SetInputInactive();
                return;
            }

            start = ClampRoadPointToBounds(pointer, roadType);
        }

        CurrentMode = EditMode.Placement;
        Crossings.Clear();
        CurrentSegmentId = RoadService.CreateSegment(start, start, Vector3.Zero, Preview, roadType);
        PointToMove = CurrentSegment.LastPoint;
        _spacingOrigin = _lastStartPoint = _lastEndPoint = _previousWorldPosition = pointer;
        _previousWorldPositionTime = Time.Seconds;
        _nextMaxDistanceMultiplier = 1f;
    }

    private void Draw(Vector3 pointer)
    {
        var position = pointer;
        if (!TrySnapEnd(ref position))
        {
            position = ClampRoadPointToBounds(pointer, CurrentSegment.RoadResourceRef);
            if (IsPointDue(position)) AppendPreviewPoint(position, pointer - _previousWorldPosition);
        }

        RemoveClosePoints(position);
        HandleMovePoint(position, Preview);
        _straightener.ProcessSegment(CurrentSegmentId, Preview, SampleSpeed(pointer), lastSegment: false);
        Validate();
    }

    /// <summary>Moving a point validates against the crossings as they were, so the verdict is renewed with the current ones.</summary>
    private void Validate()
    {
        UpdateIntersectionPoints();
        var result = RoadService.ValidateRoad(CurrentSegmentId, Preview);
        RoadService.SetSegmentValidState(CurrentSegmentId, result == ValidationResult.Success, Preview);
    }

    private bool TrySnapEnd(ref Vector3 position)
    {
        var snapped = position;
        var canSnap = TryGraceSnapping(ref snapped);

        // A stroke that leaves a road at a slant is long enough to snap while still in reach of it, and would jump back.
        _isLeavingStartRoad &= canSnap && IsOnStartRoad(snapped);
        if (!canSnap || _isLeavingStartRoad) return false;

        // Measured to the pointer: the snapped end shortens the stroke, which would undo the snap in the next frame.
        var (last, lastButOne) = RoadGraphDataReader.GetLastTwoPointsOfSegment(CurrentSegmentId, Preview);
        var settledLength = RoadGraphDataReader.GetLength(CurrentSegmentId, Preview) - Vector3.Distance(lastButOne, last);
        if (settledLength + Vector3.Distance(lastButOne, position) <= RoadSnappingGlobalConfig.SnappingMinRoadRange) return false;

        position = snapped;
        return true;
    }

    private bool IsOnStartRoad(Vector3 snapped)
    {
        var start = RoadGraphDataReader.GetPointPosition(CurrentSegment.FirstPoint, Preview);
        return !Crossings.Records.TryGetValue(start, out var crossing) ||
               crossing.ContainsDefaultSegmentId(RoadGraphDataReader.FindClosestPoint(snapped, RoadGraphViewType.Default).SegmentId);
    }

    /// <summary>Pushes a position inwards until the road's whole width fits into the buildable area. Corners take several steps.</summary>
    private Vector3 ClampRoadPointToBounds(Vector3 position, ResourceRef<RoadResource> roadType)
    {
        var halfWidth = HalfWidthOf(roadType);
        for (var i = 0; i < MaximumClampSteps; i++)
        {
            if (AreaBoundsAdapter.IsRadiusFullyInBounds(halfWidth, position, AreaBoundsType.BuildableArea, out var isOutside, out _)) break;

            var border = AreaBoundsAdapter.GetClosestPosition(position, AreaBoundsType.BuildableArea);
            var inwards = Vectors.Normalize((isOutside ? border - position : position - border) with { Y = 0f });
            position = border + inwards * (halfWidth + 1f);
        }

        return position;
    }

    private bool IsPointDue(Vector3 position)
    {
        if (Vector3.Distance(_spacingOrigin, position) > RoadsGlobalConfig.MaximumPointDistance * _nextMaxDistanceMultiplier) return true;

        return Vector3.Distance(_lastEndPoint, position) > RoadsGlobalConfig.MinimumPointDistance &&
               Vectors.Angle(_lastEndPoint - _lastStartPoint, position - _lastEndPoint) > RoadsGlobalConfig.StartDrawCurveAngleThreshold;
    }

    /// <summary>Leaves the moving point half-way behind, which smooths the line, and lets a new one follow the pointer.</summary>
    private void AppendPreviewPoint(Vector3 position, Vector3 delta)
    {
        var (_, lastButOne) = RoadGraphDataReader.GetLastTwoPointsOfSegment(CurrentSegmentId, Preview);
        RoadService.SetPointPosition(PointToMove, (lastButOne + position) / 2f, Preview, setMarkerPosition: false);
        PointToMove = RoadService.AppendPoint(position, CurrentSegmentId, Preview, setMarkerPosition: true);
        _lastStartPoint = _spacingOrigin;
        _lastEndPoint = position;
        _spacingOrigin = position - delta;
        _nextMaxDistanceMultiplier = 1f;
    }

    private void RemoveClosePoints(Vector3 position)
    {
        var (_, lastButOne) = RoadGraphDataReader.GetLastTwoPointsOfSegment(CurrentSegmentId, Preview);
        if (CurrentSegment.PointIds.Length < 3 || Vector3.Distance(position, lastButOne) > RoadsGlobalConfig.MinimumPointDistance) return;

        RoadService.RemovePoint(CurrentSegment.LastPoint, Preview);
        _straightener.ResetToPoint(CurrentSegment.PointIds.Length);
        PointToMove = CurrentSegment.LastPoint;
        _spacingOrigin = lastButOne;
        _nextMaxDistanceMultiplier = SpacingAfterRemoval;
    }

    /// <summary>The smoothed speed of the pointer over the ground, in metres per second.</summary>
    private float SampleSpeed(Vector3 pointer)
    {
        if (!RoadsGlobalConfig.SpeedbasedStraightening) return float.MaxValue;

        var elapsed = Time.Seconds - _previousWorldPositionTime;
        if (elapsed <= float.Epsilon) return SpeedWithoutTime;

        _previousWorldPositionTime = Time.Seconds;
        return _drawSpeed = Floats.Lerp(_drawSpeed, Vector3.Distance(pointer, _previousWorldPosition) / elapsed, elapsed * SpeedSmoothing);
    }
}
