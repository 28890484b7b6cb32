/*
 * Builds the reference meshes for junctions of two, three and four arms and returns each with the
 * directions of its arms. The two-arm shapes sweep their layers along one strip or bend, then cap
 * the layers that only one road has. The others place their arms, call DrawMarkings, then fill
 * each corner with GenerateCorner; the T also needs DrawFarSide for the side without an arm. Their
 * arms are listed by falling heading, so the next arm lies to the left when looking outwards.
 * Vertices that belong to a rail must be submitted between its BeginRail and EndRail, and Build
 * comes last.
 */
using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

// The five kinds of junction. Each returns its mesh and the directions of its arms in the reference layout.
public static partial class BuildNodeMesh
{
    /// <summary>
    /// Counts per arm, so two roads of equal width still get a strip 8 long instead of one without
    /// length.
    /// </summary>
    private const float ShortestTransitionArm = 4f;

    // The bars of a zebra crossing, and its distance from the end of the arm.
    private const float BarLength = 2.4f;
    private const float BarWidth = 0.5f;
    /// <summary>
    /// Measured from the middle of one bar to the middle of the next, so bars of 0.5 leave gaps of
    /// 0.5.
    /// </summary>
    private const float BarSpacing = 1f;
    private const float CrossingInset = 0.2f;

    /// <summary>Two roads that face each other along z.</summary>
    public static (Mesh Mesh, DirectionAngle First, DirectionAngle Second) GenerateI(RoadConfig first, RoadConfig second, int segments)
    {
        // AsphaltWidth runs from the centre line to the edge, so the difference is how far each
        // edge must shift. The strip is twice this length: a difference of 6 is spread over 12,
        // while a difference of 2 falls back to the minimum and is spread over 8.
        var length = MathF.Max(MathF.Abs(first.AsphaltWidth - second.AsphaltWidth), ShortestTransitionArm);
        var from = new DirectionAngle(0f, length);
        var to = new DirectionAngle(MathF.PI, length);
        var roads = new RoadPair(first, second);
        var atlas = first.Atlas;
        var junction = new JunctionMesh(2 * MathF.Max(first.VisualWidth, second.VisualWidth), first, second);
        var side = new Vector2(AsphaltSideWidth);
        var asphalt = roads.AsphaltWidth;

        var strip = new SCurveMeshBuilder(2 * segments);
        strip.Colors(WeightRoad0, WeightRoad1);
        strip.UvY(atlas.GetUvYForLength(2 * length));
        // The mapping yields progress along the strip and a signed sideways position. Travel is
        // from +z to -z, so negating X makes the right-hand side positive, the same sign that the
        // bends and corners use.
        junction.BeginRail(0, static (position, t) => new Vector2(t, -position.X));

        Raise(0);
        // Each Vector2 holds the value at the first road in X and at the second in Y. With an
        // asphalt width of 6, the centre is 2 * (6 - 1.5) = 9 wide and ends at 4.5; the side
        // strips, centred on 5.25, continue from there to 6.
        Submit(Vector2.Zero, 2 * (asphalt - side), atlas.AsphaltCenterUv);
        SubmitMirrored(asphalt - side * 0.5f, side, Reverse(atlas.AsphaltSideUv));
        if (roads.SharesSideStripe) SubmitMirrored(asphalt + roads.SideStripeWidth * 0.5f, roads.SideStripeWidth, atlas.GrassUv(first.SideStripe));
        if (roads.SharesSidewalk) SubmitMirrored(asphalt + roads.SideStripeWidth + roads.SidewalkWidth * 0.5f, roads.SidewalkWidth, atlas.SidewalkUv);

        Raise(1);
        if (roads.SharesMedian)
        {
            Submit(Vector2.Zero, roads.MedianWidth, atlas.GrassUv(first.CenterStripe));
            // Lays a kerb strip against each edge of the median. For a median 3 wide the offset is
            // (3 + 1.5) / 2 = 2.25, so the strip covers 1.5 to 3.
            SubmitMirrored((roads.MedianWidth + side) * 0.5f, side, atlas.AsphaltSideUv);
        }

        if (roads.SharesCenterLine) Submit(Vector2.Zero, roads.StripeWidth, atlas.StripeUv(roads.IsCenterLineDashed));

        Raise(2);
        foreach (var (distance, isDashed) in roads.LaneLines()) SubmitMirrored(distance, roads.StripeWidth, atlas.StripeUv(isDashed));

        junction.EndRail();
        DrawFullRoadCap(junction.Collector, first, second, from, segments, WeightRoad0);
        DrawFullRoadCap(junction.Collector, second, first, to, segments, WeightRoad1);
        return (junction.Build("I"), from, to);

        // Lifts the layers that follow by 0.02 per step, which keeps overlapping surfaces from
        // sharing a plane. It changes the shared builder, so it must run before the Submit calls
        // it is meant for.
        void Raise(int steps) => strip.Positions(from.AsAnchor + steps * OverlayOffset, to.AsAnchor + steps * OverlayOffset);

        void Submit(Vector2 offset, Vector2 width, Vector2 uv)
        {
            strip.Offset(offset.X, offset.Y);
            strip.Width(width.X, width.Y);
            strip.UvX(uv);
            junction.Collector.Submit(strip);
        }

        void SubmitMirrored(Vector2 offset, Vector2 width, Vector2 uv)
        {
            Submit(offset, width, uv);
            // Invert changes the shared builder, so the first side has to be submitted before it.
            // The next Submit sets offset, width and UvX afresh.
            strip.Invert();
            junction.Collector.Submit(strip);
        }
    }

    /// <summary>A bend from a road along -z to one along +x.</summary>
    public static (Mesh Mesh, DirectionAngle First, DirectionAngle Second) GenerateL(RoadConfig first, RoadConfig second, int segments)
    {
        var roads = new RoadPair(first, second);
        var middle = roads.Of(static road => road.HalfVisualWidth + ExtraRadius);
        // Each arm must reach past the other road, hence the swapped components. With half widths
        // of 10 and 8, middle is (12, 10): the first arm ends at z = -10, the second at x = 12,
        // and the bend's centre is (12, -10). That centre is 12 from the first road's axis and 10
        // from the second's, which is middle again.
        var from = new DirectionAngle(MathF.PI, middle.Y);
        var to = new DirectionAngle(QuarterTurn, middle.X);
        var center = from.AsAnchor + to.AsAnchor;
        var atlas = first.Atlas;
        var scale = atlas.GetUvYForLength(0.25f);
        var junction = new JunctionMesh(3 * MathF.Max(first.VisualWidth, second.VisualWidth), first, second);
        var side = new Vector2(AsphaltSideWidth);
        var innerRadius = new Vector2(ExtraRadius) + roads.ClosedWidth;
        // The quarter from 0.75 to 1 points from the centre towards -x, where the first arm ends,
        // and turns to +z, where the second does. A table of 4 * segments entries gives this
        // quarter exactly segments steps.
        var curve = CreateBend(GetSinCosForSegments(4 * segments), (0.75f, 0.25f), center, WeightRoad0, WeightRoad1, innerRadius);
        junction.BeginRail(0, RoundCenter(center, middle));

        // The rings go from the inside of the bend outwards, because SubmitRing leaves the builder
        // at the outer edge of the ring it drew. A skipped ring does not advance it, so
        // innerRadius has to include the width of layers that are not shared.
        if (roads.SharesSidewalk) Submit(roads.SidewalkWidth, Reverse(atlas.SidewalkUv));
        if (roads.SharesSideStripe) Submit(roads.SideStripeWidth, atlas.GrassUv(first.SideStripe));
        Submit(side, atlas.AsphaltSideUv);
        Submit(2 * (roads.AsphaltWidth - side), atlas.AsphaltCenterUv);
        Submit(side, Reverse(atlas.AsphaltSideUv));
        if (roads.SharesSideStripe) Submit(roads.SideStripeWidth, Reverse(atlas.GrassUv(first.SideStripe)));
        if (roads.SharesSidewalk) Submit(roads.SidewalkWidth, atlas.SidewalkUv);

        curve.Center(center + OverlayOffset);
        if (roads.SharesMedian)
        {
            // The builder still stands at the outer edge of the last ring, so every overlay sets
            // its own radius first. This one starts a kerb strip before the median; the three
            // rings then follow each other outwards.
            MoveTo(middle - roads.MedianWidth * 0.5f - side);
            Submit(side, Reverse(atlas.AsphaltSideUv));
            Submit(roads.MedianWidth, atlas.GrassUv(first.CenterStripe));
            Submit(side, atlas.AsphaltSideUv);
        }

        if (roads.SharesCenterLine)
        {
            MoveTo(middle - roads.StripeWidth * 0.5f);
            // Calls SubmitRing directly because the local Submit would apply the texture scale of
            // the wide rings.
            SubmitRing(junction.Collector, ref curve, roads.StripeWidth, atlas.StripeUv(roads.IsCenterLineDashed), atlas.GetUvYForLength(0.75f));
        }

        // Nobody overtakes in a bend, so its lane lines are solid.
        curve.Center(center + 2 * OverlayOffset);
        foreach (var (distance, _) in roads.LaneLines())
        {
            // The two lines of a pair have different radii, so they cannot be mirrored as on a
            // straight strip. Half the stripe width is taken off because the builder expects the
            // inner edge.
            MoveTo(middle - distance - roads.StripeWidth * 0.5f);
            Submit(roads.StripeWidth, atlas.SolidStripeUv);
            MoveTo(middle + distance - roads.StripeWidth * 0.5f);
            Submit(roads.StripeWidth, atlas.SolidStripeUv);
        }

        junction.EndRail();
        DrawFullRoadCap(junction.Collector, first, second, from, segments, WeightRoad0);
        DrawFullRoadCap(junction.Collector, second, first, to, segments, WeightRoad1);
        return (junction.Build("L"), from, to);

        void MoveTo(Vector2 radius) => curve.InnerRadius(radius.X, radius.Y);

        void Submit(Vector2 width, Vector2 uv) => SubmitRing(junction.Collector, ref curve, width, uv, scale);
    }

    /// <summary>A main road along x, joined by another from -z.</summary>
    public static (Mesh Mesh, DirectionAngle Main0, DirectionAngle Secondary, DirectionAngle Main2) GenerateT(
        RoadConfig main, RoadConfig secondary, int segments)
    {
        // The main arms must clear the side road and the stem must clear the main road, so each
        // distance comes from the other road's half width.
        var distance = secondary.HalfVisualWidth + ExtraRadius;
        var left = new JunctionArm(main, new DirectionAngle(-QuarterTurn, distance), WeightRoad0);
        var stem = new JunctionArm(secondary, new DirectionAngle(MathF.PI, main.HalfVisualWidth + ExtraRadius), WeightRoad1);
        var right = new JunctionArm(main, new DirectionAngle(QuarterTurn, distance), WeightRoad2);
        var junction = new JunctionMesh(MathF.Max(main.VisualWidth, secondary.VisualWidth), main, secondary, main);
        DrawMarkings(junction, [left, stem, right], segments);

        var table = GetSinCosForSegments(4 * segments);
        // The middle follows the two main arms equally and ignores the stem, so moving the stem
        // alone does not pull the main road's centre line aside.
        var centerWeight = (WeightRoad0 + WeightRoad2) * 0.5f;
        GenerateCorner(junction, left, stem, centerWeight, left.Direction.AsAnchor + stem.Direction.AsAnchor, (0f, 0.25f), table);
        GenerateCorner(junction, stem, right, centerWeight, stem.Direction.AsAnchor + right.Direction.AsAnchor, (0.75f, 0.25f), table);
        DrawFarSide(junction, main, distance, segments);
        return (junction.Build("T"), left.Direction, stem.Direction, right.Direction);
    }

    /// <summary>Three arms a third of a turn apart.</summary>
    public static (Mesh Mesh, DirectionAngle First, DirectionAngle Second, DirectionAngle Third) GenerateY(
        RoadConfig first, RoadConfig second, RoadConfig third, int segments)
    {
        var size = GetMaxRoadSize(first, second, third);
        // The largest size serves all arms, which keeps the layout symmetric. A corner's centre
        // then lies this far from both of its roads, which at 120 degrees requires a distance of
        // reach / tan(60°), about 6.9 for a reach of 12.
        var reach = size + ExtraRadius;
        var distance = DirectionAngle.GetDistanceForNeighbour((0f, reach), (MathF.Tau / 3, reach));
        JunctionArm[] arms = [Arm(first, -QuarterTurn, WeightRoad0), Arm(second, MathF.PI * 5 / 6, WeightRoad1), Arm(third, MathF.PI / 6, WeightRoad2)];
        var junction = new JunctionMesh(1.5f * arms.Max(static arm => arm.Road.VisualWidth), first, second, third);
        DrawMarkings(junction, arms, segments);

        var table = GetSinCosForSegments(6 * segments);
        var centerWeight = (WeightRoad0 + WeightRoad1 + WeightRoad2) / 3;
        // A corner starts at its first arm's heading plus a quarter turn: -90 degrees gives 0, 150
        // gives 240 or 2/3, and 30 gives 120 or 1/3. It spans 180 - 120 = 60 degrees, or 1/6. With
        // 6 * segments entries, these fractions all fall on table entries.
        ReadOnlySpan<float> starts = [0f, 2f / 3, 1f / 3];
        for (var i = 0; i < arms.Length; i++)
            GenerateCorner(junction, arms[i], arms[(i + 1) % 3], centerWeight, GetCenter(arms[i].Direction, distance, reach), (starts[i], 1f / 6), table);
        return (junction.Build("Y"), arms[0].Direction, arms[1].Direction, arms[2].Direction);

        // The inset makes up for a road narrower than size: with size 12 and a half width of 9 it
        // is 3, so the rings still meet that road's edge.
        JunctionArm Arm(RoadConfig road, float heading, Vector4 color) =>
            new(road, new DirectionAngle(heading, distance), color, size - road.HalfVisualWidth);
    }

    /// <summary>Four arms a quarter turn apart.</summary>
    public static (Mesh Mesh, DirectionAngle Arm0, DirectionAngle Arm1, DirectionAngle Arm2, DirectionAngle Arm3) GenerateX(
        RoadConfig road0, RoadConfig road1, RoadConfig road2, RoadConfig road3, int segments)
    {
        RoadConfig[] roads = [road0, road1, road2, road3];
        JunctionArm[] arms = [Arm(0, QuarterTurn, WeightRoad0), Arm(1, 0f, WeightRoad1), Arm(2, -QuarterTurn, WeightRoad2), Arm(3, MathF.PI, WeightRoad3)];
        var junction = new JunctionMesh(1.5f * roads.Max(static road => road.VisualWidth), roads);
        DrawMarkings(junction, arms, segments);

        var table = GetSinCosForSegments(4 * segments);
        // The same rule as for the Y, heading plus a quarter turn: the arm at 90 degrees starts at
        // 180, or 0.5. The order must match that of arms.
        ReadOnlySpan<float> starts = [0.5f, 0.25f, 0f, 0.75f];
        for (var i = 0; i < arms.Length; i++)
        {
            var left = arms[i];
            var right = arms[(i + 1) % 4];
            // An arm borders two corners whose neighbours can differ in distance, so its inset is
            // worked out per corner and set on a copy. With a half width of 8 and a neighbour at
            // distance 12, it is 12 - (8 + 2) = 2.
            var insets = GetRoadOffset(left.Direction.Distance, right.Direction.Distance, left.Road.VisualWidth, right.Road.VisualWidth);
            var center = GetCenter(left.Direction, left.Direction.Distance, right.Direction.Distance);
            GenerateCorner(junction, left with { Inset = insets.Left }, right with { Inset = insets.Right }, new Vector4(0.25f), center, (starts[i], 0.25f), table);
        }

        return (junction.Build("X"), arms[0].Direction, arms[1].Direction, arms[2].Direction, arms[3].Direction);

        // Adding 3 instead of subtracting 1 keeps the index of the previous neighbour from going
        // negative. The opposite road does not count, so facing arms can differ in distance.
        JunctionArm Arm(int i, float heading, Vector4 color) =>
            new(roads[i], new DirectionAngle(heading, GetMaxRoadSize(roads[(i + 3) % 4], roads[i], roads[(i + 1) % 4]) + ExtraRadius), color);
    }

    /// <summary>Rounds off the medians. Where a street meets other roads with sidewalks, each arm gets a zebra crossing.</summary>
    private static void DrawMarkings(JunctionMesh junction, ReadOnlySpan<JunctionArm> arms, int segments)
    {
        var (streets, sidewalks) = (0, 0);
        foreach (var arm in arms)
        {
            DrawCenterCap(junction.Collector, arm.Road, arm.Direction.Angle, arm.Direction.AsAnchor + OverlayOffset, segments, arm.Color);
            if (arm.Road.CenterStripe == CenterStripeType.Stripe) streets++;
            if (arm.Road.HasSidewalk) sidewalks++;
        }

        // Crossings need at least two arms with a painted centre stripe and a sidewalk on every
        // arm. A T's main road counts twice, so it can meet the first condition alone.
        if (streets < 2 || sidewalks < arms.Length) return;
        junction.BeginCrossing();
        foreach (var arm in arms) DrawCrossing(junction.Collector, arm);
        junction.EndRail();
    }

    private static void DrawCrossing(MeshDataCollector collector, JunctionArm arm)
    {
        var forward = arm.Direction.Forward;
        var across = new Vector3(forward.Z, 0f, -forward.X);
        // Forward points away from the junction, so subtracting moves inwards: the bars cover 0.2
        // to 2.6 from the arm's end, at the height of painted lines.
        var near = arm.Direction.AsAnchor - CrossingInset * forward + 2 * OverlayOffset;
        var bar = new StraightMeshBuilder(1);
        bar.UniformColor(arm.Color);
        bar.Normal(across);
        bar.Size(BarWidth);
        bar.UvX(arm.Road.Atlas.SolidStripeUv);
        // Fits whole bars between the kerbs. With an asphalt width of 6 and a kerb of 0.25, (11.5
        // - 0.5) / 1 + 1 gives 12 bars.
        var count = (int)((2 * (arm.Road.AsphaltWidth - arm.Road.Atlas.KerbWidth) - BarWidth) / BarSpacing) + 1;
        for (var i = 0; i < count; i++)
        {
            // Centres the row on the road's axis: 12 bars run from -5.5 to 5.5, and their outer
            // edges reach 5.75, where the kerb begins.
            var start = near + (i - (count - 1) * 0.5f) * BarSpacing * across;
            bar.StartAndEnd(start, start - BarLength * forward);
            collector.Submit(bar);
        }
    }

    /// <summary>The half of a T's main road that the side road does not touch.</summary>
    private static void DrawFarSide(JunctionMesh junction, RoadConfig main, float distance, int segments)
    {
        const float onCenterLine = 0.001f;
        var atlas = main.Atlas;
        var asphalt = main.AsphaltWidth;
        var strip = new StraightMeshBuilder(segments);
        strip.StartEndColor(WeightRoad0, WeightRoad2);
        strip.Normal(Vectors.Forward);
        strip.UvY(atlas.GetUvYForLength(distance));

        // This rail runs from the last arm to the first. The centre line stays off it, to match the fill of the two corners.
        junction.BeginRail(2, (position, t) => new Vector2(position.Z < onCenterLine ? MeshDataCollector.NoProgress : 1f - t, position.Z - asphalt));
        Submit(0f, asphalt - AsphaltSideWidth, Reverse(atlas.AsphaltCenterUv));
        Submit(asphalt - AsphaltSideWidth, AsphaltSideWidth, atlas.AsphaltSideUv);
        if (main.HasSideStripe) Submit(asphalt, main.SideStripeWidth, atlas.GrassUv(main.SideStripe));
        if (main.HasSidewalk) Submit(asphalt + main.DrawnSideStripeWidth, main.SidewalkWidth, Reverse(atlas.SidewalkUv));
        // The inset is measured from the asphalt's edge to the middle of the line, as in
        // GenerateCorner, so the line continues that of the adjoining arms.
        if (main.SideAttachedStripe is (true, var inset, var type))
            Submit(asphalt - inset - main.StripeWidth * 0.5f, main.StripeWidth, atlas.StripeUv(type == StripeType.Dashed), 2 * OverlayOffset.Y);
        junction.EndRail();

        void Submit(float innerEdge, float size, Vector2 uv, float height = 0f)
        {
            // The builder places a strip by its middle, while callers give the edge nearer the
            // centre line: 4.5 with a size of 1.5 becomes 5.25.
            var z = innerEdge + size * 0.5f;
            strip.StartAndEnd(new Vector3(-distance, height, z), new Vector3(distance, height, z));
            strip.Size(size);
            strip.UvX(uv);
            junction.Collector.Submit(strip);
        }
    }
}
