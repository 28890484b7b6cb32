using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.HUD;

namespace Korvex.Vantor.Core.Roads.Config;

/// <summary>How roads are drawn, straightened, joined and checked.</summary>
public sealed class RoadsGlobalConfig : DataAsset
{
    [Authored] private float _modeTogglerTolerance = 2;
    [Authored] private InputListenerType _primaryInputMode = InputListenerType.RoadBuildingDrawMode;
    [Authored] private InputListenerType _secondaryInputMode = InputListenerType.RoadBuildingDragStraightMode;
    [Authored] private Material? _activePointMaterial;
    [Authored] private RoadInteractionMarker? _markerTemplate;
    [Authored] private ActiveRoadInteractionMarker? _activeMarkerTemplate;
    [Authored] private SceneObject? _areaBulldozeMarker;
    [Authored] private SceneObject? _faultMarkerTemplate;
    [Authored] private SceneObject? _visualNodeTemplate;
    [Authored] private float _startDrawCurveAngleThreshold = 30;
    [Authored] private float _maximumPointDistance = 40;
    [Authored] private float _minimumPointDistance = 15;
    [Authored] private bool _speedbasedStraightening;
    [Authored] private float _maxDrawingSpeed = 100;
    [Authored] private Curve _speedToStraighteningAmountPercentage = Curve.EaseInOut();
    [Authored] private int _ignoredPointsAtEnd = 2;
    [Authored] private int _minStraightenPointAmount = 3;
    [Authored] private float _maxPointMoveDistance = 10;
    [Authored] private float _maxPointMoveDistancePerMeter = 10;
    [Authored] private float _revisitPercentage = 0.85f;
    [Authored] private float _colinearRoadMergeMaxAngle = 5;
    [Authored] private Vector2 _curveAngle = new(20, 50);
    [Authored] private int _setCurveToPointsBefore = 1;
    [Authored] private int _setCurveToPointsAfter = 1;
    [Authored] private float _minimumRoadLength = 15;
    [Authored] private float _minimumDistanceBetweenRoads = 10;
    [Authored] private float _junctionMinAngle = 10;
    [Authored] private float _minDistanceBetweenJunctions = 10;
    [Authored] private float _kJunctionWideAngleLimit = 170;
    [Authored] private List<string> _roadGuidsToHideFromInventory = [];

    /// <summary>Pixels that a held finger may move before it counts as drawing.</summary>
    public float ModeTogglerTolerance => _modeTogglerTolerance;

    /// <summary>The input mode for road building.</summary>
    public InputListenerType PrimaryInputMode => _primaryInputMode;

    /// <summary>The input mode while shift is held in the editor.</summary>
    public InputListenerType SecondaryInputMode => _secondaryInputMode;

    public Material? ActivePointMaterial => _activePointMaterial;

    public RoadInteractionMarker? MarkerTemplate => _markerTemplate;

    /// <summary>Follows the end of the road being drawn.</summary>
    public ActiveRoadInteractionMarker? ActiveMarkerTemplate => _activeMarkerTemplate;

    public SceneObject? AreaBulldozeMarker => _areaBulldozeMarker;

    /// <summary>Circles the place at which the drawn road is invalid.</summary>
    public SceneObject? FaultMarkerTemplate => _faultMarkerTemplate;

    /// <summary>Template of a junction.</summary>
    public SceneObject? VisualNodeTemplate => _visualNodeTemplate;

    /// <summary>A stroke that turns by more than this many degrees gets a new point early.</summary>
    public float StartDrawCurveAngleThreshold => _startDrawCurveAngleThreshold;

    public float MaximumPointDistance => _maximumPointDistance;

    public float MinimumPointDistance => _minimumPointDistance;

    /// <summary>Quick strokes become straighter than slow ones.</summary>
    public bool SpeedbasedStraightening => _speedbasedStraightening;

    public float MaxDrawingSpeed => _maxDrawingSpeed;

    /// <summary>Evaluated at the fraction of the maximum drawing speed.</summary>
    public Curve SpeedToStraighteningAmountPercentage => _speedToStraighteningAmountPercentage;

    /// <summary>
    /// Trailing points excluded from straightening; otherwise a curve would be straightened as soon as it begins.
    /// </summary>
    public int IgnoredPointsAtEnd => _ignoredPointsAtEnd;

    public int MinStraightenPointAmount => _minStraightenPointAmount;

    public float MaxPointMoveDistance => _maxPointMoveDistance;

    public float MaxPointMoveDistancePerMeter => _maxPointMoveDistancePerMeter;

    /// <summary>With 1 a slight curve would be straight after drawing long enough.</summary>
    public float RevisitPercentage => _revisitPercentage;

    /// <summary>Roads of the same type that meet at less than this angle, in degrees, are merged.</summary>
    public float ColinearRoadMergeMaxAngle => _colinearRoadMergeMaxAngle;

    /// <summary>The range of angles, in degrees, in which a bend counts as a curve.</summary>
    public Vector2 CurveAngle => _curveAngle;

    public int SetCurveToPointsBefore => _setCurveToPointsBefore;

    public int SetCurveToPointsAfter => _setCurveToPointsAfter;

    public float MinimumRoadLength => _minimumRoadLength;

    /// <summary>Measured edge to edge.</summary>
    public float MinimumDistanceBetweenRoads => _minimumDistanceBetweenRoads;

    public float JunctionMinAngle => _junctionMinAngle;

    public float MinDistanceBetweenJunctions => _minDistanceBetweenJunctions;

    /// <summary>Maximum angle between adjacent arms of a crossing.</summary>
    public float KJunctionWideAngleLimit => _kJunctionWideAngleLimit;

    public IReadOnlyList<string> RoadGuidsToHideFromInventory => _roadGuidsToHideFromInventory;
}
