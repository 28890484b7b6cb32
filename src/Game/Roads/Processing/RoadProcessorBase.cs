using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>Base of the passes that tidy up the points of a stroke while it is drawn.</summary>
public abstract class RoadProcessorBase
{
    protected RoadProcessorBase(IRoadService roadService, RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig globalConfig)
    {
        RoadService = roadService;
        RoadGraphDataReader = roadGraphDataReader;
        RoadsGlobalConfig = globalConfig;
        InitProcessor();
        Reset();
    }

    /// <summary>Points below this index are final and are not moved again.</summary>
    public int CommitedUpTillPointIndex { get; protected set; }

    protected RoadGraphViewType ViewType { get; private set; }

    protected SegmentId CurrentSegmentId { get; private set; }

    protected IRoadService RoadService { get; }

    protected RoadGraphDataReader RoadGraphDataReader { get; }

    protected RoadsGlobalConfig RoadsGlobalConfig { get; }

    /// <summary>Runs one pass at a drawing speed in metres per second. Returns true when points were moved.</summary>
    public bool ProcessSegment(SegmentId segmentId, RoadGraphViewType viewType, float speed, bool lastSegment)
    {
        ViewType = viewType;
        CurrentSegmentId = segmentId;
        var strength = RoadsGlobalConfig.SpeedbasedStraightening
            ? RoadsGlobalConfig.SpeedToStraighteningAmountPercentage.Evaluate(Floats.Clamp01(speed / RoadsGlobalConfig.MaxDrawingSpeed))
            : 1f;
        return ProcessSegment(strength, lastSegment, ignoreThresholds: false);
    }

    public void Reset()
    {
        CommitedUpTillPointIndex = 0;
        ResetProcessor();
    }

    protected abstract bool ProcessSegment(float strengthPercentage, bool lastSegment, bool ignoreThresholds);

    /// <summary>Called once, from this class's constructor.</summary>
    protected abstract void InitProcessor();

    protected abstract void ResetProcessor();

    protected Vector3 PositionOf(PointId point) => RoadGraphDataReader.GetPointPosition(point, ViewType);
}
