/*
 * Moves an object by turning a progress value into a position between two stored points. A start
 * first resolves StartPoint and EndPoint from their sources, because the base class may derive the
 * duration from the distance between them. On each update the base classes advance the clock and
 * call UpdatePosition, which eases the progress into one weight per axis and interpolates; an
 * adapted orientation then asks GetDirection, and the events come last. The inherited IsReverse
 * makes progress fall from 1 to 0 and decides which Self point may be re-read.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Moves its object between two world positions, with easing curves and an optional arc.</summary>
public sealed class PointMotionController : PositionalMotionController
{
#pragma warning disable CS0169, IDE0051 // read only by authoring tools
    [Authored] private PointMotionControllerTemplate? _template;
#pragma warning restore CS0169, IDE0051
    [Authored] private PointType _startPointType = PointType.GlobalPosition;
    /// <summary>
    /// The position itself for GlobalPosition; for Self and Object it is added to the position that
    /// is read.
    /// </summary>
    [Authored] private Vector3 _startPointOffset;
    [Authored] private Transform? _startPointObject;
    [Authored] private PointType _endPointType = PointType.GlobalPosition;
    [Authored] private Vector3 _endPointOffset;
    [Authored] private Transform? _endPointObject;
    [Authored] private CurveType _motionCurveType;
    [Authored] private Curve _motionCurveX = Curve.Rise();
    [Authored] private Curve _motionCurveY = Curve.Rise();
    [Authored] private Curve _motionCurveZ = Curve.Rise();
    [Authored] private Curve _motionCurveGlobal = Curve.Rise();
    [Authored] private bool _curvedMotion;
    [Authored] private Vector3 _curvedMotionAxis = Vectors.Up;
    [Authored] private float _curvedMotionHeight = 1;
    [Authored] private Curve _curvedMotionCurve = Curve.Hump();

    /// <summary>Recomputes both points on every update, to follow moving objects.</summary>
    [Authored] private bool _isDynamic;

    /// <summary>
    /// Set by StartMotion and not cleared again. Until then both points are read, whatever the
    /// direction.
    /// </summary>
    private bool _hasStartedBefore;

    /// <summary>The source of a start or end position.</summary>
    public enum PointType
    {
        Self = 0,
        GlobalPosition = 1,
        Object = 2,
    }

    /// <summary>Whether the axes share one easing curve or have one each.</summary>
    public enum CurveType
    {
        Unified = 0,
        PerAxis = 1,
    }

    public PointType StartPointType { get => _startPointType; set => _startPointType = value; }

    public Vector3 StartPointOffset { get => _startPointOffset; set => _startPointOffset = value; }

    public Transform? StartPointObject { get => _startPointObject; set => _startPointObject = value; }

    public PointType EndPointType { get => _endPointType; set => _endPointType = value; }

    public Vector3 EndPointOffset { get => _endPointOffset; set => _endPointOffset = value; }

    public Transform? EndPointObject { get => _endPointObject; set => _endPointObject = value; }

    public CurveType MotionCurveType { get => _motionCurveType; set => _motionCurveType = value; }

    public Curve MotionCurveX { get => _motionCurveX; set => _motionCurveX = value; }

    public Curve MotionCurveY { get => _motionCurveY; set => _motionCurveY = value; }

    public Curve MotionCurveZ { get => _motionCurveZ; set => _motionCurveZ = value; }

    public Curve MotionCurveGlobal { get => _motionCurveGlobal; set => _motionCurveGlobal = value; }

    public bool UseCurvedMotion { get => _curvedMotion; set => _curvedMotion = value; }

    public Vector3 CurvedMotionAxis { get => _curvedMotionAxis; set => _curvedMotionAxis = value; }

    public float CurvedMotionHeight { get => _curvedMotionHeight; set => _curvedMotionHeight = value; }

    public Curve CurvedMotionCurve { get => _curvedMotionCurve; set => _curvedMotionCurve = value; }

    /// <summary>
    /// An assigned value lasts until CalculatePointPositions re-reads this point, at a start or,
    /// with _isDynamic, at a position update.
    /// </summary>
    public Vector3 StartPoint { get; set; }

    public Vector3 EndPoint { get; set; }

    public override void StartMotion()
    {
        // Must precede the base call, which at a fixed speed divides the distance between the
        // points by Speed.
        CalculatePointPositions();
        base.StartMotion();
        _hasStartedBefore = true;
    }

    /// <summary>After the first start, a Self point is re-read only by a run that leaves it; the destination stays.</summary>
    public void CalculatePointPositions()
    {
        // The object has moved since a Self destination was read. With a Self start at (0,0,0) and
        // an end at (10,0,0), the way back of a PingPong begins with the object at 10; re-reading
        // would put StartPoint there too and leave a run of length zero.
        var keepsStart = _hasStartedBefore && _startPointType == PointType.Self && IsReverse;
        var keepsEnd = _hasStartedBefore && _endPointType == PointType.Self && !IsReverse;
        if (!keepsStart) StartPoint = GetPointPosition(_startPointType, _startPointOffset, _startPointObject);
        if (!keepsEnd) EndPoint = GetPointPosition(_endPointType, _endPointOffset, _endPointObject);
    }

    public Vector3 GetPointPosition(PointType type, Vector3 offset, Transform? other)
    {
        switch (type)
        {
            case PointType.Self: return Transform.Position + offset;
            case PointType.GlobalPosition: return offset;
            // A missing object falls back to this object's own position, and the offset is then
            // left out.
            case PointType.Object: return IsMissing(other) ? Transform.Position : other.Position + offset;
            default:
                QuendelLogger.Instance.Warn(
                    "Case PointType == {0} is not handled in PointMotionController.GetPointPosition. Returning the objects position instead.", type);
                return Transform.Position;
        }
    }

    /// <summary>The world position at a progress. Curve values outside 0..1 overshoot the points.</summary>
    public Vector3 GetPosition(float progress)
    {
        // Lerp does not clamp its weights: between 0 and 10, a weight of 1.2 gives 12.
        var position = Vector3.Lerp(StartPoint, EndPoint, GetWeights(progress));
        return _curvedMotion ? position + MotionCurves.Bulge(_curvedMotionAxis, _curvedMotionCurve, _curvedMotionHeight, progress) : position;
    }

    /// <summary>
    /// Measures the straight line without the arc, so points 10 apart at Speed 2 take 5 seconds
    /// with or without it.
    /// </summary>
    public override float GetMotionDistance() => Vector3.Distance(StartPoint, EndPoint);

    public override void UpdatePosition()
    {
        // Refreshes the points but not TotalDuration, which is not recalculated here.
        if (_isDynamic) CalculatePointPositions();
        Transform.Position = GetPosition(GetProgress());
    }

    /// <summary>Zero at the end point: rounding in the transform must not be mistaken for a direction there.</summary>
    public override Vector3 GetDirection()
    {
        // Relies on UpdatePosition having placed the object for the current progress. The
        // look-ahead is added in reverse too: at 0.5 with a check distance of 0.001 it samples
        // 0.501, and UpdateOrientation does any flipping.
        var ahead = GetLookAheadProgress();
        return ahead == GetProgress() ? Vector3.Zero : Vectors.Normalize(GetPosition(ahead) - Transform.Position);
    }

    public override void InvokeEvents(float progress)
    {
        // Count is read again at each step, so a listener that changes the list does not cause the
        // exception that foreach would throw.
        for (var i = 0; i < Events.Count; i++) Events[i].Invoke(progress, IsReverse, Mode);
    }

    /// <summary>
    /// Covers the curves present at creation; the property setters store a later curve without this
    /// call.
    /// </summary>
    protected override void OnCreated() =>
        MotionCurves.ClampTimes(_motionCurveX, _motionCurveY, _motionCurveZ, _motionCurveGlobal, _curvedMotionCurve);

    protected override void OnStarted()
    {
        // The base method calculates the duration and applies the start offset to it, so the
        // points have to be known first.
        CalculatePointPositions();
        base.OnStarted();
    }

    private Vector3 GetWeights(float progress)
    {
        switch (_motionCurveType)
        {
            // One value for all three axes keeps the eased motion on the straight line; separate
            // curves can bend it.
            case CurveType.Unified: return new Vector3(_motionCurveGlobal.Evaluate(progress));
            case CurveType.PerAxis: return MotionCurves.Evaluate(_motionCurveX, _motionCurveY, _motionCurveZ, progress);
            default:
                QuendelLogger.Instance.Warn(
                    "Case MotionCurveType == {0} is not handled in PointMotionController.GetPosition. Using a linear curve instead.", _motionCurveType);
                return new Vector3(progress);
        }
    }
}
