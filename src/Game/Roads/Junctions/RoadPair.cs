using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Which layers continue from one road type into another. Measures are pairs: the first road's, the second's.</summary>
internal readonly record struct RoadPair(RoadConfig First, RoadConfig Second)
{
    public bool SharesSidewalk => First.HasSidewalk && Second.HasSidewalk;

    public bool SharesSideStripe => First.HasSideStripe && First.SideStripe == Second.SideStripe;

    public bool SharesMedian => First.HasMedian && First.CenterStripe == Second.CenterStripe;

    public bool SharesCenterLine => First.CenterStripe == CenterStripeType.Stripe && Second.CenterStripe == CenterStripeType.Stripe;

    public bool SharesSideAttachedStripe => First.SideAttachedStripe.IsPresent && Second.SideAttachedStripe.IsPresent;

    public bool IsCenterLineDashed => First.CenterStripeStripeType == StripeType.Dashed && Second.CenterStripeStripeType == StripeType.Dashed;

    public Vector2 AsphaltWidth => Of(static road => road.AsphaltWidth);

    public Vector2 StripeWidth => Of(static road => road.StripeWidth);

    public Vector2 MedianWidth => Of(static road => road.CenterStripeWidth);

    public Vector2 SideStripeWidth => SharesSideStripe ? Of(static road => road.SideStripeWidth) : Vector2.Zero;

    /// <summary>A sidewalk also covers a side stripe that does not continue.</summary>
    public Vector2 SidewalkWidth => SharesSidewalk ? CornerSidewalkWidth : Vector2.Zero;

    /// <summary>Like <see cref="SidewalkWidth"/>, for each road separately; 0 for one without a sidewalk.</summary>
    public Vector2 CornerSidewalkWidth => (OutsideAsphalt - SideStripeWidth) * Of(static road => road.HasSidewalk ? 1f : 0f);

    /// <summary>The outer layers that end in a cap.</summary>
    public Vector2 ClosedWidth => OutsideAsphalt - SideStripeWidth - SidewalkWidth;

    private Vector2 OutsideAsphalt => Of(static road => road.DrawnSideStripeWidth + road.DrawnSidewalkWidth);

    public Vector2 Of(Func<RoadConfig, float> measure) => new(measure(First), measure(Second));

    public bool Either(Func<RoadConfig, bool> test) => test(First) || test(Second);

    /// <summary>The painted lines that both roads have on each side, by their distance from the centre line.</summary>
    public IEnumerable<(Vector2 Distance, bool IsDashed)> LaneLines()
    {
        var countsDiffer = First.RoadStripes.Length != Second.RoadStripes.Length;
        foreach (var (first, second) in First.RoadStripes.Zip(Second.RoadStripes))
            yield return (new Vector2(first.Distance, second.Distance), countsDiffer || first.Type == StripeType.Dashed || second.Type == StripeType.Dashed);

        if (First.CenterAttachedStripe.IsPresent && Second.CenterAttachedStripe.IsPresent)
            yield return (Of(static road => road.CenterAttachedStripe.Distance), Either(static road => road.CenterAttachedStripe.Type == StripeType.Dashed));

        if (SharesSideAttachedStripe)
            yield return (AsphaltWidth - Of(static road => road.SideAttachedStripe.Distance), Either(static road => road.SideAttachedStripe.Type == StripeType.Dashed));
    }
}
