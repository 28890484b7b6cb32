/*
 * Builds the cross-section of a road type as a list of ribbon bands and gives it to the ribbon on
 * the same object when the component is created. Distances are measured from the centre line,
 * negative to the left, and heights from the asphalt, to which the lift is added. CreateBands lays
 * the asphalt, the kerbs and what lies beyond them first, then the median and the painted lines;
 * its local functions mirror each part onto the other side.
 */
using Korvex.Engine.Splines;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Vantor.Core.Roads.Graph;

/// <summary>Gives the <see cref="SplineRibbon"/> on its object the cross-section of a road type, the same that junctions have.</summary>
public sealed class RoadStrip : Component
{
    private const float Side = BuildNodeMesh.AsphaltSideWidth;

    [Authored] private RoadConfig? _road;

    /// <summary>A preview has open ends, because it has no junctions yet.</summary>
    [Authored] private bool _isPreview;

    /// <summary>The bands of a road, with the asphalt at the given height above the ground.</summary>
    public static List<RibbonBand> CreateBands(RoadConfig road, float lift)
    {
        var atlas = road.Atlas;
        var bands = new List<RibbonBand>();
        var asphalt = road.AsphaltWidth;
        var kerbTop = atlas.KerbHeight + RoadCrossSection.KerbLip;
        var overlay = BuildNodeMesh.OverlayOffset.Y;
        var kerbOutwards = new Vector2(atlas.KerbUv.Y, atlas.KerbUv.X);

        Add(Side - asphalt, asphalt - Side, 0f, atlas.AsphaltCenterUv);
        AddBothSides(asphalt - Side, asphalt, 0f, new Vector2(atlas.AsphaltSideUv.Y, atlas.AsphaltSideUv.X));
        AddBothSides(asphalt - atlas.KerbWidth, asphalt, kerbTop, kerbOutwards);
        AddWalls(asphalt - atlas.KerbWidth, 0f, kerbTop, atlas.KerbUv.Y);
        // Beyond the kerb the wall goes down only to the stripe or sidewalk. Without either it
        // goes down to minus the lift, which cancels the lift that OnCreated passes and ends at
        // height 0.
        AddWalls(asphalt, kerbTop, road.HalfVisualWidth > asphalt ? atlas.KerbHeight : -RoadCrossSection.Lift, atlas.KerbUv.X);
        if (road.HasSideStripe) AddBothSides(asphalt, asphalt + road.SideStripeWidth, atlas.KerbHeight, atlas.GrassUv(road.SideStripe));
        if (road.HasSidewalk) AddBothSides(asphalt + road.DrawnSideStripeWidth, road.HalfVisualWidth, atlas.KerbHeight, atlas.SidewalkUv);
        if (road.HalfVisualWidth > asphalt)
            AddWalls(road.HalfVisualWidth, atlas.KerbHeight, -RoadCrossSection.Lift, (road.HasSidewalk ? atlas.SidewalkUv : atlas.GrassUv(road.SideStripe)).Y);

        if (road.HasMedian)
        {
            var median = road.CenterStripeWidth * 0.5f;
            Add(-median, median, atlas.KerbHeight, atlas.GrassUv(road.CenterStripe));
            AddBothSides(median, median + Side, overlay, atlas.AsphaltSideUv);
            AddBothSides(median, median + atlas.KerbWidth, kerbTop, atlas.KerbUv);
            AddWalls(median, atlas.KerbHeight, kerbTop, atlas.KerbUv.X);
            AddWalls(median + atlas.KerbWidth, kerbTop, 0f, atlas.KerbUv.Y);
        }

        // Lines are centred on their distance, so half the width goes to each side. Lane lines lie
        // at twice the overlay height, above the centre line.
        var halfLine = road.StripeWidth * 0.5f;
        var lines = new RoadPair(road, road);
        if (lines.SharesCenterLine) Add(-halfLine, halfLine, overlay, atlas.StripeUv(lines.IsCenterLineDashed));
        foreach (var (distance, isDashed) in lines.LaneLines())
            AddBothSides(distance.X - halfLine, distance.X + halfLine, 2 * overlay, atlas.StripeUv(isDashed));
        return bands;

        void Add(float left, float right, float height, Vector2 uv, float rise = 0f) =>
            bands.Add(new RibbonBand(left, right, lift + height, uv.X, uv.Y, atlas.GetUvYForLength(1f), rise));

        // The left band swaps its limits and its texture edges, so the same texture edge faces the
        // centre on both sides. From 3 to 4 on the right becomes -4 to -3 on the left.
        void AddBothSides(float inner, float outer, float height, Vector2 uv)
        {
            Add(inner, outer, height, uv);
            Add(-outer, -inner, height, new Vector2(uv.Y, uv.X));
        }

        // A wall is a band without width that rises instead. Read from left to right, the left
        // wall meets its outer height first: heights 0 and 0.2 give a rise of 0.2 on the right,
        // and a start at 0.2 with a rise of -0.2 on the left.
        void AddWalls(float distance, float innerHeight, float outerHeight, float u)
        {
            Add(distance, distance, innerHeight, new Vector2(u), outerHeight - innerHeight);
            Add(-distance, -distance, outerHeight, new Vector2(u), innerHeight - outerHeight);
        }
    }

    protected override void OnCreated()
    {
        if (_road is null || GetComponent<SplineRibbon>() is not { } ribbon)
        {
            EngineLog.Error("A road strip needs a road type, and a ribbon on its object.", this);
            return;
        }

        ribbon.Bands = CreateBands(_road, RoadCrossSection.Lift);
        ribbon.IsJoined = !_isPreview;
    }
}
