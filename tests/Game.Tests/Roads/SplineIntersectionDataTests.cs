/*
 * Covers the record of which roads meet at a crossing and where along each of them. Built roads
 * and the one being drawn go into the same constructor but are reported separately.
 */
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Tests.Roads;

public sealed class SplineIntersectionDataTests
{
    private static readonly SegmentId _a = new(1);
    private static readonly SegmentId _b = new(2);
    private static readonly SegmentId _c = new(3);

    /// <summary>
    /// Percentages of 0.05 and 0.95 still count as Middle, while 0.02 and 0.97 already belong to
    /// the ends.
    /// </summary>
    [Theory]
    [InlineData(0.02f, IntersectionPosition.Start)]
    [InlineData(0.05f, IntersectionPosition.Middle)]
    [InlineData(0.95f, IntersectionPosition.Middle)]
    [InlineData(0.97f, IntersectionPosition.End)]
    public void A_crossing_near_an_end_is_at_the_end(float percentage, IntersectionPosition expected)
    {
        var crossing = new SplineIntersectionData(new SplineIntersectionEntry(_a, RoadGraphViewType.Default, percentage));

        Assert.Equal((_a, expected), crossing.GetProjectedDefaultSegment());
    }

    [Fact]
    public void Built_roads_are_kept_apart_from_the_one_being_drawn()
    {
        var crossing = new SplineIntersectionData(
            new(_a, RoadGraphViewType.Default, 0.5f), new(_c, RoadGraphViewType.Preview, 0.01f), new(_b, RoadGraphViewType.Default, 0.99f));

        Assert.Equal((_c, IntersectionPosition.Start), (crossing.PreviewSegmentId, crossing.PreviewIntersectionPosition));
        Assert.True(crossing.HasMiddleIntersection(out var middle));
        Assert.Equal(_a, middle);

        crossing.AddSegment(_a, 0.5f);
        // Adding _a again has made no second entry. This replacement hands its Middle place to _c,
        // although _c is also the preview segment; the next one finds no _a and changes nothing.
        crossing.ReplaceDefaultSegmentId(_a, _c);
        crossing.ReplaceDefaultSegmentId(_a, _b);

        Assert.Equal([(_b, IntersectionPosition.End), (_c, IntersectionPosition.Middle)], crossing.GetDefaultNeighborSegments());
        Assert.False(crossing.ContainsDefaultSegmentId(_a));
    }
}
