using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>
/// Finds a place for a junction at one end of a refused stroke. Snapping prefers the ends of roads and does not know the rules, so a
/// stroke can be refused although the road beside its end has room.
/// </summary>
internal sealed class JunctionSearch(RoadToolDependencies dependencies)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>Points that lead straight from the junction to the rest of the stroke. Moving only one would leave a sharp bend.</summary>
    private const int LeadingPoints = 3;

    /// <summary>Metres along the road from the place that is closest to the pointer.</summary>
    private static readonly float[] _shifts = [0f, 1f, -1f, 2f, -2f, 3f, -3f, 4f, -4f, 5f, -5f];

    private readonly RoadGraphDataReader _roads = dependencies.RoadGraphDataReader;
    private readonly List<(PointId Id, Vector3 Drawn)> _moved = new(LeadingPoints);

    /// <summary>
    /// Moves the stroke's end to the first valid place along the road, or straightens its way to where it had snapped. Returns false,
    /// with the stroke as it was drawn, when nothing helps.
    /// </summary>
    /// <param name="pointer">Where the player pressed, or has moved to.</param>
    /// <param name="isValid">Validates the stroke as it is now.</param>
    public bool TryMoveEnd(Segment stroke, IntersectionPosition end, Vector3 pointer, Func<bool> isValid)
    {
        var points = stroke.PointIds;
        var count = Math.Min(LeadingPoints, points.Length - 1);
        for (var i = 0; i < count; i++) _moved.Add((PointAt(i), _roads.GetPointPosition(PointAt(i), Preview)));

        var onwards = _roads.GetPointPosition(PointAt(count), Preview);
        var closest = _roads.FindClosestPoint(pointer, Built);
        var length = _roads.GetLength(closest.SegmentId, Built);
        foreach (var shift in _shifts)
        {
            var t = closest.SplinePercentage + shift / length;
            if (t is < 0f or > 1f) continue;

            var place = _roads.GetPositionAtPercentage(closest.SegmentId, t, false, Built);
            if (IsInReach(place) && IsValidFrom(place)) return true;
        }

        if (IsValidFrom(_moved[0].Drawn)) return true;

        Undo();
        isValid();
        return false;

        PointId PointAt(int fromEnd) => points[end == IntersectionPosition.Start ? fromEnd : points.Length - 1 - fromEnd];

        bool IsValidFrom(Vector3 junction)
        {
            for (var i = 0; i < count; i++) Move(_moved[i].Id, Vector3.Lerp(junction, onwards, (float)i / count));
            return isValid();
        }
    }

    /// <summary>Moves the points back to where they were drawn, so that drawing can go on.</summary>
    /// <returns>Whether any had been moved.</returns>
    public bool Undo()
    {
        foreach (var (id, drawn) in _moved) Move(id, drawn);
        var hasMoved = _moved.Count > 0;
        _moved.Clear();
        return hasMoved;
    }

    /// <summary>Forgets the moved points, which belong to a stroke that has ended.</summary>
    public void Reset() => _moved.Clear();

    private void Move(PointId point, Vector3 position) =>
        dependencies.RoadService.SetPointPosition(point, position, Preview, setMarkerPosition: false);

    /// <summary>Like snapping, joins a road beyond the buildable area only near its border.</summary>
    private bool IsInReach(Vector3 position)
    {
        var area = dependencies.AreaBoundsAdapter;
        if (area.IsInBounds2D(position, AreaBoundsType.BuildableArea)) return true;

        var border = area.GetClosestPosition(position, AreaBoundsType.BuildableArea);
        return Vector3.Distance(position, border) < dependencies.RoadSnappingGlobalConfig.RoadGraceSnappingRange;
    }
}
