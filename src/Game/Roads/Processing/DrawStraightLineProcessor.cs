using System.Numerics;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>Takes the wobble out of the straight stretches of a stroke, and leaves its curves alone.</summary>
public sealed class DrawStraightLineProcessor(IRoadService roadService, RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig globalConfig)
    : RoadProcessorBase(roadService, roadGraphDataReader, globalConfig)
{
    /// <summary>Smaller moves are skipped, because each move validates the whole stroke.</summary>
    private const float SmallestMove = 0.001f;

    private readonly RoadCurveDetection _curves = new(roadGraphDataReader, globalConfig);
    private readonly List<(PointId Id, Vector3 Position, Vector3 Target)> _moves = [];

    public override void Reset()
    {
        base.Reset();
        _curves.Reset();
    }

    /// <summary>Forgets what was known about the points from this index on, after they were removed.</summary>
    public void ResetToPoint(int pointIndex)
    {
        _curves.ResetToPoint(pointIndex);
        CommitedUpTillPointIndex = Math.Min(CommitedUpTillPointIndex, Math.Max(pointIndex - 1, 0));
    }

    protected override bool ProcessSegment(float strengthPercentage, bool lastSegment)
    {
        _curves.ProcessSegment(CurrentSegmentId, ViewType);
        var points = RoadGraphDataReader.GetSegment(CurrentSegmentId, ViewType).PointIds;
        if (points.Length <= 2) return false;

        var to = points.Length - 1;
        if (!lastSegment && RoadsGlobalConfig.IgnoredPointsAtEnd > 0)
        {
            to -= RoadsGlobalConfig.IgnoredPointsAtEnd;
            if (to < 0 || SettleAtFirstCurve(to, points.Length)) return false;
        }

        var from = FindStartOfStraightRun(to);
        if (to - from + 1 <= RoadsGlobalConfig.MinStraightenPointAmount || !TryStraighten(strengthPercentage, points, from, to)) return false;

        CommitedUpTillPointIndex = from + (int)((1f - RoadsGlobalConfig.RevisitPercentage) * (to - from));
        return true;
    }

    private bool SettleAtFirstCurve(int firstGap, int pointCount)
    {
        for (var gap = firstGap; gap < Math.Min(_curves.IsCurve.Count, pointCount); gap++)
        {
            if (!_curves.IsCurve[gap]) continue;

            CommitedUpTillPointIndex = gap;
            return true;
        }

        return false;
    }

    private int FindStartOfStraightRun(int to)
    {
        var from = to;
        for (; from > CommitedUpTillPointIndex; from--)
        {
            if (!_curves.IsCurve[from - 1]) continue;

            CommitedUpTillPointIndex = from - 1;
            break;
        }

        return from;
    }

    private bool TryStraighten(float strength, PointId[] points, int from, int to)
    {
        var start = PositionOf(points[from]);
        var line = PositionOf(points[to]) - start;
        _moves.Clear();
        for (var i = from + 1; i < to; i++)
        {
            var position = PositionOf(points[i]);
            _moves.Add((points[i], position, start + (position - start).ProjectOnto(line)));
        }

        if (_moves.Count == 0 || !AreMovesWithinLimits()) return false;

        foreach (var (id, position, target) in _moves)
        {
            var move = (target - position) * strength;
            if (move.Length() > SmallestMove) RoadService.SetPointPosition(id, position + move, ViewType, setMarkerPosition: false);
        }

        return true;
    }

    /// <summary>Moves to opposite sides cancel in the sum: a zig-zag passes where a bow of the same size does not.</summary>
    private bool AreMovesWithinLimits()
    {
        var sum = Vector3.Zero;
        foreach (var (_, position, target) in _moves)
        {
            if (Vector3.Distance(position, target) > RoadsGlobalConfig.MaxPointMoveDistance) return false;

            sum += target - position;
        }

        return sum.Length() <= Vector3.Distance(_moves[0].Position, _moves[^1].Position) * RoadsGlobalConfig.MaxPointMoveDistancePerMeter;
    }
}
