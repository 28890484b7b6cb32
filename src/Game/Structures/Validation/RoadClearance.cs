using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>
/// Measures a footprint against the roads' centre lines, from node to node. The snapping colliders follow the strips only,
/// so they leave the stretch inside a junction open. Every end counts with its round cap, which it gets as soon as the other
/// roads there are bulldozed.
/// </summary>
internal sealed class RoadClearance(RoadGraphDataReader roads)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const float SampleSpacing = 0.5f;

    /// <summary>A footprint that only touches the kerb must pass, also where it was snapped to the chord of a curve.</summary>
    private const float TouchTolerance = 0.1f;

    /// <summary>A curve bulges beyond the box around its points by less than this.</summary>
    private const float BoundsMargin = 3f;

    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly RoadCourse _course = new(roads);

    /// <summary>True when a road with a point of its centre line at <paramref name="roadPoint"/> reaches into the footprint.</summary>
    public static bool Reaches(Vector3 roadPoint, float halfWidth, Vector3 position, Quaternion rotation, Vector3 size)
    {
        var local = Vector3.Transform(roadPoint - position, Quaternion.Conjugate(rotation)).ToXz();
        return Vector2.Max(Vector2.Abs(local) - size.ToXz() / 2f, Vector2.Zero).Length() + TouchTolerance < halfWidth;
    }

    public bool OverlapsRoad(Vector3 position, Quaternion rotation, Vector3 size)
    {
        var reach = new Vector2(size.ToXz().Length() / 2f + BoundsMargin);
        var bounds = Rect.FromMinMax(position.ToXz() - reach, position.ToXz() + reach);
        foreach (var road in roads.GetAllSegmentsOfGraph(Built))
        {
            if (!roads.GetBoundingBoxOfSegment(road, Built).Overlaps(bounds)) continue;
            if (_configs.GetRoadConfig(roads.GetSegment(road, Built).RoadResourceRef) is not { } type) continue;

            var course = _course.Of(road, Built);
            var steps = Math.Max(1, (int)MathF.Ceiling(course.Length / SampleSpacing));
            for (var i = 0; i <= steps; i++)
                if (Reaches(course.PositionAt((float)i / steps), type.Width / 2f, position, rotation, size)) return true;
        }

        return false;
    }
}
