namespace Korvex.Vantor.Core.Roads.Graph;

/// <summary>Handle geometry for roads that are described by a single control point. Not used by the game.</summary>
public static class RoadGraphUtils
{
    /// <summary>The control point is the outgoing handle of the first point and the incoming handle of any other.</summary>
    public static void CalculatePointTangents(int pointIndex, Vector3 position, Vector3 controlPoint, out Vector3 tan1, out Vector3 tan2)
    {
        var mirrored = 2 * position - controlPoint;
        tan1 = pointIndex == 0 ? mirrored : controlPoint;
        tan2 = pointIndex == 0 ? controlPoint : mirrored;
    }
}
