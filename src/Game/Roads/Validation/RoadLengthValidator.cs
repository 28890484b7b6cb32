using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;

namespace Korvex.Vantor.Core.Roads.Graph.Validation.Validators;

/// <summary>Refuses short roads. It sums the squares of the gaps, so several short gaps count for less than one long one.</summary>
public sealed class RoadLengthValidator : IValidator<RoadValidator, RoadValidationData>
{
    public void Validate(RoadValidator context, RoadValidationData data)
    {
        var roads = context.RoadGraphDataReader;
        var points = roads.GetSegment(data.SegmentId, data.ViewType).PointIds;
        var limit = context.RoadsGlobalConfig.MinimumRoadLength * context.RoadsGlobalConfig.MinimumRoadLength;
        var sum = 0f;
        for (var i = 1; i < points.Length && sum <= limit; i++)
            sum += Vector3.DistanceSquared(roads.GetPointPosition(points[i - 1], data.ViewType), roads.GetPointPosition(points[i], data.ViewType));

        if (sum > limit) context.Succeed();
        else context.Fail(ValidationResult.RoadFailLength);
    }
}
