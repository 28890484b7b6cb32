using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds a field as strips of soil with a row of plants on each.</summary>
internal sealed class LandCropRows(LandShape shape, HeightGrid ground, MeshBuffer target)
{
    private const float SoilLift = 0.14f;

    private readonly Random _random = new(5);

    public void Add(int field, LandCrop crop)
    {
        var along = Vector3.Transform(Vectors.Forward, Rotations.Euler(0f, crop.Heading, 0f));
        var across = Vector3.Cross(Vectors.Up, along);
        var (first, last) = (crop.Corners.Min(corner => Vector3.Dot(corner, across)), crop.Corners.Max(corner => Vector3.Dot(corner, across)));
        var (start, end) = (crop.Corners.Min(corner => Vector3.Dot(corner, along)), crop.Corners.Max(corner => Vector3.Dot(corner, along)));
        var plants = new List<Vector3>();
        for (var row = first + crop.RowWidth / 2f; row < last; row += crop.RowWidth)
        {
            plants.Clear();
            for (var step = start + crop.Spacing * _random.Between(0.3f, 0.7f); step < end; step += crop.Spacing)
            {
                var position = across * row + along * step;
                if (shape.ToField(field, position) < 0f && shape.ToEdge(position) < -crop.RowWidth) plants.Add(position);
            }

            if (plants.Count == 0) continue;
            AddSoil(crop, plants[0] - along * crop.Spacing, plants[^1] + along * crop.Spacing, across * (crop.RowWidth / 2f));
            var tone = _random.Between(0.95f, 1.05f);
            foreach (var position in plants)
                AddPlant(crop, OnGround(position + across * _random.Between(-0.1f, 0.1f)), along, across, tone * _random.Between(0.94f, 1.06f));
        }
    }

    private void AddSoil(LandCrop crop, Vector3 from, Vector3 to, Vector3 half)
    {
        var soil = new LandPaint(LandMaterial.Soil, crop.Soil);
        var pieces = (int)MathF.Ceiling(Vector3.Distance(from, to) / 2.5f);
        for (var i = 0; i < pieces; i++)
        {
            var (a, b) = (Vector3.Lerp(from, to, i / (float)pieces), Vector3.Lerp(from, to, (i + 1f) / pieces));
            target.AddFacet(soil, Vectors.Up, OnGround(a - half), OnGround(a + half), OnGround(b + half), OnGround(b - half));
        }
    }

    // Two rings and a tip. Grain is a pointed sheaf; other crops are mounds with smooth normals.
    private void AddPlant(LandCrop crop, Vector3 position, Vector3 along, Vector3 across, float tone)
    {
        // Widely spaced plants show their silhouette, so they get more sides; the others merge into a hedge.
        var standsApart = crop.Spacing >= crop.RowWidth;
        var (sides, length) = standsApart ? (6, crop.RowWidth * 0.42f) : (4, crop.Spacing * 0.66f);
        var height = crop.Height * _random.Between(0.82f, 1.15f);
        var paint = new LandPaint(LandMaterial.Matte, crop.Color).Times(tone);
        var stalk = crop.Leaves is { } leaves ? new LandPaint(LandMaterial.Matte, leaves) : paint.Tinted(0.8f, 0.74f, 0.66f);
        var (shoulder, lean) = crop.IsGrain ? (0.62f, 0.25f) : (0.68f, 0.05f);
        var tip = target.Add(position + Vectors.Up * height + along * _random.Between(-lean, lean), Vectors.Up, paint.Times(1.08f));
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
            var (foot, nextFoot) = (tip + 1 + i * 2, tip + 1 + (i + 1) % sides * 2);
            target.AddQuad(foot, nextFoot, nextFoot + 1, foot + 1);
            target.AddTriangle(foot + 1, nextFoot + 1, tip);
        }
    }

    private Vector3 OnGround(Vector3 position) => position with { Y = ground.HeightAt(position.X, position.Z) + SoilLift };
}
