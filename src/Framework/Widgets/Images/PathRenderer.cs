/*
 * Walks along a sampled path from length 0 to the end of the fill and emits a strip of
 * cross-sections. Render picks the next stop, which is a sample or a cut between samples;
 * AddCrossSection adds its two or four vertices from bottom to top, and Join connects them to the
 * previous ones. Join finds its vertices by counting back from the end of the mesh, so it must
 * directly follow the second of the two cross-sections. Samples must come in order of length.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>A point of a sampled path, with its distance from the start of the band.</summary>
internal readonly record struct PathSample(Vector2 Position, Vector2 Normal, float Length)
{
    /// <summary>Continues the path straight along its tangent.</summary>
    public PathSample ExtendTo(float length) => new(Position + new Vector2(Normal.Y, -Normal.X) * (length - Length), Normal, length);

    /// <summary>
    /// The two lengths must differ, as their difference is the divisor. The result stores the
    /// requested length exactly, which the comparisons in Render and GetU rely on.
    /// </summary>
    public PathSample Towards(PathSample next, float length)
    {
        var t = (length - Length) / (next.Length - Length);
        return new PathSample(Vector2.Lerp(Position, next.Position, t), Vector2.Lerp(Normal, next.Normal, t), length);
    }
}

/// <summary>Builds the mesh of a <see cref="PathImage"/>: a cross-section at every sample, at the end borders and at the fill.</summary>
internal readonly struct PathRenderer
{
    /// <summary>
    /// Bounds the loop in Render; a path that needs more cross-sections ends early.
    /// </summary>
    private const int MaxCrossSections = 500;

    public required float Width { get; init; }

    public required float Center { get; init; }

    public required float TotalLength { get; init; }

    public required float FillLength { get; init; }

    /// <summary>Start, bottom, end, top.</summary>
    public required Vector4 Border { get; init; }

    public required Vector4 OuterUv { get; init; }

    public required Vector4 InnerUv { get; init; }

    public required CornerColors Colors { get; init; }

    public required bool FillCenter { get; init; }

    /// <summary>
    /// Both borders must fit into the width, or the cross-section has two vertices instead of four:
    /// at width 4, borders of 1 and 1 fit, 3 and 3 do not. The answer is the same for the whole
    /// band, so Join can use a fixed stride.
    /// </summary>
    private bool HasVerticalBorders => Border.Y + Border.W > 0 && Border.Y + Border.W <= MathF.Abs(Width);

    private float EndBorderStart => TotalLength - Border.Z;

    public void Render(List<PathSample> samples, UiMesh mesh)
    {
        var end = MathF.Min(FillLength, TotalLength);
        // Past this point TotalLength is above zero and can be a divisor.
        if (end <= 0) return;

        // Samples before length 0 are cut off by a negative start frame.
        var next = samples.FindIndex(static sample => sample.Length > 0);
        if (next < 0) next = samples.Count;
        // With a left frame of 5 the first sample lies at length 5 and is extended 5 back. If no
        // sample lies past 0, the last one is extended forwards; otherwise the start is mixed from
        // the two samples around 0.
        var current = next == 0 || next == samples.Count ? samples[Math.Max(0, next - 1)].ExtendTo(0) : samples[next - 1].Towards(samples[next], 0);
        AddCrossSection(mesh, current);

        ReadOnlySpan<float> cuts = [end, Border.X, EndBorderStart];
        for (var count = 1; count < MaxCrossSections && current.Length < end; count++)
        {
            var candidate = next < samples.Count ? samples[next] : samples[^1].ExtendTo(TotalLength);
            var isCut = false;
            // Each cut inside the step shortens it, so the nearest one remains. From 8 to a sample
            // at 12, with cuts at 11 and 9, the step ends at 9 and the next pass reaches 11.
            foreach (var cut in cuts)
            {
                if (cut <= current.Length || cut >= candidate.Length) continue;
                candidate = current.Towards(candidate, cut);
                isCut = true;
            }

            // After a cut the same sample is still ahead.
            if (!isCut) next++;
            current = candidate;
            AddCrossSection(mesh, current);
            Join(mesh, current.Length);
        }
    }

    private void AddCrossSection(UiMesh mesh, PathSample at)
    {
        var width = MathF.Abs(Width);
        var bottom = at.Position - at.Normal * width * Center;
        var top = at.Position + at.Normal * width * (1 - Center);
        var bottomColor = Colors.At(at.Length / TotalLength, 0);
        var topColor = Colors.At(at.Length / TotalLength, 1);
        var u = GetU(at.Length);
        // A negative width only reverses the texture; the geometry uses the absolute value.
        var v = Width < 0 ? new Vector4(OuterUv.W, InnerUv.W, InnerUv.Y, OuterUv.Y) : new Vector4(OuterUv.Y, InnerUv.Y, InnerUv.W, OuterUv.W);

        mesh.AddVertex(new Vector3(bottom, 0), bottomColor, new Vector2(u, v.X));
        if (HasVerticalBorders)
        {
            mesh.AddVertex(new Vector3(bottom + at.Normal * Border.Y, 0), Color.Lerp(bottomColor, topColor, Border.Y / width), new Vector2(u, v.Y));
            mesh.AddVertex(new Vector3(top - at.Normal * Border.W, 0), Color.Lerp(topColor, bottomColor, Border.W / width), new Vector2(u, v.Z));
        }

        mesh.AddVertex(new Vector3(top, 0), topColor, new Vector2(u, v.W));
    }

    private float GetU(float length)
    {
        if (length < Border.X) return Floats.Lerp(OuterUv.X, InnerUv.X, length / Border.X);
        if (length > EndBorderStart) return Floats.Lerp(InnerUv.Z, OuterUv.Z, (length - EndBorderStart) / Border.Z);
        // The equality case avoids 0 / 0 when the two end borders meet. Otherwise, with a total
        // length of 100 and end borders of 10, length 30 lies (30 - 10) / 80 = 0.25 into the
        // centre.
        return length == Border.X ? InnerUv.X : Floats.Lerp(InnerUv.X, InnerUv.Z, (length - Border.X) / (EndBorderStart - Border.X));
    }

    /// <summary>Connects the last two cross-sections. The end borders stay solid even without the centre.</summary>
    private void Join(UiMesh mesh, float length)
    {
        var size = HasVerticalBorders ? 4 : 2;
        // The length is that of the strip's far side, so a strip ending at Border.X is still start
        // border and one ending at EndBorderStart is still centre.
        var drawsCenter = FillCenter || length <= Border.X || length > EndBorderStart;
        for (var band = 0; band < size - 1; band++)
        {
            if (band == 1 && !drawsCenter) continue;
            // With four vertices per cross-section and 8 in the mesh, band 1 starts at vertex 5,
            // and its partner in the previous cross-section is 1.
            var vertex = mesh.VertexCount - size + band;
            mesh.AddTriangle(vertex - size, vertex + 1, vertex);
            mesh.AddTriangle(vertex - size, vertex - size + 1, vertex + 1);
        }
    }
}
