/*
 * Builds rock out of flat facets: crags at random steps along a cliff line, and cone-shaped peaks
 * made of rings. AddCliff probes the terrain on both sides of the line to size its crags, while
 * AddPeak computes a grid of points before it joins them. Both send their points through
 * ClampToLand, which holds the rock within the outline. The variation comes from one random
 * generator with a fixed seed, so the order of calls and draws decides the shapes, and one extra
 * draw changes all that follow.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds the faceted rock of a land: crags along its cliffs, and peaks.</summary>
internal sealed class LandRocks(LandShape shape, LandPalette palette, HeightGrid ground, MeshBuffer target)
{
    private const float CragSpacing = 3.7f;
    private const float LowestCliff = 2.5f;

    // Per layer of a crag, bottom up: its top as a fraction of the height, its radius there, and its brightness.
    private static readonly (float Height, float Radius, float Tone)[] _strata = [(0.3f, 1.12f, 0.84f), (0.62f, 1.02f, 0.96f), (1f, 0.92f, 1.05f)];

    // Per ring of a peak: radius and height as fractions of the total.
    private static readonly Vector2[] _slope =
        [new(1.05f, -0.08f), new(0.8f, 0.17f), new(0.62f, 0.36f), new(0.45f, 0.53f), new(0.3f, 0.7f), new(0.15f, 0.86f), new(0f, 1f)];

    private readonly Random _random = new(31);
    private readonly LandPaint _rock = new(LandMaterial.Matte, palette.Rock);
    private readonly LandPaint _grass = new(LandMaterial.Grass, palette.Grass);
    private readonly LandPaint _turf = new(LandMaterial.Matte, palette.Turf);
    private readonly LandPaint _snow = new(LandMaterial.Matte, palette.Snow);

    /// <summary>Hides the steep terrain along a line behind columns of rock, leaving gaps for waterfalls.</summary>
    public void AddCliff(Spline line)
    {
        for (var along = 0f; along < line.Length; along += CragSpacing * _random.Between(0.8f, 1.2f))
        {
            var position = line.PositionAt(along / line.Length);
            var downhill = Vectors.Normalize(Vector3.Cross(Vectors.Up, line.TangentAtDistance(along)));
            var (foot, top) = (HeightAt(position + downhill * 3.5f), HeightAt(position - downhill * 3.5f));
            // The line's direction alone does not tell which side is lower, so the two heights
            // decide, and the line may run either way.
            if (foot > top)
            {
                (foot, top) = (top, foot);
                downhill = -downhill;
            }

            var isWaterfall = shape.IsNearWaterAbove(position, reach: 2f, foot + LowestCliff * 2f);
            // ToEdge is negative on the land, so this also skips places less than 2 from its edge.
            if (top - foot < LowestCliff || shape.ToEdge(position) > -2f || isWaterfall) continue;

            var centre = position + downhill * _random.Between(-0.5f, 0.7f);
            AddCrag(centre, _random.Between(2.5f, 3.3f), foot - 1f, top + _random.Between(-0.5f, 0.3f), isGrassy: true);
            // Up to half of the crags get a lower one in front: with the foot at 10 and the top at
            // 20, it reaches 13 to 17.
            var buttress = centre + downhill * _random.Between(2f, 3f);
            if (_random.NextSingle() < 0.5f && shape.ToEdge(buttress) < -3f)
                AddCrag(buttress, _random.Between(1.5f, 2.3f), foot - 1f, Floats.Lerp(foot, top, _random.Between(0.3f, 0.7f)), _random.Next(3) == 0);
        }
    }

    /// <summary>A cone of ridges and gullies, cut off at the edge of the land.</summary>
    public void AddPeak(LandPeak peak)
    {
        const int Sectors = 14;
        var rings = new Vector3[_slope.Length, Sectors];
        var turn = _random.Between(0f, MathF.Tau);
        for (var sector = 0; sector < Sectors; sector++)
        {
            // Even sectors are ridges and odd ones gullies. Sectors must be even, or two ridges
            // would meet where the ring closes.
            var ridge = sector % 2 == 0 ? _random.Between(1f, 1.2f) : _random.Between(0.72f, 0.9f);
            for (var ring = 0; ring < _slope.Length; ring++)
            {
                // Two neighbours move at most 0.6 of a sector towards each other, so they keep
                // their order around the ring.
                var angle = turn + (sector + _random.Between(-0.3f, 0.3f)) * MathF.Tau / Sectors;
                var position = peak.Summit + Direction(angle) * (peak.Radius * _slope[ring].X * ridge * _random.Between(0.92f, 1.08f));
                // The last ring has radius 0 and no height jitter, so its points all meet at the
                // summit.
                position.Y = peak.Summit.Y * (_slope[ring].Y + (_slope[ring].X > 0f ? _random.Between(-0.045f, 0.045f) : 0f));
                rings[ring, sector] = ClampToLand(position);
            }
        }

        for (var ring = 0; ring + 1 < _slope.Length; ring++)
        {
            for (var sector = 0; sector < Sectors; sector++)
            {
                var next = (sector + 1) % Sectors;
                AddSlope(peak, rings[ring, sector], rings[ring, next], rings[ring + 1, next]);
                AddSlope(peak, rings[ring, sector], rings[ring + 1, next], rings[ring + 1, sector]);
            }
        }
    }

    private static Vector3 Direction(float angle) => new(MathF.Cos(angle), 0f, MathF.Sin(angle));

    private void AddSlope(LandPeak peak, Vector3 a, Vector3 b, Vector3 c)
    {
        var middle = (a + b + c) / 3f;
        // Measured from a point deep below the summit, so that it leans upwards as well as
        // outwards.
        var outward = middle - (peak.Summit with { Y = -peak.Radius });
        // The random shift of up to 2.2 makes the snow's edge ragged. Snow takes precedence over
        // pasture.
        var isSnow = middle.Y + _random.Between(-2.2f, 2.2f) > palette.SnowLine;
        var isPasture = middle.Y < HeightAt(middle) + 3f && Facets.NormalOf(a, b, c, outward).Y > 0.6f;
        target.AddFacet(isSnow ? _snow : isPasture ? _turf : _rock.Times(_random.Between(0.9f, 1.06f)), outward, a, b, c);
    }

    private void AddCrag(Vector3 centre, float radius, float foot, float top, bool isGrassy)
    {
        const int Sides = 5;
        const float Turf = 0.55f;
        var turn = _random.Between(0f, MathF.Tau);
        // All rings scale the same spokes, so their corners line up from foot to top.
        var spokes = new Vector3[Sides];
        for (var i = 0; i < Sides; i++)
            spokes[i] = Direction(turn + (i + _random.Between(-0.2f, 0.2f)) * MathF.Tau / Sides) * (radius * _random.Between(0.85f, 1.1f));

        var rock = _rock.Times(_random.Between(0.93f, 1.05f));
        // Leaves 0.55 for the band of turf. The rock's top ring varies by up to 0.15, so it stays
        // below the turf's edge.
        var rockTop = isGrassy ? top - Turf : top;
        var below = Ring(foot, 1.3f, 0f);
        foreach (var (height, width, tone) in _strata)
            Band(rock.Times(tone), Ring(Floats.Lerp(foot, rockTop, height), width, height < 1f ? 0.6f : 0.15f));
        if (isGrassy) Band(_turf, Ring(top, 0.84f, 0f));
        // Band has left the topmost ring in below, which is why the layers must be added bottom
        // up. Five corners give three triangles.
        for (var i = 2; i < Sides; i++)
            target.AddFacet(isGrassy ? _grass : rock.Times(1.08f), Vectors.Up, below[0], below[i - 1], below[i]);

        Vector3[] Ring(float height, float width, float roughness) => Array.ConvertAll(spokes, spoke => ClampToLand(
            (centre + spoke * (width + _random.Between(-0.15f, 0.15f) * roughness)) with { Y = height + _random.Between(-1f, 1f) * roughness }));

        void Band(LandPaint paint, Vector3[] above)
        {
            for (var i = 0; i < Sides; i++)
            {
                var next = (i + 1) % Sides;
                target.AddFacet(paint, spokes[i] + spokes[next], below[i], below[next], above[next], above[i]);
            }

            below = above;
        }
    }

    /// <summary>
    /// Moves a point that is off the land, or within 0.3 of its edge, to 0.3 inside the nearest
    /// edge point and keeps its height, so protruding rock is flattened along the edge. The outline
    /// must run so that the cross product of up and its tangent points inland.
    /// </summary>
    private Vector3 ClampToLand(Vector3 position)
    {
        if (shape.Outline.SignedDistance(position, out var edge) > 0.3f) return position;
        var inward = Vectors.Normalize(Vector3.Cross(Vectors.Up, shape.Outline.TangentAt(shape.Outline.Nearest(edge, out _))));
        return (edge + inward * 0.3f) with { Y = position.Y };
    }

    private float HeightAt(Vector3 position) => ground.HeightAt(position.X, position.Z);
}
