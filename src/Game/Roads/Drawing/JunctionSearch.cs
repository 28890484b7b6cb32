using Korvex.Quendel.Gameplay.MotionSystem;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>
/// Finds a place for a junction at one end of a refused stroke. Snapping prefers the ends of roads and does not know the rules, so a
/// stroke can be refused although the road beside its end has room.
/// </summary>
internal sealed class JunctionSearch(RoadToolDependencies dependencies)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>Points that lead from the junction to the rest of the stroke. Moving only one would leave a sharp bend.</summary>
    private const int LeadingPoints = 3;

    /// <summary>In degrees from the right angle. A stroke beyond it is meant to be slanted and stays so.</summary>
    private const float LargestSlant = 45f;

    /// <summary>Metres along the road from the place that is closest to the pointer.</summary>
    private static readonly float[] _shifts = [0f, 1f, -1f, 2f, -2f, 3f, -3f, 4f, -4f, 5f, -5f];

    private readonly RoadGraphDataReader _roads = dependencies.RoadGraphDataReader;
    private readonly List<(PointId Id, Vector3 Drawn)> _moved = new(LeadingPoints);
    private Vector3 _onwards;

    /// <summary>
    /// Moves the stroke's end to the nearest valid place along the road, or else leads it straight to where it had snapped. Returns
    /// false, with the stroke as it was drawn, when nothing helps.
    /// </summary>
    /// <param name="pointer">Where the player pressed, or has moved to.</param>
    /// <param name="isValid">Validates the stroke as it is now.</param>
    public bool TryMoveEnd(Segment stroke, IntersectionPosition end, Vector3 pointer, Func<bool> isValid)
    {
        TakeLeadingPoints(stroke, end);
        var snapped = _moved[0].Drawn;
        var closest = _roads.FindClosestPoint(pointer, Built);
        var road = closest.SegmentId;
        var length = _roads.GetLength(road, Built);
        var drawn = _onwards - closest.ClosestSplinePosition;
        var isSlanted = Vectors.Angle(drawn, AcrossRoad(road, closest.SplinePercentage, drawn)) > LargestSlant;
        foreach (var shift in _shifts)
        {
            var t = closest.SplinePercentage + shift / length;
            if (t is < 0f or > 1f) continue;

            var place = _roads.GetPositionAtPercentage(road, t, false, Built);
            if (!IsInReach(place)) continue;

            // A junction needs the least room at a right angle.
            var departure = isSlanted ? _onwards - place : AcrossRoad(road, t, _onwards - place);
            LeadFrom(place, place + departure / 2f);
            if (isValid()) return true;
        }

        LeadFrom(snapped, (snapped + _onwards) / 2f);
        if (isValid()) return true;

        Undo();
        isValid();
        return false;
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

    private void TakeLeadingPoints(Segment stroke, IntersectionPosition end)
    {
        var points = stroke.PointIds;
        var count = Math.Min(LeadingPoints, points.Length - 1);
        for (var i = 0; i < count; i++) _moved.Add((PointAt(i), _roads.GetPointPosition(PointAt(i), Preview)));
        _onwards = _roads.GetPointPosition(PointAt(count), Preview);

        PointId PointAt(int fromEnd) => points[end == IntersectionPosition.Start ? fromEnd : points.Length - 1 - fromEnd];
    }

    private Vector3 AcrossRoad(SegmentId road, float t, Vector3 direction)
    {
        var along = _roads.GetTangentAtPercentage(road, t, false, Built);
        return direction - along * Vector3.Dot(direction, along);
    }

    /// <summary>Spreads the points over a quadratic Bézier curve from the junction to the rest of the stroke.</summary>
    private void LeadFrom(Vector3 junction, Vector3 control)
    {
        for (var i = 0; i < _moved.Count; i++)
            Move(_moved[i].Id, BezierHelper.GetPoint(junction, control, _onwards, (float)i / _moved.Count));
    }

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
