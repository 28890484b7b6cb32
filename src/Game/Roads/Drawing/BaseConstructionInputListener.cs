using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>Base of the listeners that build roads. Holds the preview in progress, and commits or cancels it.</summary>
public abstract class BaseConstructionInputListener(RoadToolDependencies dependencies) : BaseInputListener(dependencies.ViewReferenceContainer)
{
    private readonly Action _publishCancelled = NotificationBuses.Core.GetPublishAction<PlacementCancelledNotification>();

    public override InputListenerType InputListenerType => InputListenerType.None;

    public EditMode CurrentMode { get; protected set; }

    /// <summary>Null while the build screen is not loaded.</summary>
    protected static IConfirmationPanelContainer? ConfirmationPanel => GlobalServices.Get<IConfirmationPanelContainer>();

    protected IRoadService RoadService { get; } = dependencies.RoadService;

    protected IPlacementService PlacementService { get; } = dependencies.PlacementService;

    protected IStructureService StructureService { get; } = dependencies.StructureService;

    protected INatureBrushService NatureBrushService { get; } = dependencies.NatureBrushService;

    protected RoadGraphDataReader RoadGraphDataReader { get; } = dependencies.RoadGraphDataReader;

    protected AreaBoundsAdapter AreaBoundsAdapter { get; } = dependencies.AreaBoundsAdapter;

    protected RoadsGlobalConfig RoadsGlobalConfig { get; } = dependencies.RoadsGlobalConfig;

    protected RoadSnappingGlobalConfig RoadSnappingGlobalConfig { get; } = dependencies.RoadSnappingGlobalConfig;

    protected IConfigDataReader ConfigDataReader { get; } = DataReaders.Cache.Require<IConfigDataReader>();

    /// <summary>The position from which the distance to the next point is measured.</summary>
    protected Vector3 StartPosition { get; set; }

    /// <summary>The crossings of the stroke with built roads, by their position at height 0.</summary>
    protected Dictionary<Vector3, SplineIntersectionData> IntersectionPoints { get; } = StrokeCrossings.CreateMap();

    /// <summary>True if the stroke ends on a crossing, within 5 % of its length.</summary>
    protected bool IsEndSnapped { get; set; }

    protected SegmentId CurrentSegmentId { get; set; }

    protected Segment CurrentSegment => RoadGraphDataReader.GetSegment(CurrentSegmentId, RoadGraphViewType.Preview);

    /// <summary>The preview point that follows the pointer.</summary>
    protected PointId PointToMove { get; set; }

    public override void OnPlacementConfirmed() => CommitPreviewPlacement();

    public override void ResetListener() => CancelPlacement();

    public override void OnPlacementCancelled() => CancelPlacement();

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerMove(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerUp(InputEvent inputEvent) => InputEventResult.Consumed;

    protected virtual void CancelPlacement()
    {
        if (CurrentMode == EditMode.Idle) return;

        CurrentMode = EditMode.Idle;
        ConfirmationPanel?.SetOkButtonEnabled(true);
        RoadService.CancelPlacement();
        StructureService.CancelCurrentStructurePlacement();
        _publishCancelled();
    }

    protected virtual void CommitPreviewPlacement()
    {
        if (CurrentMode == EditMode.Idle) return;

        CurrentMode = EditMode.Idle;
        StructureService.DestroyInvalidStructures();
        NatureBrushService.DestroyInvalidNatureProps();
        RoadService.CommitPreview();
    }

    /// <summary>Called after <see cref="HandleMovePoint"/> has moved a point.</summary>
    protected virtual void OnPointMoved(PointId pointId, Vector3 position, RoadGraphViewType viewType)
    {
    }

    /// <summary>Returns whether a touch at the position may begin an edit; every touch may.</summary>
    protected static bool HandleEditBeginTouch(Vector3 position, RoadGraphViewType viewType) => true;

    /// <summary>Moves <see cref="PointToMove"/> and the marker with it.</summary>
    protected void HandleMovePoint(Vector3 position, RoadGraphViewType viewType)
    {
        RoadService.SetPointPosition(PointToMove, position, viewType, setMarkerPosition: true);
        PlacementService.SetActiveInputPosition(RaycastCamera.WorldToScreen(position), position);
        OnPointMoved(PointToMove, position, viewType);
    }

    /// <summary>A changed preview waits for confirmation; a change to a built road is final.</summary>
    protected void HandleEndMovePoint(Vector3 position, Vector3 delta, RoadGraphViewType viewType)
    {
        CurrentMode = viewType == RoadGraphViewType.Preview ? EditMode.Confirmation : EditMode.Idle;
    }
}
