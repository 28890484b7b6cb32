/*
 * Covers a field with parallel rows of soil and plants, measured along two horizontal unit axes,
 * one along the rows and one across them. For each row, Add first collects the plants that fit,
 * because the first and last of them limit the soil strip, then lays the soil and sets the plants
 * on it. Heights come from the terrain grid at the end, so the layout itself is flat.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds a field as strips of soil with a row of plants on each.</summary>
internal sealed class LandCropRows(LandShape shape, HeightGrid ground, MeshBuffer target)
{
    private const float SoilLift = 0.14f;

    /// <summary>
    /// The fixed seed repeats the same field on each build, as long as the fields and the random
    /// draws keep their order.
    /// </summary>
    private readonly Random _random = new(5);

    public void Add(int field, LandCrop crop)
    {
        var along = Vector3.Transform(Vectors.Forward, Rotations.Euler(0f, crop.Heading, 0f));
        var across = Vector3.Cross(Vectors.Up, along);
        // The field's extent on both axes, as dot products. The axes have no Y, so the corners'
        // heights don't matter, but there must be at least one corner.
        var (first, last) = (crop.Corners.Min(corner => Vector3.Dot(corner, across)), crop.Corners.Max(corner => Vector3.Dot(corner, across)));
        var (start, end) = (crop.Corners.Min(corner => Vector3.Dot(corner, along)), crop.Corners.Max(corner => Vector3.Dot(corner, along)));
        var plants = new List<Vector3>();
        // Rows are placed by their centres: an extent from 0 to 10 with a width of 1.9 gives five,
        // from 0.95 to 8.55. Width and spacing must be above 0 for the loops to end.
        for (var row = first + crop.RowWidth / 2f; row < last; row += crop.RowWidth)
        {
            plants.Clear();
            for (var step = start + crop.Spacing * _random.Between(0.3f, 0.7f); step < end; step += crop.Spacing)
            {
                var position = across * row + along * step;
                // Negative distances are inside. Plants also keep a full row width away from the
                // land's edge.
                if (shape.ToField(field, position) < 0f && shape.ToEdge(position) < -crop.RowWidth) plants.Add(position);
            }

            if (plants.Count == 0) continue;
            AddSoil(crop, row, Vector3.Dot(plants[0], along), Vector3.Dot(plants[^1], along), along, across);
            var tone = _random.Between(0.95f, 1.05f);
            foreach (var position in plants)
                AddPlant(crop, OnGround(position + across * _random.Between(-0.1f, 0.1f)), along, across, tone * _random.Between(0.94f, 1.06f));
        }
    }

    // The soil ends at the field's outline, so that the rows form one bed, or behind the last plant where the land ends before it.
    private void AddSoil(LandCrop crop, float row, float firstPlant, float lastPlant, Vector3 along, Vector3 across)
    {
        const float PieceLength = 2.5f, Margin = 0.4f;
        var soil = new LandPaint(LandMaterial.Soil, crop.Soil);
        var (left, right) = (Side(row - crop.RowWidth / 2f), Side(row + crop.RowWidth / 2f));
        // Short pieces let the soil follow the terrain. A right side of 12 gives 5 pieces, and the
        // left side is cut into as many so that the corners pair up.
        var pieces = (int)MathF.Ceiling((right.To - right.From).Length() / PieceLength);
        for (var i = 0; i < pieces; i++)
            target.AddFacet(soil, Vectors.Up, At(left, i), At(right, i), At(right, i + 1), At(left, i + 1));

        Vector3 At((Vector3 From, Vector3 To) side, int piece) => OnGround(Vector3.Lerp(side.From, side.To, piece / (float)pieces));

        (Vector3 From, Vector3 To) Side(float offset)
        {
            var (from, to) = Span(crop.Corners, offset, along, across);
            // The tighter limit wins. With a spacing of 1.3 and the outline at 0, a first plant at
            // 0.7 starts the soil at -0.4, but a first plant at 8 starts it at 6.05.
            return (
                across * offset + along * MathF.Max(from - Margin, firstPlant - crop.Spacing * 1.5f),
                across * offset + along * MathF.Min(to + Margin, lastPlant + crop.Spacing * 1.5f));
        }
    }

    /// <summary>Where a line along the rows enters and leaves the outline. A line just outside is moved onto its edge.</summary>
    private static (float From, float To) Span(List<Vector3> corners, float offset, Vector3 along, Vector3 across)
    {
        const float Inside = 0.01f;
        var (first, last) = (corners.Min(corner => Vector3.Dot(corner, across)), corners.Max(corner => Vector3.Dot(corner, across)));
        // The first row's left side lies exactly on the outermost corner, where no edge might
        // count as crossed and the range would stay inverted.
        offset = Math.Clamp(offset, first + Inside, last - Inside);
        var (from, to) = (float.MaxValue, float.MinValue);
        for (var i = 0; i < corners.Count; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Count]);
            var (atA, atB) = (Vector3.Dot(a, across) - offset, Vector3.Dot(b, across) - offset);
            // Skipping edges with both ends on one side also keeps the divisor below from being 0.
            if (atA > 0f == atB > 0f) continue;

            var crossing = Vector3.Dot(Vector3.Lerp(a, b, atA / (atA - atB)), along);
            (from, to) = (MathF.Min(from, crossing), MathF.Max(to, crossing));
        }

        return (from, to);
    }

    // Two rings and a tip. Grain is a pointed sheaf; other crops are mounds with smooth normals.
    private void AddPlant(LandCrop crop, Vector3 position, Vector3 along, Vector3 across, float tone)
    {
        // Widely spaced plants show their silhouette, so they get more sides; the others merge into a hedge.
        var standsApart = crop.Spacing >= crop.RowWidth;
        var (sides, length) = standsApart ? (6, crop.RowWidth * 0.42f) : (4, crop.Spacing * 0.66f);
        var height = crop.Height * _random.Between(0.82f, 1.15f);
        var paint = new LandPaint(LandMaterial.Matte, crop.Color).Times(tone);
        // Explicit leaves keep their exact colour; only the derived one varies with the plant's
        // tone.
        var stalk = crop.Leaves is { } leaves ? new LandPaint(LandMaterial.Matte, leaves) : paint.Tinted(0.8f, 0.74f, 0.66f);
        var (shoulder, lean) = crop.IsGrain ? (0.62f, 0.25f) : (0.68f, 0.05f);
        var tip = target.Add(position + Vectors.Up * height + along * _random.Between(-lean, lean), Vectors.Up, paint.Times(1.08f));
        // Round plants stand diagonally to the row. With four sides and a spacing of 1.3, their
        // feet reach about 0.67 along it, just over half the spacing, so neighbours close up.
        var turn = crop.IsGrain ? _random.Between(0f, MathF.Tau) : MathF.PI / 4f + _random.Between(-0.3f, 0.3f);
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / sides);
            var spoke = along * (cos * length) + across * (sin * crop.RowWidth * (crop.IsGrain ? 0.5f : 0.42f));
            var outward = Vectors.Normalize(spoke);
            target.Add(position + spoke * (crop.IsGrain ? 0.75f : 1.1f), outward, stalk);
            target.Add(position + spoke * (crop.IsGrain ? 1f : 0.8f) + Vectors.Up * (height * shoulder), Vectors.Normalize(outward + Vectors.Up * 1.3f), paint);
        }

        for (var i = 0; i < sides; i++)
        {
            // Relies on the order of adding: the tip, then foot and shoulder for each side. With 4
            // sides the last foot is tip + 7, and the remainder leads back to tip + 1.
            var (foot, nextFoot) = (tip + 1 + i * 2, tip + 1 + (i + 1) % sides * 2);
            target.AddQuad(foot, nextFoot, nextFoot + 1, foot + 1);
            target.AddTriangle(foot + 1, nextFoot + 1, tip);
        }
    }

    private Vector3 OnGround(Vector3 position) => position with { Y = ground.HeightAt(position.X, position.Z) + SoilLift };
}
