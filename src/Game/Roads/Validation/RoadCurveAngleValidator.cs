/*
 * Walks along the preview stroke in steps of one metre, compares the direction at neighbouring
 * steps, and reports the position of the first bend over the limit, or null to succeed.
 */
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;

namespace Korvex.Vantor.Core.Roads.Graph.Validation.Validators;

/// <summary>Refuses a stroke that turns by more degrees within one metre than its road type allows.</summary>
public sealed class RoadCurveAngleValidator : IValidator<RoadValidator, RoadValidationData>
{
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    public void Validate(RoadValidator context, RoadValidationData data) =>
        context.Report(FindSharpBend(context, data.SegmentId), ValidationResult.RoadFailCurveAngle);

    private static Vector3? FindSharpBend(RoadValidator context, SegmentId stroke)
    {
        var roads = context.RoadGraphDataReader;
        var limit = context.RoadTypeOf(stroke, Preview).AngleLimitPerDistance;
        var length = roads.GetLength(stroke, Preview);
        var previous = roads.GetTangentAtDistance(stroke, 0f, Preview);
        // A stroke of one metre or less has no second sample and passes. One of 3.5 metres is
        // sampled at 0, 1, 2 and 3.
        for (var distance = 1; distance < length; distance++)
        {
            var tangent = roads.GetTangentAtDistance(stroke, distance, Preview);
            if (Vectors.Angle(previous, tangent) > limit) return roads.GetPositionAtPercentage(stroke, distance / length, false, Preview);

            // Each step is compared with the one before, not with the start, so with a limit of 20
            // a steady 15 degrees per metre passes however far it turns.
            previous = tangent;
        }

        return null;
    }
}
