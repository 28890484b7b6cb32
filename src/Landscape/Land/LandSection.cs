/*
 * Walks once round the land's outline and hangs a vertical wall of coloured quads from it, showing
 * what lies under the surface at each place. Build first samples the outline into posts, which
 * hold the position, outward direction and feature distances that the later steps need, then joins
 * neighbouring posts into pieces. Each piece gets its water, paving or sand first, and LayEarth
 * fills the rest down to a flat base. Everything is added to the mesh buffer given to the
 * constructor.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Builds the cut edge of a piece of land as a true cross-section: asphalt over gravel, water over sand, turf over layers of
/// earth.
/// </summary>
internal sealed class LandSection
{
    /// <summary>The depth of the cut below the land's level.</summary>
    public const float Depth = 9.5f;

    private const float Step = 0.5f;

    // The number of steps merged into one piece where the edge is uniform.
    private const int LongPiece = 4;

    // How far the turf overhangs the edge, and how far it hangs down.
    private const float TurfLip = 0.18f;
    private const float TurfDrop = 0.12f;

    /// <summary>
    /// Depth is how far a layer's top lies below the land's level, and Wave how far it sways from
    /// there. Entries must run from shallow to deep, because the top of each is the foot of the one
    /// before. The turf has no entry.
    /// </summary>
    private static readonly (float Depth, float Wave, LandPaint Paint)[] _earth =
    [
        (1.05f, 0.35f, new(LandMaterial.Soil, "#8A5F45")),
        (2.7f, 0.6f, new(LandMaterial.Soil, "#A87450")),
        (5f, 0.8f, new(LandMaterial.Soil, "#C08C62")),
        (7.4f, 0.5f, new(LandMaterial.Soil, "#9C8B80")),
    ];

    private static readonly LandPaint _gravel = new(LandMaterial.Matte, "#D8C6A6");
    private static readonly LandPaint _tar = new(LandMaterial.Matte, "#6A6870");
    private static readonly LandPaint _slabs = new(LandMaterial.Matte, "#EFE4D2");
    private static readonly LandPaint _sand = new(LandMaterial.Matte, "#EAD8AE");
    private static readonly LandPaint _brim = new(LandMaterial.Matte, "#E4F7F2");

    private readonly LandShape _shape;
    private readonly LandPalette _palette;
    private readonly LandPaint _shallow;
    private readonly LandPaint _deep;
    private readonly float _level;
    private readonly MeshBuffer _target;

    public LandSection(LandShape shape, LandPalette palette, MeshBuffer target)
    {
        _shape = shape;
        _palette = palette;
        _shallow = new LandPaint(LandMaterial.Matte, palette.Water).Tinted(1.59f, 1.26f, 1.2f);
        _deep = new LandPaint(LandMaterial.Matte, palette.Water).Tinted(0.7f, 0.86f, 0.93f);
        _level = shape.Plan.Level;
        _target = target;
    }

    public void Build()
    {
        var posts = PlacePosts();
        // A merged piece may end at the first post but not pass it: with 10 posts, one starting at
        // 6 can span 6 to 0, while pieces starting at 7 or later are single. The modulo closes the
        // ring.
        for (int i = 0, next; i < posts.Length; i = next)
        {
            next = i + LongPiece <= posts.Length && IsPlain(posts, i) ? i + LongPiece : i + 1;
            BuildPiece(posts[i], posts[next % posts.Length]);
        }

        ScatterStones(posts);
    }

    // True away from streets, shores and quays, where the edge is straight and level enough to merge without a gap.
    private static bool IsPlain(Post[] posts, int first)
    {
        var (from, to) = (posts[first], posts[(first + LongPiece) % posts.Length]);
        // Both end posts are tested too. The 0.04 is measured in three dimensions, so a bump in
        // the ground prevents merging just as a bend in the outline does.
        for (var i = 0; i <= LongPiece; i++)
        {
            var post = posts[(first + i) % posts.Length];
            var isBusy = post.ToStreet < StreetSection.Pavement + Step || post.ToWater is > -3f and < 3.5f || MathF.Abs(post.ToQuay) < 4f;
            if (isBusy || Vector3.Distance(post.Position, Vector3.Lerp(from.Position, to.Position, i / (float)LongPiece)) > 0.04f) return false;
        }

        return true;
    }

    private Post[] PlacePosts()
    {
        // Rounding down makes the spacing slightly longer than Step: an outline of 101.3 gives 202
        // posts about 0.501 apart.
        var posts = new Post[Math.Max((int)(_shape.Outline.Length / Step), 3)];
        for (var i = 0; i < posts.Length; i++)
        {
            var (position, outward) = RoundedPolygon.Sample(_shape.Outline, i, posts.Length);
            position.Y = Ground.HeightAt(position);

            // The terrain drops some distance past a quay's wall, which would be visible in the cross-section.
            var toQuay = _shape.ToQuay(position);
            if (toQuay < 0f) position.Y = MathF.Min(position.Y, _shape.WaterLevelAt(position) - 0.9f);
            // ToWater receives the distance to the edge of the grass, not to the waterline, so the
            // top of a beach already counts as the water's edge in later tests.
            posts[i] = new Post(position, outward, _shape.ToSand(position), _shape.ToStreet(position), toQuay);
        }

        return posts;
    }

    private void BuildPiece(in Post a, in Post b)
    {
        var toStreet = (a.ToStreet + b.ToStreet) * 0.5f;
        var waterLevel = _shape.WaterLevelAt(a.Position);
        // Both posts must lie below the surface, or the water's quad would be upside down at the
        // higher one. Without any water the level is -10,000, so nothing is wet.
        var isWet = MathF.Min(a.ToWater, b.ToWater) < 1.2f && MathF.Max(a.Position.Y, b.Position.Y) < waterLevel;

        // The thickness of whatever covers the earth.
        var cover = 0f;
        if (isWet)
        {
            Band(a, b, waterLevel, a.Position.Y, waterLevel, b.Position.Y, _shallow, _deep, 0.02f);
            Band(a, b, waterLevel + 0.02f, waterLevel - 0.16f, waterLevel + 0.02f, waterLevel - 0.16f, _brim, _brim, 0.05f);
        }

        // A street wins over a quay or beach at the same place. Only paving sets the cover; sand
        // leaves it at 0 and stands in front of the turf and earth, which are still drawn.
        if (toStreet < StreetSection.Pavement)
        {
            cover = toStreet < StreetSection.Asphalt
                ? Pave(a, b, StreetSection.AsphaltLift, 0.55f, _tar)
                : Pave(a, b, StreetSection.PavementLift, 0.4f, _slabs);
        }
        else if (!isWet && MathF.Max(a.ToQuay, b.ToQuay) is >= 0f and < LandSurfaces.QuayWidth)
        {
            cover = Pave(a, b, LandSurfaces.SquareLift, 0.5f, _slabs);
        }
        else if (MathF.Min(a.ToWater, b.ToWater) < 3.2f)
        {
            // Sand is 1.11 thick up to 0.4 from the water, 0.56 at 1.6 and 0.01 from 2.8 on. Its
            // offset of 0.19 just clears the turf's lip of 0.18.
            var sandA = 1.1f * Shore(a.ToWater) + 0.01f;
            var sandB = 1.1f * Shore(b.ToWater) + 0.01f;
            Band(a, b, a.Position.Y, a.Position.Y - sandA, b.Position.Y, b.Position.Y - sandB, _sand, _sand.Times(0.94f), TurfLip + 0.01f);
        }

        LayEarth(a, b, cover, isWet);
    }

    /// <summary>
    /// Returns how far the paving and gravel reach below the ground. The gravel's foot is measured
    /// from the raised top, hence the subtraction: quay slabs span +0.3 to -0.2, gravel continues
    /// to -0.95, and the result is 0.95.
    /// </summary>
    private float Pave(in Post a, in Post b, float lift, float thickness, LandPaint paint)
    {
        const float GravelFoot = 1.25f;
        float topA = a.Position.Y + lift, topB = b.Position.Y + lift;
        Band(a, b, topA, topA - thickness, topB, topB - thickness, paint, paint.Times(0.95f), 0f);
        Band(a, b, topA - thickness, topA - GravelFoot, topB - thickness, topB - GravelFoot, _gravel, _gravel.Times(0.95f), 0f);
        return GravelFoot - lift;
    }

    private void LayEarth(in Post a, in Post b, float cover, bool isWet)
    {
        // Where a cliff is cut, rock covers the earth.
        var along = (b.Position - a.Position) with { Y = 0f };
        var isSteep = MathF.Abs(a.Position.Y - b.Position.Y) > along.Length();
        var turf = isSteep ? RockLayers.PaintsOf(_palette)[0] : new LandPaint(LandMaterial.Matte, _palette.Turf);
        if (cover == 0f && !isWet)
        {
            BendTurf(a, b, turf.Times(1.08f));
            // The bent turf already hangs down this far, so the vertical band starts at its lower
            // edge.
            cover = TurfDrop;
        }

        float limitA = a.Position.Y - cover, limitB = b.Position.Y - cover;
        float topA = a.Position.Y, topB = b.Position.Y;
        // Each round fills from the last foot to the next, turf first. On level ground without
        // sway, a cover of 0.12 gives turf from -0.12 to -1.05, then earth to -2.7.
        for (var layer = 0; layer <= _earth.Length; layer++)
        {
            var footA = TopOf(layer, a);
            var footB = TopOf(layer, b);
            // The limit keeps layers out of the cover, and below the ground where a computed top
            // is higher, as in a deep river bed. Raising the start to the foot leaves a swallowed
            // layer without height; it is skipped if that holds at both posts.
            var (fromA, fromB) = (MathF.Max(MathF.Min(topA, limitA), footA), MathF.Max(MathF.Min(topB, limitB), footB));
            if (fromA > footA || fromB > footB)
            {
                var paint = layer == 0 ? turf : _earth[layer - 1].Paint;
                Band(a, b, fromA, footA, fromB, footB, paint, paint.Times(0.93f), layer == 0 ? TurfLip : 0f);
            }

            (topA, topB) = (footA, footB);
        }
    }

    // The layers follow the surface, less closely with increasing depth.
    private float TopOf(int layer, in Post post)
    {
        if (layer == _earth.Length) return _level - Depth;

        var (depth, wave, _) = _earth[layer];
        var bend = Noise.At(new Vector3(post.Position.X * 0.16f, (layer + 1) * 7.7f, post.Position.Z * 0.16f)) * 2f - 1f;
        // The layers keep 78, 56, 34 and 12 percent of the ground's rise. At 5 above the level and
        // without sway, the first top is at 3.9 - 1.05 = 2.85, the last at 0.6 - 7.4 = -6.8.
        var rise = (post.Position.Y - _level) * MathF.Max(0f, 1f - 0.22f * (layer + 1));
        return _level + rise - depth - bend * wave;
    }

    private void BendTurf(in Post a, in Post b, LandPaint paint)
    {
        // The lower edge matches the top of LayEarth's turf band, so no gap shows. The tilted
        // normals there shade the lip as if it were round.
        _target.AddQuad(
            Corner(a, -0.3f, 0.02f, Vectors.Up), Corner(b, -0.3f, 0.02f, Vectors.Up),
            Corner(b, TurfLip, -TurfDrop, b.Outward + Vectors.Up * 1.6f), Corner(a, TurfLip, -TurfDrop, a.Outward + Vectors.Up * 1.6f));

        int Corner(in Post post, float out_, float up, Vector3 normal) => _target.Add(
            post.Position + post.Outward * out_ + Vectors.Up * up, Vectors.Normalize(normal), paint.Color, (float)paint.Material);
    }

    /// <summary>
    /// Heights are absolute, and the two colours blend from top to foot. A larger outward offset
    /// puts a band in front of another.
    /// </summary>
    private void Band(
        in Post a, in Post b, float topA, float footA, float topB, float footB, LandPaint above, LandPaint below, float outward)
    {
        _target.AddQuad(Corner(a, topA, above), Corner(b, topB, above), Corner(b, footB, below), Corner(a, footA, below));

        int Corner(in Post post, float height, LandPaint paint) => _target.Add(
            (post.Position + post.Outward * outward) with { Y = height }, post.Outward, paint.Color, (float)paint.Material);
    }

    private void ScatterStones(Post[] posts)
    {
        ReadOnlySpan<string> colors = ["#CDBFAE", "#B7A594", "#DCC9AC"];
        var random = new Random(77);
        for (var i = posts.Length / 9; i > 0; i--)
        {
            var post = posts[random.Next(posts.Length)];
            var position = post.Position with { Y = _level - 2.2f - random.NextSingle() * 6.4f };
            var size = 0.24f + random.NextSingle() * 0.36f;
            var color = Color.Parse(colors[random.Next(colors.Length)]);
            // Tested after all random draws, so a rejected stone doesn't change the ones that
            // follow. The fixed seed gives the same land the same stones.
            if (post.ToWater > 3f && position.Y < post.Position.Y - 1.5f)
                Pebble.Add(_target, position, new Vector3(size, size * 0.7f, size), color);
        }
    }

    private static float Shore(float toWater) => Floats.SmoothStep(Floats.Clamp01((2.8f - toWater) / 2.4f));

    private readonly record struct Post(Vector3 Position, Vector3 Outward, float ToWater, float ToStreet, float ToQuay);
}
