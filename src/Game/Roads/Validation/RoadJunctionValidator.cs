using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Comparers;

namespace Korvex.Vantor.Core.Roads.Graph.Validation.Validators;

/// <summary>Checks each place where the stroke meets built roads: the number of arms, their angles and the room around it.</summary>
public sealed class RoadJunctionValidator : IValidator<RoadValidator, RoadValidationData>
{
    private const int MaximumArms = 4;
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    /// <summary>Metres of plain road that must remain beside a junction's mesh.</summary>
    private const float ShortestStrip = 1f;

    private static readonly Comparison<Vector3> _clockwise = new ClockwiseVector3Comparer(Vector3.Zero).Compare;

    private readonly List<Arm> _arms = [];
    private readonly VisualNode.ConnectedRoadData[] _layout = new VisualNode.ConnectedRoadData[MaximumArms];
    private readonly List<Vector3> _directions = [];

    public void Validate(RoadValidator context, RoadValidationData data)
    {
        context.JunctionClaims.Clear();
        foreach (var (position, crossing) in context.RoadGraphDataReader.GetIntersectionData())
        {
            // Records of an earlier stroke stay in place until the next stroke replaces them.
            if (!crossing.HasPreviewSegment || !context.RoadGraphDataReader.HasSegment(crossing.PreviewSegmentId, Preview)) continue;

            var result = Check(context, position, crossing);
            if (result == ValidationResult.Success) continue;

            context.Report(position, result);
            return;
        }

        context.Succeed();
    }

    /// <summary>Measured on the strip, which ends at the meshes of its junctions.</summary>
    private static bool IsFarFromEnds(RoadValidator context, Arm arm, Vector3 position, float halfWidth)
    {
        var minimum = context.RoadsGlobalConfig.MinDistanceBetweenJunctions;
        if (arm.RoadLength < minimum) return true;

        var roads = context.RoadGraphDataReader;
        var along = roads.GetDistance(arm.Road, roads.GetPercentageAtPositionOfSegment(arm.Road, position, Built), Built);
        return MathF.Min(along, roads.GetLength(arm.Road, Built) - along) - halfWidth > minimum;
    }

    private ValidationResult Check(RoadValidator context, Vector3 position, SplineIntersectionData crossing)
    {
        var roads = context.RoadGraphDataReader;
        var config = context.RoadsGlobalConfig;
        var builtRoads = crossing.GetDefaultNeighborSegments();
        _arms.Clear();
        for (var i = 0; i < builtRoads.Count; i++) AddArms(context, builtRoads[i].Id, position, Built);
        var builtArms = _arms.Count;
        AddArms(context, crossing.PreviewSegmentId, position, Preview);

        var hasNode = roads.TryGetNodeAtPosition(position, out var node);
        var armCount = hasNode ? roads.GetNode(node).Segments.Count + _arms.Count - builtArms : _arms.Count;
        if (Math.Max(armCount, _arms.Count) > MaximumArms) return ValidationResult.RoadFailJunctionTooManyRoads;
        if (SmallestAngleToStroke(builtArms) <= config.JunctionMinAngle) return ValidationResult.RoadFailJunctionMinAngle;

        // A shorter stroke would end inside its own junction, even at a right angle.
        var strokeArm = _arms[^1];
        var shortestArm = _arms[0].Type.HalfVisualWidth + VisualNode.ExtraRadius + ShortestStrip;
        if (strokeArm.RoadLength <= shortestArm) return ValidationResult.RoadFailLength;
        if (!hasNode && !IsFarFromEnds(context, _arms[0], position, strokeArm.Type.Width / 2f)) return ValidationResult.RoadFailJunctionMinDistance;
        if (builtRoads.Count >= 3 && WidestGap() > config.KJunctionWideAngleLimit) return ValidationResult.RoadFailJunctionKtype;

        return TryClaimRoomForMesh(context) ? ValidationResult.Success : ValidationResult.RoadFailJunctionMinDistance;
    }

    /// <summary>A road that ends at the position adds one arm; one that passes through adds two.</summary>
    private void AddArms(RoadValidator context, SegmentId road, Vector3 position, RoadGraphViewType view)
    {
        var corner = context.Course.CornerAt(road, position, view);
        var course = context.Course.Of(road, view);
        var t = corner == IntersectionPosition.Middle ? course.Nearest(position, out _) : corner.ToCornerPercentage();
        var tangent = Vectors.Normalize(course.TangentAt(t) with { Y = 0f });
        var forwards = new Arm(road, view, context.RoadTypeOf(road, view), tangent, course.DistanceAt(t), course.Length, IsForwards: true);

        if (corner != IntersectionPosition.End) _arms.Add(forwards);
        if (corner != IntersectionPosition.Start) _arms.Add(forwards with { Direction = -tangent, IsForwards = false });
    }

    private float SmallestAngleToStroke(int builtArms)
    {
        var smallest = float.MaxValue;
        for (var drawn = builtArms; drawn < _arms.Count; drawn++)
        {
            for (var built = 0; built < builtArms; built++)
                smallest = MathF.Min(smallest, Vectors.Angle(_arms[drawn].Direction, _arms[built].Direction));
        }

        return smallest;
    }

    /// <summary>The widest angle between neighbouring arms.</summary>
    private float WidestGap()
    {
        _directions.Clear();
        foreach (var arm in _arms) _directions.Add(arm.Direction);
        _directions.Sort(_clockwise);

        var widest = 0f;
        for (var i = 0; i < _directions.Count; i++)
            widest = MathF.Max(widest, VectorMathUtils.PositiveClockwiseAngle(_directions[i], _directions[(i + 1) % _directions.Count]));
        return widest;
    }

    /// <summary>
    /// The sharper the angles, the further a junction's mesh reaches along its roads. It must not run past a road's end or into
    /// another junction, built or planned.
    /// </summary>
    private bool TryClaimRoomForMesh(RoadValidator context)
    {
        var layout = _layout.AsSpan(0, _arms.Count);
        for (var i = 0; i < layout.Length; i++) layout[i] = new((_arms[i].Type, _arms[i].Direction), i);
        VisualNode.SortRoadsByAngle(layout);
        VisualNode.SetAnchorDistances(layout);

        var claims = context.JunctionClaims;
        var earlierClaims = claims.Count;
        foreach (var placed in layout)
        {
            var arm = _arms[placed.OldIndex];
            var reach = placed.Distance + ShortestStrip;
            var from = arm.IsForwards ? arm.Along : arm.Along - reach;
            var claim = new JunctionClaim(arm.Road, arm.View, from, from + reach);
            var (start, end) = arm.View == Built ? context.RoadGraphDataReader.GetAnchorPercentagesOfSegment(arm.Road) : (0f, 1f);
            if (arm.IsForwards ? claim.To > end * arm.RoadLength : claim.From < start * arm.RoadLength) return false;

            for (var j = 0; j < earlierClaims; j++)
                if (claims[j].Overlaps(claim)) return false;
            claims.Add(claim);
        }

        return true;
    }

    /// <summary>One direction in which a road leaves a planned junction, which lies <paramref name="Along"/> metres from its start.</summary>
    private readonly record struct Arm(
        SegmentId Road, RoadGraphViewType View, RoadConfig Type, Vector3 Direction, float Along, float RoadLength, bool IsForwards);
}
