/*
 * Bends the end of a road segment so that its final corner matches the corner before it. For each
 * segment, the signed angle between the two earlier pieces is measured, then the last point is
 * turned around the second-to-last one and written back through the road service.
 */
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;

namespace Korvex.Vantor.Core.Roads.Processing;

/// <summary>Rotates the last point around its neighbour so that the last bend repeats the one before it.</summary>
public sealed class StraightenLastPoint(IRoadService roadService, RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig globalConfig)
    : RoadProcessorBase(roadService, roadGraphDataReader, globalConfig)
{
    private static readonly ILogger _logger = LoggerProvider.Get<StraightenLastPoint>();

    /// <summary>The signed angle in degrees of the second-to-last bend, as seen from above.</summary>
    public static float GetTargetAngle(Point[] points)
    {
        // Indexes four points back, so callers need at least four points. Height is dropped so
        // that slopes do not count as bends.
        var previous = points[^2].Position - points[^3].Position;
        var earlier = points[^3].Position - points[^4].Position;
        return Vectors.SignedAngle(previous with { Y = 0f }, earlier with { Y = 0f }, Vectors.Up);
    }

    protected override void InitProcessor()
    {
    }

    protected override void ResetProcessor()
    {
    }

    protected override bool ProcessSegment(float strengthPercentage, bool lastSegment, bool ignoreThresholds)
    {
        var points = RoadGraphDataReader.GetPointsFromSegment(CurrentSegmentId, ViewType);
        // With fewer points there is no earlier bend to copy, so nothing moves and the result is
        // false.
        if (points.Length < 4) return false;

        var targetAngle = GetTargetAngle(points);
        _logger.Debug("av = {0}", targetAngle);
        MoveLastPointToAverageAngle(points, targetAngle);
        return true;
    }

    private void MoveLastPointToAverageAngle(Point[] points, float targetAngle)
    {
        var pivot = points[^2].Position;
        var last = points[^1].Position - pivot;
        var angle = Vectors.SignedAngle(last, pivot - points[^3].Position, Vectors.Up);
        _logger.Debug("diff = {0} diff {1}", angle, angle - targetAngle);
        // Only the excess is turned: with an angle of 30 and a target of 10, the point swings by
        // 20 and a bend of 10 remains. Rotation keeps the last piece's length.
        var turned = Vector3.Transform(last, Rotations.Around(Vectors.Up, angle - targetAngle));
        RoadService.SetPointPosition(points[^1].Id, pivot + turned, ViewType, setMarkerPosition: false);
    }
}
