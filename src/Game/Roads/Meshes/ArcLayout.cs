using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>A range of entries in a direction table around a centre, with its texture ranges.</summary>
/// <param name="SinCos">Sine and cosine of headings; 0 points along +z, a quarter turn along +x. The range wraps around.</param>
public readonly record struct ArcLayout(Vector2[] SinCos)
{
    public int SegmentsStart { get; init; }

    public int SegmentCount { get; init; } = 1;

    public Vector3 Center { get; init; }

    /// <summary>Across the strip.</summary>
    public LinearRange U { get; init; }

    /// <summary>Along the strip.</summary>
    public LinearRange V { get; init; }

    public WeightFunction? WeightFunction { get; init; }

    public Vector2 Direction(int step) => SinCos[(step + SegmentsStart) % SinCos.Length];

    public Vector3 Position(int step, float radius) => Center + Direction(step).ToHorizontalVec3() * radius;

    public Vector2 Uv(float across, float along) => new(U.At(across), V.At(along));

    public Vector4 Blend(Vector4 start, Vector4 end, float t) => Vector4.Lerp(start, end, WeightFunction?.Invoke(t) ?? t);
}

/// <summary>A builder that walks a direction table.</summary>
public interface IArcMeshBuilder : IBuildMeshComponent
{
    ArcLayout Layout { get; set; }
}

/// <summary>The setters that all arc builders have.</summary>
public static class ArcMeshBuilderExtensions
{
    extension<T>(ref T builder)
        where T : struct, IArcMeshBuilder
    {
        public void StartSegment(int index) => builder.Layout = builder.Layout with { SegmentsStart = index };

        public void SegmentRange(int count) => builder.Layout = builder.Layout with { SegmentCount = count };

        public void StartSegmentPercent(float share) => builder.StartSegment((int)MathF.Round(builder.Layout.SinCos.Length * share));

        public void SegmentRangePercent(float share) => builder.SegmentRange((int)MathF.Round(builder.Layout.SinCos.Length * share));

        public void Center(Vector3 position) => builder.Layout = builder.Layout with { Center = position };

        public void WeightFunction(WeightFunction? function) => builder.Layout = builder.Layout with { WeightFunction = function };

        public void UvX(Vector2 range) => builder.Layout = builder.Layout with { U = LinearRange.Between(range) };

        public void UvXInverse(Vector2 range) => builder.UvX(new Vector2(range.Y, range.X));

        public void UvY(Vector2 range) => builder.Layout = builder.Layout with { V = LinearRange.Between(range) };

        public void UvYByLength(float length) => builder.UvY(new Vector2(0f, length));
    }
}
