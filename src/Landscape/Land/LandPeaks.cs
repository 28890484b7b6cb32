using System.Numerics;
using Korvex.Engine;

namespace Korvex.Landscape;

/// <summary>Builds mountains: a few broad faces with bevelled ridges in layers, and a cap of snow.</summary>
internal sealed class LandPeaks(LandPalette palette, RockSurface surface)
{
    private const int Ridges = 6;
    private const int ColumnsPerRidge = 4;
    private const float SnowDepth = 0.7f;

    // Half the width of the ledge between two layers, as a fraction of the radius.
    private const float Ledge = 0.03f;

    private readonly Random _random = new(47);
    private readonly LandPaint[] _layers = RockLayers.PaintsOf(palette);
    private readonly LandPaint _snow = new(LandMaterial.Matte, palette.Snow);

    public void Add(LandPeak peak)
    {
        var plan = MakePlan();
        AddRock(peak, plan);
        if (peak.Summit.Y > palette.SnowLine) AddSnow(peak, plan);
    }

    // The outline of the mountain at height 0, for a radius of 1.
    private Vector3[] MakePlan()
    {
        const float Bevel = 0.07f;
        var turn = _random.Between(0f, MathF.Tau);
        var ridges = new Vector3[Ridges];
        for (var i = 0; i < Ridges; i++)
        {
            var angle = turn + (i + _random.Between(-0.22f, 0.22f)) * MathF.Tau / Ridges;
            ridges[i] = new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle)) * _random.Between(0.92f, 1.2f);
        }

        var plan = new Vector3[Ridges * ColumnsPerRidge + 1];
        for (var i = 0; i < Ridges; i++)
        {
            var (before, here, after) = (ridges[(i + Ridges - 1) % Ridges], ridges[i], ridges[(i + 1) % Ridges]);
            plan[i * ColumnsPerRidge] = Vector3.Lerp(here, before, Bevel);
            plan[i * ColumnsPerRidge + 1] = Vector3.Lerp(here, after, Bevel);

            // A shallow gully between two ridges.
            var gully = _random.Between(0.78f, 0.92f);
            plan[i * ColumnsPerRidge + 2] = Vector3.Lerp(here, after, 0.42f) * gully;
            plan[i * ColumnsPerRidge + 3] = Vector3.Lerp(here, after, 0.58f) * gully;
        }

        plan[^1] = plan[0];
        return plan;
    }

    // Slightly concave, with a steep foot that leaves room for the woods around it.
    private static float WidthAt(float height) => MathF.Min(MathF.Pow(MathF.Max(1f - height, 0f), 1.25f), 0.74f);

    private void AddRock(LandPeak peak, Vector3[] plan)
    {
        var rows = new List<Vector3[]>();
        var paints = new List<LandPaint>();
        var (layer, even) = (0, Array.ConvertAll(plan, static _ => 1f));
        AddRow(-0.1f, WidthAt(-0.1f), even, null, _layers[0].Times(0.94f));
        for (; RockLayers.TopOf(layer) < peak.Summit.Y * 0.75f; layer++)
        {
            var height = RockLayers.TopOf(layer) / peak.Summit.Y;
            var uneven = Array.ConvertAll(plan, _ => _random.Between(0.96f, 1.04f));
            uneven[^1] = uneven[0];
            AddRow(height, WidthAt(height) + Ledge, uneven, -0.5f, _layers[layer]);
            AddRow(height, WidthAt(height) + Ledge * 0.6f, uneven, 0f, _layers[layer].Times(1.06f));
            AddRow(height, WidthAt(height) - Ledge, uneven, 0.3f, _layers[layer + 1].Times(0.96f));
        }

        // What the snow covers is left out.
        var top = peak.Summit.Y > palette.SnowLine ? SnowLineOf(peak) / peak.Summit.Y + 0.15f : 0.97f;
        AddRow(top, WidthAt(top), even, null, _layers[layer]);
        if (peak.Summit.Y <= palette.SnowLine) AddRow(1f, 0f, even, null, _layers[layer]);
        surface.Add(rows, isClosed: true, (band, _, isUpper) => paints[isUpper ? band + 1 : band]);

        // With a rise, the row follows the top of the current layer.
        void AddRow(float height, float width, float[] evenness, float? rise, LandPaint paint)
        {
            rows.Add([.. plan.Select((direction, i) =>
            {
                var at = peak.Summit + direction * (peak.Radius * width * evenness[i]);
                return at with { Y = rise is { } above ? RockLayers.TopAt(layer, at) + above : peak.Summit.Y * height };
            })]);
            paints.Add(paint);
        }
    }

    // A low peak still gets a whole cap.
    private float SnowLineOf(LandPeak peak) => MathF.Min(palette.SnowLine, peak.Summit.Y * 0.7f);

    // One soft cap, thicker and rounder than the rock.
    private void AddSnow(LandPeak peak, Vector3[] plan)
    {
        // It hangs lower in the gullies.
        var line = SnowLineOf(peak);
        var edge = new float[plan.Length];
        for (var i = 0; i + 1 < edge.Length; i += 2)
        {
            var isRidge = i % ColumnsPerRidge == 0;
            edge[i] = edge[i + 1] = (line + (isRidge ? 1.2f : -1.4f) + _random.Between(-0.7f, 0.7f)) / peak.Summit.Y;
        }

        edge[^1] = edge[0];
        surface.Add(
        [
            Row(0f, -0.5f, 0f), Row(0f, 0.5f, 0.1f), Row(0.08f, SnowDepth, 0.3f), Row(0.45f, SnowDepth, 0.3f), Row(0.8f, SnowDepth, 0.3f),
            Row(0.95f, SnowDepth * 0.7f, 0.4f), [.. plan.Select(_ => peak.Summit + Vectors.Up * SnowDepth)],
        ], isClosed: true, (_, column, _) => column % ColumnsPerRidge < 2 ? _snow : _snow.Tinted(0.9f, 0.95f, 1f));

        // The part is 0 at the edge of the snow and 1 at the summit.
        Vector3[] Row(float part, float thickness, float rise) => [.. plan.Select((direction, i) =>
        {
            var height = Floats.Lerp(edge[i], 1f, part);
            var rounded = Vector3.Lerp(direction, Vectors.Normalize(direction), 0.12f);
            var width = Floats.Lerp(WidthAt(height), WidthAt(height - 0.06f), 0.2f);
            return (peak.Summit + rounded * (peak.Radius * width + thickness)) with { Y = peak.Summit.Y * height + rise };
        })];
    }
}
