/*
 * Pulls the points of a stroke towards straight lines while it grows. Each pass, started from the
 * base class, updates the curve flags, looks back from near the end of the stroke for a run
 * without curves, and moves the run's inner points towards the line between its ends.
 * CommitedUpTillPointIndex limits how far back a pass looks, and moves on as runs are settled or
 * curves are found. After points are removed, ResetToPoint brings the flags and this index back in
 * line with the stroke.
 */
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>Smooths jitter out of the straight sections of a stroke, and leaves its curves unchanged.</summary>
public sealed class DrawStraightLineProcessor(IRoadService roadService, RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig globalConfig)
    : RoadProcessorBase(roadService, roadGraphDataReader, globalConfig)
{
    /// <summary>Smaller moves are skipped, because each move validates the whole stroke.</summary>
    private const float SmallestMove = 0.001f;

    private static readonly Color _cyan = new(0f, 1f, 1f);

    private readonly List<(PointId Id, Vector3 Position, Vector3 Target)> _pointUpdateInfo = [];
    private RoadCurveDetection _roadCurveDetection = null!;

    /// <summary>Discards the cached state of the points from this index on, after they were removed.</summary>
    public void ResetToPoint(int pointIndex)
    {
        _roadCurveDetection.ResetToPoint(pointIndex);
        // Only ever lowers the index: after a removal from point 5 on, it is at most 4.
        CommitedUpTillPointIndex = Math.Min(CommitedUpTillPointIndex, Math.Max(pointIndex - 1, 0));
    }

    /// <summary>
    /// Runs inside the base constructor, which has already set the two properties used here and
    /// calls ResetProcessor right afterwards.
    /// </summary>
    protected override void InitProcessor() => _roadCurveDetection = new RoadCurveDetection(RoadGraphDataReader, RoadsGlobalConfig);

    protected override void ResetProcessor() => _roadCurveDetection.Reset();

    /// <summary>
    /// True means that the run was accepted, even if each single move was too small to be made.
    /// </summary>
    protected override bool ProcessSegment(float strengthPercentage, bool lastSegment, bool ignoreThresholds)
    {
        _roadCurveDetection.ProcessSegment(CurrentSegmentId, ViewType);
        var points = RoadGraphDataReader.GetSegment(CurrentSegmentId, ViewType).PointIds;
        if (points.Length <= 2) return false;

        var to = points.Length - 1;
        if (!lastSegment && RoadsGlobalConfig.IgnoredPointsAtEnd > 0)
        {
            // The newest points are left alone until the last pass. With 10 points and 3 ignored,
            // to is 6, and a curve flagged from gap 6 on ends the pass.
            to -= RoadsGlobalConfig.IgnoredPointsAtEnd;
            if (to < 0 || SettleAtFirstCurve(to, points.Length)) return false;
        }

        var from = FindStartOfStraightRun(to);
        if (IsTooShort(to, from) || !TryStraighten(strengthPercentage, to, from, points, ignoreThresholds)) return false;

        // Leaves the end of the run open to later passes: a run from 4 to 12 with a revisit share
        // of 0.25 commits up to 10.
        CommitedUpTillPointIndex = from + (int)((1f - RoadsGlobalConfig.RevisitPercentage) * (to - from));
        return true;
    }

    private bool SettleAtFirstCurve(int firstGap, int pointCount)
    {
        for (var gap = firstGap; gap < Math.Min(_roadCurveDetection.IsCurve.Count, pointCount); gap++)
        {
            if (!_roadCurveDetection.IsCurve[gap]) continue;

            CommitedUpTillPointIndex = gap;
            return true;
        }

        return false;
    }

    /// <summary>
    /// Walks back until the gap before a point is a curve or the committed index is reached. With
    /// to = 9, a curve at gap 4 and a lower committed index, the run starts at point 5 and index 4
    /// is committed.
    /// </summary>
    private int FindStartOfStraightRun(int to)
    {
        var from = to;
        for (; from > CommitedUpTillPointIndex; from--)
        {
            if (!_roadCurveDetection.IsCurve[from - 1]) continue;

            CommitedUpTillPointIndex = from - 1;
            break;
        }

        return from;
    }

    private bool IsTooShort(int straightenToIndex, int straightenFromIndex) =>
        straightenToIndex - straightenFromIndex + 1 <= RoadsGlobalConfig.MinStraightenPointAmount;

    private bool TryStraighten(float strength, int to, int from, PointId[] points, bool ignoreThresholds)
    {
        GetPointsToStraighten(from, to, points);
        // The count is tested first because IsInBounds reads the first and last entries.
        var isAccepted = _pointUpdateInfo.Count > 0 && (ignoreThresholds || IsInBounds());
        RoadDebugRays.DrawLine(PositionOf(points[from]), PositionOf(points[to]), isAccepted ? Color.Green : _cyan);
        if (isAccepted) Straighten(strength);
        return isAccepted;
    }

    /// <summary>Projects the points between two others onto the line through those.</summary>
    private void GetPointsToStraighten(int start, int stop, PointId[] points)
    {
        // Both ends stay where they are. The targets are computed before any point moves, so one
        // move cannot influence the next target.
        var origin = PositionOf(points[start]);
        var line = PositionOf(points[stop]) - origin;
        _pointUpdateInfo.Clear();
        for (var i = start + 1; i < stop; i++)
        {
            var position = PositionOf(points[i]);
            _pointUpdateInfo.Add((points[i], position, origin + (position - origin).ProjectOnto(line)));
        }
    }

    private void Straighten(float strength)
    {
        foreach (var (id, position, target) in _pointUpdateInfo)
        {
            var move = (target - position) * strength;
            if (move.Length() <= SmallestMove) continue;

            RoadDebugRays.DrawLine(position, position + move, Color.Blue);
            RoadService.SetPointPosition(id, position + move, ViewType, setMarkerPosition: false);
        }
    }

    /// <summary>Moves to opposite sides cancel in the sum: a zig-zag passes where a bow of the same size does not.</summary>
    private bool IsInBounds()
    {
        // Each point has its own limit; then the summed move is compared with the run's length.
        // Moves of 0.2 and -0.2 sum to 0, but two of 0.2 sum to 0.4, which over 10 metres needs a
        // limit of at least 0.04.
        var sum = Vector3.Zero;
        foreach (var (_, position, target) in _pointUpdateInfo)
        {
            if (Vector3.Distance(position, target) > RoadsGlobalConfig.MaxPointMoveDistance) return false;

            sum += target - position;
        }

        var length = Vector3.Distance(_pointUpdateInfo[0].Position, _pointUpdateInfo[^1].Position);
        return sum.Length() <= length * RoadsGlobalConfig.MaxPointMoveDistancePerMeter;
    }
}
