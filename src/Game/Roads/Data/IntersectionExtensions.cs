namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Helpers for the two ends of a segment.</summary>
public static class IntersectionExtensions
{
    /// <summary>The fraction of the segment's length: 0 for its start, 1 for its end.</summary>
    public static float ToCornerPercentage(this IntersectionPosition intersectionPosition) => intersectionPosition switch
    {
        IntersectionPosition.End => 1f,
        IntersectionPosition.Start => 0f,
        _ => throw new ArgumentOutOfRangeException(nameof(intersectionPosition), intersectionPosition, null),
    };

    public static IntersectionPosition OppositeCorner(this IntersectionPosition intersectionPosition) => intersectionPosition switch
    {
        IntersectionPosition.End => IntersectionPosition.Start,
        IntersectionPosition.Start => IntersectionPosition.End,
        _ => throw new ArgumentOutOfRangeException(nameof(intersectionPosition), intersectionPosition, null),
    };
}
