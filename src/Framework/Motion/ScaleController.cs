/*
 * Sets an object's local scale by interpolating between a start and an end scale according to the
 * progress of a run. StartMotion resolves both scales from their sources and then lets the base
 * class calculate the duration, which at a fixed speed depends on them. The base class advances
 * the clock, has UpdateObject write the scale, fires the events and, at the end of a run, uses
 * IsRepeating and IsAlternating to stop, start again or turn round. StartScale, EndScale and the
 * inherited direction and durations are the state these steps share.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>Animates its object's local scale between two values: once, in a loop, or back and forth.</summary>
public class ScaleController : ProgressMotionController
{
    [Authored] private ScaleControllerMode _mode;
    [Authored] private ScaleControllerDurationType _durationType;
#pragma warning disable CS0169, IDE0051 // read only by authoring tools
    [Authored] private ScaleControllerTemplate? _template;
#pragma warning restore CS0169, IDE0051
    [Authored] private ScaleType _startScaleType = ScaleType.Value;
    /// <summary>
    /// The whole scale for Value; for Self and Object it is added to the scale that is read.
    /// </summary>
    [Authored] private Vector3 _startScaleOffset;
    [Authored] private Transform? _startScaleObject;
    [Authored] private ScaleType _endScaleType = ScaleType.Value;
    [Authored] private Vector3 _endScaleOffset;
    [Authored] private Transform? _endScaleObject;
    [Authored] private CurveType _scalingCurveType;
    [Authored] private Curve _scalingCurveX = Curve.Rise();
    [Authored] private Curve _scalingCurveY = Curve.Rise();
    [Authored] private Curve _scalingCurveZ = Curve.Rise();
    [Authored] private Curve _scalingCurve = Curve.Rise();
    [Authored] private bool _curvedScaling;
    [Authored] private Vector3 _curvedScalingAxis = Vectors.Up;
    [Authored] private float _curvedScalingHeight = 1;
    [Authored] private Curve _curvedScalingCurve = Curve.Hump();

    private bool _hasStartedBefore;

    /// <summary>What happens when the scaling reaches its end.</summary>
    public enum ScaleControllerMode
    {
        Once = 0,
        Loop = 1,
        Pulsate = 2,
    }

    /// <summary>Whether a run has a fixed duration or a fixed speed.</summary>
    public enum ScaleControllerDurationType
    {
        Duration = 0,
        Speed = 1,
    }

    /// <summary>The source of a start or end scale.</summary>
    public enum ScaleType
    {
        Self = 0,
        Value = 1,
        Object = 2,
    }

    /// <summary>Whether the axes share one easing curve or have one each.</summary>
    public enum CurveType
    {
        Unified = 0,
        PerAxis = 1,
    }

    public ScaleControllerMode Mode { get => _mode; set => _mode = value; }

    public ScaleControllerDurationType DurationType { get => _durationType; set => _durationType = value; }

    public ScaleType StartScaleType { get => _startScaleType; set => _startScaleType = value; }

    public Vector3 StartScaleOffset { get => _startScaleOffset; set => _startScaleOffset = value; }

    public Transform? StartScaleObject { get => _startScaleObject; set => _startScaleObject = value; }

    public ScaleType EndScaleType { get => _endScaleType; set => _endScaleType = value; }

    public Vector3 EndScaleOffset { get => _endScaleOffset; set => _endScaleOffset = value; }

    public Transform? EndScaleObject { get => _endScaleObject; set => _endScaleObject = value; }

    public CurveType ScalingCurveType { get => _scalingCurveType; set => _scalingCurveType = value; }

    public Curve ScalingCurveX { get => _scalingCurveX; set => _scalingCurveX = value; }

    public Curve ScalingCurveY { get => _scalingCurveY; set => _scalingCurveY = value; }

    public Curve ScalingCurveZ { get => _scalingCurveZ; set => _scalingCurveZ = value; }

    public Curve ScalingCurve { get => _scalingCurve; set => _scalingCurve = value; }

    public bool UseCurvedScaling { get => _curvedScaling; set => _curvedScaling = value; }

    public Vector3 CurvedScalingAxis { get => _curvedScalingAxis; set => _curvedScalingAxis = value; }

    public float CurvedScalingHeigth { get => _curvedScalingHeight; set => _curvedScalingHeight = value; }

    public Curve CurvedScalingCurve { get => _curvedScalingCurve; set => _curvedScalingCurve = value; }

    public Vector3 StartScale { get; set; }

    public Vector3 EndScale { get; set; }

    /// <summary>
    /// False in Once mode, where Restart sets the clock to 0 and stops without applying the scale
    /// again, so the object keeps the scale of the finished run.
    /// </summary>
    protected override bool IsRepeating => _mode is ScaleControllerMode.Loop or ScaleControllerMode.Pulsate;

    protected override bool IsAlternating => _mode == ScaleControllerMode.Pulsate;

    public override void StartMotion()
    {
        CalculateScaleValues();
        base.StartMotion();
        // The base call has just set TotalDuration. A start that it rejected does not count, so
        // the next one still reads both Self scales.
        _hasStartedBefore |= TotalDuration >= 0;
    }

    /// <summary>
    /// Keeps the current scale: 1 second into a run of 4 becomes 3 seconds in reverse, and 1 - 3/4
    /// is the same progress of 0.25.
    /// </summary>
    public void ReverseScaling() => ReverseMotion();

    public void UpdateScaling() => Transform.LocalScale = GetScale(GetProgress());

    public void ResetMotion()
    {
        // In reverse a time of 0 means progress 1, so the direction is cleared before the scale is
        // applied. The stored scales are not re-read, no events fire and IsPlaying stays as it is.
        IsReverse = false;
        CurrentDuration = 0;
        TotalDuration = CalculateTotalDuration();
        UpdateScaling();
    }

    public void SkipScaleToEnd()
    {
        IsReverse = false;
        // A time equal to the duration gives progress 1. The next UpdateMotion then completes the
        // run, with its events and any repeat.
        CurrentDuration = TotalDuration;
        UpdateScaling();
    }

    public void SetMode(ScaleControllerMode mode) => _mode = mode;

    /// <summary>
    /// A Speed of 0 falls through to NoDuration instead of dividing, and StartMotion does not begin
    /// to play with that.
    /// </summary>
    public override float CalculateTotalDuration() => _durationType switch
    {
        ScaleControllerDurationType.Duration => Duration,
        ScaleControllerDurationType.Speed when Speed != 0 => GetScaleDistance() / Speed,
        _ => NoDuration,
    };

    /// <summary>After the first start, a Self scale is re-read only by a run that leaves it; the destination stays.</summary>
    public void CalculateScaleValues()
    {
        // A Self end with offset (1,1,1) on an object of scale (1,1,1) gives an EndScale of
        // (2,2,2). When a Loop starts its second run the object already has that scale; re-reading
        // would give (3,3,3) and let it grow with each run.
        var keepsStart = _hasStartedBefore && _startScaleType == ScaleType.Self && IsReverse;
        var keepsEnd = _hasStartedBefore && _endScaleType == ScaleType.Self && !IsReverse;
        if (!keepsStart) StartScale = GetScale(_startScaleType, _startScaleOffset, _startScaleObject);
        if (!keepsEnd) EndScale = GetScale(_endScaleType, _endScaleOffset, _endScaleObject);
    }

    /// <summary>
    /// Combines all three axes: from (1,1,1) to (2,2,2) the distance is about 1.73, so at Speed 1
    /// the run takes about 1.73 seconds.
    /// </summary>
    public float GetScaleDistance() => Vector3.Distance(StartScale, EndScale);

    public Vector3 GetScale(float progress)
    {
        // Lerp does not clamp its weights: between 1 and 2, a weight of 1.1 gives 2.1.
        var scale = Vector3.Lerp(StartScale, EndScale, GetWeights(progress));
        return _curvedScaling ? scale + MotionCurves.Bulge(_curvedScalingAxis, _curvedScalingCurve, _curvedScalingHeight, progress) : scale;
    }

    public Vector3 GetScale(ScaleType type, Vector3 offset, Transform? other)
    {
        switch (type)
        {
            case ScaleType.Self: return Transform.LocalScale + offset;
            case ScaleType.Value: return offset;
            // Takes the other object's local scale, so the scale of its parents plays no part. If
            // the object is missing, the own scale is returned without the offset.
            case ScaleType.Object: return IsMissing(other) ? Transform.LocalScale : other.LocalScale + offset;
            default:
                QuendelLogger.Instance.Warn(
                    "Case ScaleType == {0} is not handled in ScaleController.GetScale. Returning the objects scale instead.", type);
                return Transform.LocalScale;
        }
    }

    public override void InvokeEvents(float progress)
    {
        for (var i = 0; i < Events.Count; i++) Events[i].Invoke(progress, IsReverse, _mode);
    }

    /// <summary>
    /// Handles the curves present at creation; one assigned later through a property is stored as
    /// it is.
    /// </summary>
    protected override void OnCreated() =>
        MotionCurves.ClampTimes(_scalingCurveX, _scalingCurveY, _scalingCurveZ, _scalingCurve, _curvedScalingCurve);

    protected override void OnStarted()
    {
        CurrentDuration = 0;
        TotalDuration = CalculateTotalDuration();
        // Without a valid duration the scales are left unread and the base start is skipped.
        if (TotalDuration < 0) return;
        CalculateScaleValues();
        base.OnStarted();
    }

    protected override void UpdateObject() => UpdateScaling();

    private Vector3 GetWeights(float progress)
    {
        switch (_scalingCurveType)
        {
            // One weight for all axes changes them in step; PerAxis lets them ease apart, which
            // can alter the proportions on the way.
            case CurveType.Unified: return new Vector3(_scalingCurve.Evaluate(progress));
            case CurveType.PerAxis: return MotionCurves.Evaluate(_scalingCurveX, _scalingCurveY, _scalingCurveZ, progress);
            default:
                QuendelLogger.Instance.Warn(
                    "Case ScalingCurveType == {0} is not handled in ScaleController.GetScale. Using a linear curve instead.", _scalingCurveType);
                // Using the progress itself as the weight still leads from the start scale at 0 to
                // the end scale at 1.
                return new Vector3(progress);
        }
    }
}
