using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.InputHandling;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>Drags a straight road of two points and builds it when the button is released.</summary>
public sealed class ScenarioEditorRoadDragStraight1StepInputListener(RoadToolDependencies dependencies) : RoadBaseConstructionInputListener(dependencies)
{
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    private Vector3 _previousWorldPosition;

    public override InputListenerType InputListenerType => InputListenerType.RoadBuildingDragStraightMode;

    protected override InputEventResult OnFingerDown(InputEvent inputEvent)
    {
        if (!TryGetGround(inputEvent, out var ground)) return InputEventResult.Consumed;
        if (CurrentMode != EditMode.Idle) throw new ArgumentOutOfRangeException(paramName: null, $"Unsupported mode in OnBeginTouch: {CurrentMode}");

        StartDrag(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (CurrentMode != EditMode.Placement) return InputEventResult.NotConsumed;

        // A held button reports every frame, also while the pointer rests.
        if (TryGetGround(inputEvent, out var ground) && !Vectors.Same(ground, _previousWorldPosition)) Drag(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (CurrentMode != EditMode.Placement) return InputEventResult.NotConsumed;

        PlacementService.SetInputInactive();
        if (CurrentSegment.IsValid) CommitPreviewPlacement();
        return InputEventResult.Consumed;
    }

    protected override void CancelPlacement()
    {
        base.CancelPlacement();
        StructureService.SetAllStructuresAsValid();
    }

    private bool TryGetGround(InputEvent inputEvent, out Vector3 ground) =>
        TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out ground);

    private void StartDrag(Vector3 worldPosition)
    {
        var start = worldPosition;
        if (!TryGraceSnapping(ref start) && !AreaBoundsAdapter.IsInBounds2D(worldPosition, AreaBoundsType.BuildableArea)) return;

        CurrentMode = EditMode.Placement;
        IntersectionPoints.Clear();
        CurrentSegmentId = RoadService.CreateSegment(start, start, Vector3.Zero, Preview, RoadGraphDataReader.GetActiveRoadResource());
        PointToMove = CurrentSegment.LastPoint;
        StartPosition = start;
        _previousWorldPosition = worldPosition;
    }

    private void Drag(Vector3 worldPosition)
    {
        _previousWorldPosition = worldPosition;

        // Measured to the pointer: a snapped end shortens the road, which would undo the snap in the next frame.
        var end = worldPosition;
        if (Vector3.Distance(StartPosition, end) > RoadSnappingGlobalConfig.SnappingMinRoadRange) TryGraceSnapping(ref end);
        HandleMovePoint(end, Preview);
        Validate();
    }
}
