/*
 * Flat geometry for judging a town: structures become turned rectangles and roads become sampled
 * lines, both in the ground plane. The two Of methods read the running game through TestBoard, and
 * all later arithmetic uses only the values they stored, so a shape goes stale once the town is
 * edited. Intrusion joins the two halves by measuring a road's samples against a plot.
 */
using System.Numerics;
using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>The footprint of a structure, in (x, z).</summary>
public readonly record struct Plot(Vector2 Centre, Vector2 Front, Vector2 HalfSize)
{
    public Vector2[] Corners =>
    [
        Centre + Side * HalfSize.X + Front * HalfSize.Y, Centre + Side * HalfSize.X - Front * HalfSize.Y,
        Centre - Side * HalfSize.X - Front * HalfSize.Y, Centre - Side * HalfSize.X + Front * HalfSize.Y,
    ];

    /// <summary>
    /// Front turned by a quarter. Projections on the two axes are distances only while Front has
    /// unit length.
    /// </summary>
    private Vector2 Side => new(Front.Y, -Front.X);

    public static Vector2 SizeOf(ResourceRef<StructureResource> kind) => TestBoard.Reader<IConfigDataReader>().GetStructureConfig(kind)!
        .GetSize(BoardBrushing.Config<StructuresGlobalConfig>().TileSizeInMetres).ToXz();

    public static Plot Of(StructureData structure) =>
        new(structure.Position.ToXz(), Vector3.Transform(Vector3.UnitZ, structure.Rotation).ToXz(), SizeOf(structure.ResourceRef) / 2);

    /// <summary>
    /// Takes the margin off all four sides, so a plot 4 m wide shrunk by 0.5 becomes 3 m wide.
    /// </summary>
    public Plot Shrink(float margin) => this with { HalfSize = HalfSize - new Vector2(margin) };

    /// <summary>Zero inside the plot.</summary>
    public float DistanceTo(Vector2 position)
    {
        // In the plot's own axes the rectangle is upright. With half sizes (2, 1), a point at
        // local (5, 1) leaves (3, 0), a distance of 3.
        var local = new Vector2(Vector2.Dot(position - Centre, Side), Vector2.Dot(position - Centre, Front));
        return Vector2.Max(Vector2.Abs(local) - HalfSize, Vector2.Zero).Length();
    }

    public bool Overlaps(Plot other)
    {
        foreach (var axis in (ReadOnlySpan<Vector2>)[Front, Side, other.Front, other.Side])
        {
            // One axis with a gap proves two rectangles apart, and only their edge directions need
            // trying. Plots that merely touch do not overlap.
            if (MathF.Abs(Vector2.Dot(other.Centre - Centre, axis)) >= ExtentAlong(axis) + other.ExtentAlong(axis)) return false;
        }

        return true;
    }

    private float ExtentAlong(Vector2 axis) => HalfSize.X * MathF.Abs(Vector2.Dot(Side, axis)) + HalfSize.Y * MathF.Abs(Vector2.Dot(Front, axis));
}

/// <summary>The centre line of a built road from node to node, sampled from its stored points.</summary>
public sealed record CentreLine(SegmentId Id, float HalfWidth, Vector2[] Samples)
{
    private const float Spacing = 0.5f;

    public static CentreLine Of(SegmentId id)
    {
        var roads = TestBoard.Reader<RoadGraphDataReader>();
        var spline = new Spline();
        foreach (var point in roads.GetPointsFromSegment(id, RoadGraphViewType.Default)) spline.Add(point.Position);

        var type = TestBoard.Reader<IConfigDataReader>().GetRoadConfig(roads.GetSegment(id, RoadGraphViewType.Default).RoadResourceRef)!;
        // A length of 3.2 gives 7 steps and 8 samples. At least one step avoids a division by zero
        // and yields the two samples that DistanceTo needs.
        var steps = Math.Max(1, (int)MathF.Ceiling(spline.Length / Spacing));
        return new CentreLine(id, type.Width / 2, [.. Enumerable.Range(0, steps + 1).Select(i => spline.PositionAt((float)i / steps).ToXz())]);
    }

    /// <summary>How far the road, with a round cap at each end, reaches into a plot; negative when there is a gap.</summary>
    public float Intrusion(Plot plot)
    {
        var least = float.MaxValue;
        foreach (var sample in Samples) least = MathF.Min(least, plot.DistanceTo(sample));
        return HalfWidth - least;
    }

    public Vector2 DirectionAt(int sample) =>
        Vector2.Normalize(Samples[Math.Min(sample + 1, Samples.Length - 1)] - Samples[Math.Max(sample - 1, 0)]);

    public float DistanceTo(Vector2 position)
    {
        var least = float.MaxValue;
        for (var i = 1; i < Samples.Length; i++)
        {
            var (from, chord) = (Samples[i - 1], Samples[i] - Samples[i - 1]);
            // Clamping keeps the nearest point on the chord instead of its extension.
            var share = Math.Clamp(Vector2.Dot(position - from, chord) / chord.LengthSquared(), 0, 1);
            least = MathF.Min(least, Vector2.DistanceSquared(position, from + chord * share));
        }

        return MathF.Sqrt(least);
    }
}
