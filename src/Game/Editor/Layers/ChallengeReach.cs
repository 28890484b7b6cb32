using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>
/// Decides what reaches into the challenge area. The game loads nothing else, so the editor tints the rest: players never see it.
/// </summary>
public static class ChallengeReach
{
    private const AreaBoundsType Area = AreaBoundsType.ChallengeArea;

    public static Color UnseenTint { get; } = Color.Parse("#7A5BB5A0");

    private static AreaBoundsAdapter Bounds => DataReaders.Cache.Require<AreaBoundsAdapter>();

    public static bool IncludesStructure(Vector3 position, Vector3 size, Quaternion rotation) => Bounds.IsRectInBounds2D(position, size, rotation, Area);

    public static bool IncludesProp(Vector3 position) => Bounds.IsInBounds2D(position, Area);

    /// <summary>A straight road has only two points, which may lie on either side of the area.</summary>
    public static bool IncludesRoad(Segment segment, Vector3[] points)
    {
        var bounds = Bounds;
        var width = DataReaders.Cache.Require<IConfigDataReader>().GetRoadConfig(segment.RoadResourceRef)?.Width ?? 0f;
        return Array.Exists(points, point => bounds.IsRadiusInBounds(width, point, Area)) ||
               points.Zip(points.Skip(1)).Any(part => bounds.TryGetBoundsIntersection(part.First.ToXz(), part.Second.ToXz(), Area, out _));
    }
}
