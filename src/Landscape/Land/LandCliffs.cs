using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Hides the steep ground along the edge of a terrace behind masses of rock of different width.</summary>
internal sealed class LandCliffs
{
    private const float LowestCliff = 2.5f;
    private const float SampleStep = 1.5f;

    // Between the foot of the slope and the rock face in front of it.
    private const float FaceGap = 0.4f;

    // A column this far back is inside the hill.
    private const float Buried = -1f;

    private const float CleftBrightness = 0.75f;

    // How far the layers of rock stand out, bottom up, and where they end as fractions of the height.
    private static readonly float[] _steps = [0.75f, 0.3f, 0f];
    private static readonly float[] _ends = [0.36f, 0.7f, 1f];

    private readonly Random _random = new(31);
    private readonly LandShape _shape;
    private readonly HeightGrid _ground;
    private readonly CliffFace _face;
    private readonly List<CliffColumn> _columns = [];

    public LandCliffs(LandShape shape, LandPalette palette, HeightGrid ground, RockSurface surface)
    {
        _shape = shape;
        _ground = ground;
        _face = new CliffFace(palette, ground, surface, _random);
    }

    private enum Kind
    {
        None,
        Rock,
        Waterfall,
    }

    public void Add(LandLine terrace)
    {
        var slope = FindSlope(terrace);
        var kinds = new Kind[(int)(slope.Line.Length / SampleStep)];
        for (var i = 0; i < kinds.Length; i++) kinds[i] = KindAt(slope, i * SampleStep);

        // A cliff that does not go all round begins after a gap.
        var gap = Array.IndexOf(kinds, Kind.None);
        var start = Math.Max(gap, 0);
        for (int i = start, end; i < start + kinds.Length; i = end)
        {
            var kind = kinds[i % kinds.Length];
            end = i + 1;
            while (end < start + kinds.Length && kinds[end % kinds.Length] == kind) end++;
            if (kind == Kind.None) Finish(slope, isClosed: false);
            else if (kind == Kind.Rock) AddMasses(slope, i * SampleStep, end * SampleStep);
            else AddRockBehindWaterfall(slope, i * SampleStep, end * SampleStep);
        }

        Finish(slope, isClosed: gap < 0);
    }

    private Slope FindSlope(LandLine terrace)
    {
        const float Beside = 3.5f;
        var slope = new Slope(LandShape.Line(terrace, closed: true), 1f, 0f, terrace.Bank);
        var drop = 0f;
        for (var along = 0f; along < slope.Line.Length; along += SampleStep * 2f)
        {
            var (position, right) = slope.At(along);
            drop += HeightAt(position - right * Beside) - HeightAt(position + right * Beside);
        }

        if (drop < 0f) slope = slope with { Side = -1f };

        // The ground blends outside the terrace's line, or inside it if the terrace covers everything outside.
        var (first, downhill) = slope.At(0f);
        var fallsOutward = slope.Line.SignedDistance(first + downhill, out _) < 0f;
        return fallsOutward == terrace.IsOutside ? slope with { Start = -terrace.Bank } : slope;
    }

    private Kind KindAt(Slope slope, float along)
    {
        var (position, _) = slope.At(along);
        if (_shape.ToEdge(position) > 4f) return Kind.None;

        var (foot, top) = HeightsAt(slope, along);
        if (_shape.IsNearWaterAbove(position, 0.3f, foot + LowestCliff)) return Kind.Waterfall;
        return top - foot < LowestCliff ? Kind.None : Kind.Rock;
    }

    private (float Foot, float Top) HeightsAt(Slope slope, float along)
    {
        var (position, downhill) = slope.At(along);
        var below = position + downhill * (slope.Start + slope.Width + 1f);
        var (foot, top) = (HeightAt(below), HeightAt(position + downhill * (slope.Start - 1f)));
        return _shape.WaterLevelNear(below, reach: 1f) is { } level && level < top - 1f ? (MathF.Max(foot, level - 0.3f), top) : (foot, top);
    }

    private void AddMasses(Slope slope, float from, float to)
    {
        // The product makes a few masses much wider than the others.
        var widths = new List<float>();
        for (var sum = 0f; sum < to - from; sum += widths[^1]) widths.Add(_random.Between(2f, 3.7f) * _random.Between(2f, 3.7f));
        var scale = (to - from) / widths.Sum();
        var lean = 0f;
        foreach (var width in widths)
        {
            AddMass(slope, from, width * scale, ref lean);
            from += width * scale;
        }
    }

    /// <param name="lean">The lean of the cleft before the mass, then of the one after it.</param>
    private void AddMass(Slope slope, float from, float width, ref float lean)
    {
        const float Side = 0.45f, Bevel = 1.1f, CornerBevel = 0.5f;
        var corner = width * _random.Between(0.3f, 0.7f);
        var brightness = _random.Between(0.95f, 1.05f);
        var standsOut = _random.Between(0f, 1.2f) * _random.Between(0f, 1.5f);
        var turn = _random.Between(-0.9f, 0.9f);
        var layers = Array.ConvertAll(_steps, step => slope.Width + FaceGap + step + standsOut + _random.Between(-0.1f, 0.3f));
        var bulges = Array.ConvertAll(_steps, _ => _random.Between(0.3f, 1.1f));
        var ends = Array.ConvertAll(_ends, end => end < 1f ? end + _random.Between(-0.08f, 0.08f) : end);
        var hasGrassyLedge = _random.NextSingle() < 0.35f;
        if (hasGrassyLedge) layers[0] += _random.Between(1.3f, 2.1f);

        var (leanBefore, leanAfter) = (lean, _random.Between(-1f, 1f) * MathF.Min(width * 0.2f, 1.6f));
        lean = leanAfter;
        var cleft = slope.Width + FaceGap;
        _columns.Add(ColumnAt(slope, from, [cleft - 0.1f, cleft - 0.5f, cleft - 0.6f], CleftBrightness) with
        {
            Ends = ends,
            Lean = leanBefore,
            HasGrassyLedge = hasGrassyLedge || (_columns.Count > 0 && _columns[^1].HasGrassyLedge),
            IsCleft = true,
        });
        AddColumn(Side, 0f, 0f);
        AddColumn(Bevel, 0.25f, 0.2f);
        AddColumn(corner - CornerBevel, 0.25f, 0.95f);
        AddColumn(corner + CornerBevel, 0.25f, 0.95f);
        AddColumn(width - Bevel, 0.25f, 0.2f);
        AddColumn(width - Side, 0f, 0f);

        void AddColumn(float at, float reach, float bulge)
        {
            var part = at / width;
            var reaches = new float[layers.Length];
            for (var i = 0; i < reaches.Length; i++) reaches[i] = layers[i] + reach + bulges[i] * bulge + turn * (part - 0.5f);
            _columns.Add(ColumnAt(slope, from + at, reaches, brightness) with
            {
                Ends = ends,
                Lean = Floats.Lerp(leanBefore, leanAfter, part),
                HasGrassyLedge = hasGrassyLedge,
            });
        }
    }

    private void AddRockBehindWaterfall(Slope slope, float from, float to)
    {
        // The mass beside it ends at the height of the bank.
        if (_columns.Count > 0)
            _columns.Add(_columns[^1] with { Reach = ReachBehindWaterfall(slope, from), Brightness = CleftBrightness, IsCleft = true });
        for (var along = from + 0.5f; along < to; along += SampleStep)
            _columns.Add(ColumnAt(slope, along, ReachBehindWaterfall(slope, along), CleftBrightness) with { IsWet = true });
    }

    // The water falls from the shore of the lower water, which need not follow the terrace.
    private float[] ReachBehindWaterfall(Slope slope, float along)
    {
        var (position, downhill) = slope.At(along);
        var highest = HeightsAt(slope, along).Foot + LowestCliff;
        var shore = 0f;
        while (shore < slope.Width + 2f && !_shape.IsInWaterBelow(position + downhill * (slope.Start + shore), highest)) shore += 0.2f;
        return [shore - 0.4f, shore - 0.7f, shore - 1.2f];
    }

    private CliffColumn ColumnAt(Slope slope, float along, float[] reach, float brightness)
    {
        var (position, downhill) = slope.At(along);
        var (foot, top) = HeightsAt(slope, along);
        return new CliffColumn(position + downhill * slope.Start, downhill, foot, top) { Reach = reach, Ends = _ends, Brightness = brightness };
    }

    private void Finish(Slope slope, bool isClosed)
    {
        if (_columns.Count == 0) return;

        if (isClosed)
        {
            _columns[0] = _columns[0] with { HasGrassyLedge = _columns[0].HasGrassyLedge || _columns[^1].HasGrassyLedge };
            _columns.Add(_columns[0]);
        }
        else
        {
            // The ends turn back into the hill.
            float[] reach = [Buried, Buried, Buried];
            _columns.Insert(0, _columns[0] with { Reach = reach, Top = _columns[0].Top - 0.4f });
            _columns.Add(_columns[^1] with { Reach = reach, Top = _columns[^1].Top - 0.4f });
        }

        if (slope.Side < 0f) _columns.Reverse();
        _face.Add(_columns, isClosed);
        _columns.Clear();
    }

    private float HeightAt(Vector3 position) => _ground.HeightAt(position.X, position.Z);

    /// <summary>The steep ground along a terrace's line.</summary>
    /// <param name="Side">1 if it drops to the right of the line, -1 if to the left.</param>
    /// <param name="Start">The distance downhill from the line at which it begins to drop.</param>
    private sealed record Slope(Spline Line, float Side, float Start, float Width)
    {
        public (Vector3 Position, Vector3 Downhill) At(float along)
        {
            var t = along / Line.Length % 1f;
            return (Line.PositionAt(t), Vectors.Normalize(Vector3.Cross(Vectors.Up, Line.TangentAt(t))) * Side);
        }
    }
}
