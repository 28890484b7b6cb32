using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Turns the columns of a cliff into layers of rock, and the turf that runs over its edge.</summary>
internal sealed class CliffFace(LandPalette palette, HeightGrid ground, RockSurface surface, Random random)
{
    private const float TurfThickness = 0.55f;

    // How far the turf of a ledge rises towards the rock behind it.
    private const float LedgeRise = 0.5f;

    private readonly LandPaint[] _layers = RockLayers.PaintsOf(palette);
    private readonly LandPaint _grass = new(LandMaterial.Grass, palette.Grass);
    private readonly LandPaint _turf = new(LandMaterial.Matte, palette.Turf);

    /// <param name="columns">From left to right as seen from the foot.</param>
    /// <param name="isClosed">The last column is the first one again.</param>
    public void Add(IReadOnlyList<CliffColumn> columns, bool isClosed)
    {
        AddRock(columns, isClosed);
        AddTurf(columns, isClosed);
    }

    private void AddRock(IReadOnlyList<CliffColumn> columns, bool isClosed)
    {
        // Three rows a layer: its foot, and the two edges of the bevel at its top.
        var rows = new List<Vector3[]>();
        for (var layer = 0; layer < _layers.Length; layer++)
        {
            rows.Add(Row(layer, layer - 1, rise: layer == 0 ? -1f : 0.06f, reach: 0.06f, ledgeRise: layer == 1 ? LedgeRise : 0f));
            rows.Add(Row(layer, layer, rise: -0.4f, reach: 0f));
            rows.Add(Row(layer, layer, rise: 0f, reach: -0.35f));
        }

        surface.Add(rows, isClosed, (band, at, isUpper) =>
        {
            var (layer, part) = (band / 3, band % 3);
            var column = columns[at];
            var isLedge = part == 2;

            // The turf of a ledge hangs over its edge, and into the clefts beside it, where a surface of grass would turn into rock.
            if (layer == 0 && column.HasGrassyLedge && part > 0) return _turf;

            // Worn edges are lighter than the face, its foot is darker.
            var shade = part > 0 ? 1.05f : isUpper ? 1.02f : 0.95f;
            return _layers[isLedge && isUpper ? layer + 1 : layer].Times(column.Brightness * shade);
        });

        Vector3[] Row(int layer, int boundary, float rise, float reach, float ledgeRise = 0f) => [.. columns.Select(column =>
        {
            var part = boundary < 0 ? 0f : column.Ends[boundary];
            if (part is > 0f and < 1f)
                part += 0.16f * (Noise.At(new Vector3(column.Position.X * 0.07f, boundary * 3f, column.Position.Z * 0.07f)) - 0.5f);
            return column.At(
                column.Reach[layer] + (column.IsCleft ? 0f : reach),
                Floats.Lerp(column.Foot, column.Top - TurfThickness, part) + rise + (column.HasGrassyLedge ? ledgeRise : 0f), part - 0.5f);
        })];
    }

    private void AddTurf(IReadOnlyList<CliffColumn> columns, bool isClosed)
    {
        var droop = columns.Select(_ => random.Between(0.5f, 0.95f)).ToArray();
        if (isClosed) droop[^1] = droop[0];
        surface.Add(
        [
            Edge(reach: -0.3f, rise: 0.05f, isHanging: true), Edge(0.2f, -0.05f, isHanging: true), Edge(0.22f, -0.3f, isHanging: false),
            Edge(-0.25f, 0.06f, isHanging: false), OnGround(-0.8f, 0.08f), OnGround(-1.8f, -0.08f),
        ], isClosed, (band, _, isUpper) => band == 0 ? _turf.Times(0.9f) : band == 1 || (band == 2 && !isUpper) ? _turf : _grass);

        Vector3[] Edge(float reach, float rise, bool isHanging) => [.. columns.Select((column, i) =>
        {
            // The sides of a waterfall's bed stay behind the water.
            if (column.IsWet) return column.At(-0.8f, column.Top - 1f);

            // The turf does not follow the rock into its clefts.
            var edge = column.Reach[^1];
            if (i > 0 && i + 1 < columns.Count) edge = MathF.Max(edge, (columns[i - 1].Reach[^1] + columns[i + 1].Reach[^1]) * 0.5f - 0.15f);
            return column.At(edge + reach, column.Top + rise - (isHanging ? droop[i] : 0f), 0.5f);
        })];

        Vector3[] OnGround(float reach, float rise) => [.. columns.Select(column =>
        {
            var at = column.At(reach, 0f);
            return at with { Y = ground.HeightAt(at.X, at.Z) + (column.IsWet ? -1f : rise) };
        })];
    }
}
