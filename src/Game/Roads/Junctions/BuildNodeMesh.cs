using Korvex.Utilities.Scenario.Roads.MeshBuilder;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>An arm in a junction's reference layout.</summary>
/// <param name="Color">The vertex colour that binds a vertex to this arm.</param>
/// <param name="Inset">How much farther than usual a corner's centre lies from this road's edge.</param>
public readonly record struct JunctionArm(RoadConfig Road, DirectionAngle Direction, Vector4 Color, float Inset = 0f);

/// <summary>
/// Builds the meshes of junctions and road ends, once for each combination of road types and in a fixed reference layout.
/// A vertex colour holds the weights of the four arms, by which <see cref="NodeInstance"/> bends the mesh onto a real junction.
/// </summary>
public static partial class BuildNodeMesh
{
    /// <summary>The radius of the rounding outside a corner's outermost layer.</summary>
    public const float ExtraRadius = 2f;

    /// <summary>The strip of asphalt that carries the kerb.</summary>
    public const float AsphaltSideWidth = 1.5f;

    public static readonly Vector4 NoWeight = Vector4.Zero;
    public static readonly Vector4 WeightRoad0 = Vector4.UnitX;
    public static readonly Vector4 WeightRoad1 = Vector4.UnitY;
    public static readonly Vector4 WeightRoad2 = Vector4.UnitZ;
    public static readonly Vector4 WeightRoad3 = Vector4.UnitW;

    /// <summary>One step above the asphalt; painted lines take two.</summary>
    public static readonly Vector3 OverlayOffset = new(0f, 0.02f, 0f);

    private const float QuarterTurn = MathF.PI * 0.5f;

    /// <summary>A direction table from one heading to another, both included.</summary>
    public static Vector2[] GetSinCosForSegments(float start, float end, int segments)
    {
        var table = new Vector2[segments + 1];
        for (var i = 0; i <= segments; i++)
        {
            var (sin, cos) = MathF.SinCos(Floats.LerpUnclamped(start, end, i / (float)segments));
            table[i] = new Vector2(sin, cos);
        }

        return table;
    }

    /// <summary>A direction table for the full circle from heading 0.</summary>
    public static Vector2[] GetSinCosForSegments(int segments) => GetSinCosForSegments(0f, MathF.Tau, segments)[..^1];

    public static int GetIndex(float percent, int length) => ((int)MathF.Round(percent * length) % length + length) % length;

    /// <summary>The insets of the two roads at a right-angled corner.</summary>
    public static (float Left, float Right) GetRoadOffset(float leftDistance, float rightDistance, float leftWidth, float rightWidth) =>
        (rightDistance - (leftWidth * 0.5f + ExtraRadius), leftDistance - (rightWidth * 0.5f + ExtraRadius));

    /// <summary>A point along the arm, and to its left when looking outwards.</summary>
    public static Vector3 GetCenter(DirectionAngle direction, float distance, float width) =>
        direction.Forward * distance + new Vector3(-direction.Cos, 0f, direction.Sin) * width;

    /// <summary>An upper bound for the roads' half widths: the sum of each layer's maximum.</summary>
    public static float GetMaxRoadSize(params ReadOnlySpan<RoadConfig?> roadTypes)
    {
        var widest = Vector3.Zero;
        foreach (var road in roadTypes)
        {
            if (road is not null) widest = Vector3.Max(widest, new Vector3(road.AsphaltWidth, road.DrawnSideStripeWidth, road.DrawnSidewalkWidth));
        }

        return Vector3.Sum(widest);
    }

    /// <summary>The end of a road that lies towards -z.</summary>
    public static Mesh GenerateCap(RoadConfig roadType, int segments)
    {
        var atlas = roadType.Atlas;
        var junction = new JunctionMesh(roadType.VisualWidth, roadType);
        var table = GetSinCosForSegments(-QuarterTurn, QuarterTurn, 2 * segments);
        var disc = CreateCap(table, Vector3.Zero, WeightRoad0, 0f, 1f);
        disc.Radius = roadType.AsphaltWidth - AsphaltSideWidth;
        disc.UvXHalf(atlas.AsphaltCenterUv);
        disc.UvYByLength(atlas.GetUvYForAngleAndRadius(MathF.PI, disc.Radius * 0.25f));
        junction.Collector.Submit(disc);

        var ring = new CurveMeshBuilder(table);
        disc.SetCurveMeshBuilder(ref ring);
        ring.Width(AsphaltSideWidth);
        ring.UvYByLength(atlas.GetUvYForAngleAndRadius(MathF.PI, roadType.AsphaltWidth));
        ring.UvXInverse(atlas.AsphaltSideUv);
        junction.Collector.Submit(ring);
        ring.Expand();

        if (roadType.HasSideStripe)
            SubmitRing(junction.Collector, ref ring, new(roadType.SideStripeWidth), atlas.GrassUv(roadType.SideStripe), atlas.GetUvYForLength(0.5f));
        if (roadType.HasSidewalk)
            SubmitRing(junction.Collector, ref ring, new(roadType.SidewalkWidth), atlas.SidewalkUv, atlas.GetUvYForLength(0.5f));
        return junction.Build("Cap");
    }

    /// <summary>
    /// The authored end piece when it is loaded. Otherwise starts loading it and generates a placeholder mesh, which the caller
    /// owns.
    /// </summary>
    public static (bool IsGenerated, Mesh Mesh, Material Material) GetCap(RoadConfig roadType, int segments, Action<SceneObject?>? onLoadFinished)
    {
        if (roadType.EndTemplate.RuntimeKeyIsValid())
        {
            // The engine's own asset system, because a test node also runs in a scene that is opened without the game.
            var assets = App.Assets;
            var loading = assets.Load<SceneObject>(roadType.EndTemplate.RuntimeKey);
            if (!loading.IsDone && onLoadFinished is not null) loading.Completed += () => onLoadFinished(loading.Result);
            loading.Completed += () => assets.Release(loading);
            if (loading.Result?.GetComponent<MeshRenderer>() is { Mesh: { } mesh, Material: { } material }) return (false, mesh, material);
        }

        return (true, GenerateCap(roadType, segments), NodeMaterial.Create(roadType));
    }

    public static void DrawSideStripeCap(
        MeshDataCollector collector, RoadConfig road, Vector2[] table, Vector3 position, Vector4 color, float start, float range)
    {
        if (!road.HasSideStripe) return;
        SubmitCap(collector, CreateCap(table, position, color, start, range), road, road.SideStripeWidth, road.Atlas.GrassUv(road.SideStripe));
    }

    public static void DrawSidewalkCap(
        MeshDataCollector collector, RoadConfig road, Vector2[] table, Vector3 position, Vector4 color, float start, float range)
    {
        if (!road.HasSidewalk) return;
        SubmitCap(collector, CreateCap(table, position, color, start, range), road, road.SidewalkWidth, road.Atlas.SidewalkUv);
    }

    /// <summary>Rounds off a grass median. A dark one also gets a ring of kerb.</summary>
    public static void DrawCenterCap(
        MeshDataCollector collector, RoadConfig road, Vector2[] table, Vector3 position, Vector4 color, float start, float range)
    {
        if (!road.HasMedian) return;
        var cap = SubmitCap(collector, CreateCap(table, position, color, start, range), road, road.CenterStripeWidth, road.Atlas.GrassUv(road.CenterStripe));
        if (road.CenterStripe != CenterStripeType.DarkGrass) return;

        var ring = new CurveMeshBuilder(table);
        cap.SetCurveMeshBuilder(ref ring);
        ring.Width(AsphaltSideWidth);
        ring.UvX(road.Atlas.AsphaltSideUv);
        ring.UvYByLength(road.Atlas.GetUvYForAngleAndRadius(MathF.PI, road.CenterStripeWidth * 0.25f));
        collector.Submit(ring);
    }

    /// <summary>An overload that faces the junction's centre from an arm with the given heading.</summary>
    public static void DrawCenterCap(MeshDataCollector collector, RoadConfig road, float heading, Vector3 position, int segments, Vector4 color) =>
        DrawCenterCap(collector, road, GetInwardHalfCircle(heading, 2 * segments), position, color, 0f, 1f);

    /// <summary>Closes the layers of a road that the opposite road does not continue.</summary>
    public static void DrawFullRoadCap(
        MeshDataCollector collector, RoadConfig road, RoadConfig opposite, DirectionAngle direction, int segments, Vector4 color)
    {
        var table = GetInwardHalfCircle(direction.Angle, segments);
        var anchor = direction.AsAnchor + OverlayOffset;
        if (road.CenterStripe != opposite.CenterStripe) DrawCenterCap(collector, road, table, anchor, color, 0f, 1f);

        var right = table[0].ToHorizontalVec3();
        DrawSideCaps(collector, road, opposite, table, anchor, right, color, 0f, 1f);
        DrawSideCaps(collector, road, opposite, table, anchor, -right, color, 0f, 1f);
    }

    /// <summary>Closes the outer layers at a corner whose two roads differ.</summary>
    public static void DrawHalfRoadCap(MeshDataCollector collector, JunctionArm first, JunctionArm second, int segments)
    {
        var table = GetSinCosForSegments(4 * segments);
        Draw(first, second.Road, -1f);
        Draw(second, first.Road, 1f);

        void Draw(JunctionArm arm, RoadConfig other, float side)
        {
            var index = GetIndex(arm.Direction.Angle / MathF.Tau + 0.25f, table.Length);
            var outwards = table[index].ToHorizontalVec3() * side;
            DrawSideCaps(collector, arm.Road, other, table, arm.Direction.AsAnchor + OverlayOffset, outwards, arm.Color, index / (float)table.Length, 0.5f);
        }
    }

    /// <summary>
    /// Fills the corner between two neighbouring arms with rings around a centre, and joins them to the junction's middle.
    /// </summary>
    /// <param name="portion">The part of the table that the corner covers.</param>
    public static void GenerateCorner(
        JunctionMesh junction, JunctionArm left, JunctionArm right, Vector4 centerWeight, Vector3 center,
        (float Start, float Range) portion, Vector2[] table)
    {
        var collector = junction.Collector;
        var roads = new RoadPair(left.Road, right.Road);
        var atlas = left.Road.Atlas;
        var scale = atlas.GetUvYForLength(0.5f);
        var kerbRadius = new Vector2(left.Inset, right.Inset) + roads.Of(static road => ExtraRadius + road.HalfVisualWidth - road.AsphaltWidth);
        junction.BeginRail(JunctionMesh.ArmOf(left.Color), RoundCenter(center, kerbRadius));

        // A sidewalk that only one road has tapers off around the corner. Ending at the anchor, it would leave a long gap.
        var sidewalk = roads.CornerSidewalkWidth;
        var curve = CreateBend(table, portion, center, left.Color, right.Color, kerbRadius - roads.SideStripeWidth - sidewalk);
        if (sidewalk != Vector2.Zero) SubmitRing(collector, ref curve, sidewalk, Reverse(atlas.SidewalkUv), scale);
        if (roads.SharesSideStripe) SubmitRing(collector, ref curve, roads.SideStripeWidth, Reverse(atlas.GrassUv(left.Road.SideStripe)), scale);
        var join = SubmitRing(collector, ref curve, new(AsphaltSideWidth), atlas.AsphaltSideUv, scale).CreateJoinCurveMeshBuilder();
        join.CenterColor(centerWeight);
        join.UvX(atlas.AsphaltCenterUv);
        join.UvYByRadius(atlas.GetUvYForLength(0.1f));
        collector.Submit(join);

        if (roads.SharesSideAttachedStripe)
        {
            var radius = kerbRadius + roads.Of(static road => road.SideAttachedStripe.Distance) - roads.StripeWidth * 0.5f;
            curve.Center(center + 2 * OverlayOffset);
            curve.InnerRadius(radius.X, radius.Y);
            var uv = atlas.StripeUv(roads.Either(static road => road.SideAttachedStripe.Type == StripeType.Dashed));
            SubmitRing(collector, ref curve, roads.StripeWidth, uv, atlas.GetUvYForLength(1f));
        }

        junction.EndRail();
        DrawHalfRoadCap(collector, left, right, table.Length / 8);
    }

    private static void DrawSideCaps(
        MeshDataCollector collector, RoadConfig road, RoadConfig other, Vector2[] table, Vector3 anchor, Vector3 outwards,
        Vector4 color, float start, float range)
    {
        if (road.SideStripe != other.SideStripe)
            DrawSideStripeCap(collector, road, table, anchor + outwards * (road.AsphaltWidth + road.SideStripeWidth * 0.5f), color, start, range);
        if (!other.HasSidewalk)
            DrawSidewalkCap(collector, road, table, anchor + outwards * (road.HalfVisualWidth - road.SidewalkWidth * 0.5f), color, start, range);
    }

    private static Vector2[] GetInwardHalfCircle(float heading, int segments) =>
        GetSinCosForSegments(heading + QuarterTurn, heading + 3 * QuarterTurn, segments);

    private static CapMeshBuilder CreateCap(Vector2[] table, Vector3 position, Vector4 color, float start, float range)
    {
        var cap = new CapMeshBuilder(table);
        cap.StartPosition(position);
        cap.UniformColor(color);
        cap.StartSegmentPercent(start);
        cap.SegmentRangePercent(range);
        return cap;
    }

    private static CapMeshBuilder SubmitCap(MeshDataCollector collector, CapMeshBuilder cap, RoadConfig road, float width, Vector2 uv)
    {
        cap.Radius = width * 0.5f;
        cap.UvXHalf(uv);
        cap.UvYByLength(road.Atlas.GetUvYForAngleAndRadius(MathF.PI, width * 0.1f));
        collector.Submit(cap);
        return cap;
    }

    private static CurveMeshBuilder CreateBend(
        Vector2[] table, (float Start, float Range) portion, Vector3 center, Vector4 startColor, Vector4 endColor, Vector2 innerRadius)
    {
        var curve = new CurveMeshBuilder(table);
        curve.StartSegmentPercent(portion.Start);
        curve.SegmentRangePercent(portion.Range);
        curve.StartEndColor(startColor, endColor);
        curve.WeightFunction(MeshBuilding.SineEase);
        curve.UseDebulging(true);
        curve.Center(center);
        curve.InnerRadius(innerRadius.X, innerRadius.Y);
        return curve;
    }

    /// <summary>Submits one ring and moves the builder on to its outer edge.</summary>
    /// <param name="width">At the start and at the end.</param>
    /// <returns>The ring as it was submitted.</returns>
    private static CurveMeshBuilder SubmitRing(MeshDataCollector collector, ref CurveMeshBuilder curve, Vector2 width, Vector2 uv, float uvScale)
    {
        curve.Width(width.X, width.Y);
        curve.UvX(uv);
        curve.UvYByRadius(uvScale);
        var submitted = curve;
        collector.Submit(submitted);
        curve.Expand();
        return submitted;
    }

    private static RailMapping RoundCenter(Vector3 center, Vector2 radius) => (position, t) =>
        new Vector2(t, LinearRange.Between(radius).DebulgedAt(t) - Vector2.Distance(position.ToXz(), center.ToXz()));

    private static Vector2 Reverse(Vector2 range) => new(range.Y, range.X);
}
