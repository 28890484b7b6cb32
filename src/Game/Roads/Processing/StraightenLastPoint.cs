using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>Swings the last point around its neighbour so that the last bend repeats the one before it.</summary>
public sealed class StraightenLastPoint(IRoadService roadService, RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig globalConfig)
    : RoadProcessorBase(roadService, roadGraphDataReader, globalConfig)
{
    protected override bool ProcessSegment(float strengthPercentage, bool lastSegment)
    {
        var points = RoadGraphDataReader.GetSegment(CurrentSegmentId, ViewType).PointIds;
        if (points.Length < 4) return false;

        var pivot = PositionOf(points[^2]);
        var last = PositionOf(points[^1]) - pivot;
        var previous = pivot - PositionOf(points[^3]);
        var earlier = PositionOf(points[^3]) - PositionOf(points[^4]);
        var targetAngle = Vectors.SignedAngle(previous with { Y = 0f }, earlier with { Y = 0f }, Vectors.Up);
        var turn = Rotations.Around(Vectors.Up, Vectors.SignedAngle(last, previous, Vectors.Up) - targetAngle);
        RoadService.SetPointPosition(points[^1], pivot + Vector3.Transform(last, turn), ViewType, setMarkerPosition: false);
        return true;
    }
}
