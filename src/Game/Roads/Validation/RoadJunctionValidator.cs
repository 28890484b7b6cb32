using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Comparers;
using Nimbral.Common.Enums;

namespace Korvex.Vantor.Core.Roads.Graph.Validation.Validators;

/// <summary>Checks each place where the stroke meets built roads: the number of arms, their angles and the room around it.</summary>
public sealed class RoadJunctionValidator : IValidator<RoadValidator, RoadValidationData>
{
    private const int MaximumArms = 4;
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    private static readonly Comparison<Vector3> _clockwise = new ClockwiseVector3Comparer(Vector3.Zero).Compare;

    private readonly List<Vector3> _builtArms = [];
    private readonly List<Vector3> _strokeArms = [];

    public void Validate(RoadValidator context, RoadValidationData data)
    {
        foreach (var (position, crossing) in context.RoadGraphDataReader.GetIntersectionData())
        {
            // Records of an earlier stroke stay in place until the next stroke replaces them.
            if (!crossing.HasPreviewSegment || !context.RoadGraphDataReader.HasSegment(crossing.PreviewSegmentId, Preview)) continue;

            var result = Check(context, position, crossing);
            if (result == ValidationResult.Success) continue;

            context.Fail(result);
            return;
        }

        context.Succeed();
    }

    /// <summary>A road that ends at the position adds one arm; one that passes through adds two.</summary>
    private static void AddArms(List<Vector3> arms, RoadCourse course, SegmentId road, Vector3 position, RoadGraphViewType view)
    {
        var corner = course.CornerAt(road, position, view);
        if (corner != IntersectionPosition.Middle)
        {
            arms.Add(course.OutgoingDirection(road, corner, view));
            return;
        }

        var spline = course.Of(road, view);
        var tangent = spline.TangentAt(spline.Nearest(position, out _)) with { Y = 0f };
        arms.Add(tangent);
        arms.Add(-tangent);
    }

    private static bool HasRoomOnBuiltRoad(RoadValidator context, SegmentId road, Vector3 position, float halfWidth)
    {
        var minimum = context.RoadsGlobalConfig.MinDistanceBetweenJunctions;
        if (context.Course.Of(road, Built).Length < minimum) return true;

        var roads = context.RoadGraphDataReader;
        var along = roads.GetDistance(road, roads.GetPercentageAtPositionOfSegment(road, position, Built), Built);
        return MathF.Min(along, roads.GetLength(road, Built) - along) - halfWidth > minimum;
    }

    /// <summary>The pieces into which the stroke is cut must be long enough to hold their junctions.</summary>
    private static bool HasRoomOnStroke(RoadValidator context, SegmentId stroke, Vector3 position, float halfWidth)
    {
        var minimum = context.RoadsGlobalConfig.MinDistanceBetweenJunctions;
        var roads = context.RoadGraphDataReader;
        var length = roads.GetLength(stroke, Preview);
        var along = roads.GetPercentageAtPositionOfSegment(stroke, position, Preview) * length;
        var passesThrough = context.Course.CornerAt(stroke, position, Preview) == IntersectionPosition.Middle;
        if (passesThrough && MathF.Min(along, length - along) <= minimum) return false;

        foreach (var (other, _) in roads.GetIntersectionData())
        {
            if (other == position) continue;

            var otherAlong = roads.GetPercentageAtPositionOfSegment(stroke, other, Preview) * length;
            if (MathF.Abs(along - otherAlong) - halfWidth <= minimum) return false;
        }

        return true;
    }

    private ValidationResult Check(RoadValidator context, Vector3 position, SplineIntersectionData crossing)
    {
        var roads = context.RoadGraphDataReader;
        var stroke = crossing.PreviewSegmentId;
        var builtRoads = crossing.GetDefaultNeighborSegments();
        _builtArms.Clear();
        _strokeArms.Clear();
        for (var i = 0; i < builtRoads.Count; i++) AddArms(_builtArms, context.Course, builtRoads[i].Id, position, Built);
        AddArms(_strokeArms, context.Course, stroke, position, Preview);

        var hasNode = roads.TryGetNodeAtPosition(position, out var node);
        var builtArmCount = hasNode ? roads.GetNode(node).Segments.Count : _builtArms.Count;
        if (builtArmCount + _strokeArms.Count > MaximumArms) return ValidationResult.RoadFailJunctionTooManyRoads;
        if (SmallestAngleToStroke() <= context.RoadsGlobalConfig.JunctionMinAngle) return ValidationResult.RoadFailJunctionMinAngle;

        // A shorter stroke would end inside its own junction.
        if (roads.GetLength(stroke, Preview) <= context.RoadsGlobalConfig.MinDistanceBetweenJunctions) return ValidationResult.RoadFailLength;

        var halfWidth = context.RoadTypeOf(stroke, Preview).Width / 2f;
        var hasRoom = HasRoomOnStroke(context, stroke, position, halfWidth);
        for (var i = 0; i < builtRoads.Count && !hasNode; i++) hasRoom &= HasRoomOnBuiltRoad(context, builtRoads[i].Id, position, halfWidth);
        if (!hasRoom) return ValidationResult.RoadFailJunctionMinDistance;

        var isOneSided = builtRoads.Count >= 3 && WidestGap() > context.RoadsGlobalConfig.KJunctionWideAngleLimit;
        return isOneSided ? ValidationResult.RoadFailJunctionKtype : ValidationResult.Success;
    }

    private float SmallestAngleToStroke()
    {
        var smallest = float.MaxValue;
        foreach (var arm in _strokeArms)
        {
            foreach (var builtArm in _builtArms) smallest = MathF.Min(smallest, Vectors.Angle(arm, builtArm));
        }

        return smallest;
    }

    /// <summary>The widest angle between neighbouring arms. Merges the stroke's arms into the list of built ones.</summary>
    private float WidestGap()
    {
        var arms = _builtArms;
        arms.AddRange(_strokeArms);
        arms.Sort(_clockwise);
        var widest = 0f;
        for (var i = 0; i < arms.Count; i++)
            widest = MathF.Max(widest, VectorMathUtils.PositiveClockwiseAngle(arms[i], arms[(i + 1) % arms.Count]));
        return widest;
    }
}
