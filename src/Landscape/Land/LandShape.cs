using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>
/// Distance queries for the features of a <see cref="LandPlan"/>. Distances are negative inside waters, squares and the outline.
/// </summary>
internal sealed class LandShape
{
    public const float Far = 99f;

    /// <summary>The distance from the water at which a street starts rising to its bridge.</summary>
    public const float RampLength = 6.5f;

    private const float BridgeRise = 1.7f;

    // The smoothing distance for the kerbs at a junction.
    private const float JunctionSmoothing = 8f;

    private readonly List<Spline> _streets = [];
    private readonly List<(int Joined, bool IsRight)> _joints = [];
    private readonly List<LandArea> _squares = [];
    private readonly List<LandArea> _fields = [];
    private readonly List<LandArea> _lawns = [];
    private readonly List<LandWater> _waters = [];
    private readonly List<(Spline Line, float Width)> _troddenPaths = [];

    public LandShape(LandPlan plan)
    {
        if (plan.Outline.Count < 3)
            throw new ArgumentException("A piece of land needs an outline of at least three corners.", nameof(plan));

        Plan = plan;
        Outline = RoundedPolygon.Build(plan.Outline, plan.CornerRadius);
        foreach (var water in plan.Waters)
            _waters.Add(new LandWater(water));
        foreach (var square in plan.Squares)
            _squares.Add(new LandArea(RoundedPolygon.Build(square.Points, 1f)));
        foreach (var field in plan.Fields)
            _fields.Add(new LandArea(RoundedPolygon.Build(field.Corners, 1.5f)));
        foreach (var lawn in plan.Lawns)
            _lawns.Add(new LandArea(RoundedPolygon.Build(lawn.Points, 0f)));
        foreach (var path in plan.Paths.Where(static path => path.IsTrodden))
            _troddenPaths.Add((Line(path, closed: false), path.Width));
        foreach (var street in plan.Streets)
            AddStreet(Line(street, closed: false));
    }

    public LandPlan Plan { get; }
    public Spline Outline { get; }
    public IReadOnlyList<Spline> Streets => _streets;
    public IReadOnlyList<LandWater> Waters => _waters;
    public IReadOnlyList<Spline> Shores => _waters.ConvertAll(water => water.Shore);

    public static Spline Line(LandLine authored, bool closed)
    {
        var line = new Spline { Closed = closed };
        foreach (var point in authored.Points)
            line.Add(point);

        // Build the samples now: that is not thread-safe, and the spline is queried in parallel later.
        _ = line.Length;
        return line;
    }

    public float ToEdge(Vector3 point) => -Outline.SignedDistance(point, out _);

    public float ToWater(Vector3 point) => NearestWater(point, isQuay: null, out _);

    /// <summary>The distance to the edge of the grass, which is just above the water or at the top of a beach.</summary>
    public float ToSand(Vector3 point)
    {
        var nearest = Far;
        foreach (var water in _waters)
            nearest = MathF.Min(nearest, water.WithoutBeach(water.DistanceTo(point), point));
        return nearest;
    }

    public float ToQuay(Vector3 point) => NearestWater(point, isQuay: true, out _);

    public float ToSquare(Vector3 point) => ToNearest(_squares, point);

    public float ToLawn(Vector3 point) => ToNearest(_lawns, point);

    /// <summary>How much of the grass trodden paths have worn away: 0 beside them, most along their middle.</summary>
    public float WearAt(Vector3 point)
    {
        const float Most = 0.75f;
        var wear = 0f;
        foreach (var (line, width) in _troddenPaths)
        {
            var fromMiddle = MathF.Abs(line.SignedDistance(point, out _)) / width;
            var edge = 0.3f + 0.2f * Noise.At(point * 0.3f);
            wear = MathF.Max(wear, Most * Floats.SmoothStep(Floats.Clamp01((edge - fromMiddle) / 0.25f)));
        }

        return wear;
    }

    /// <summary>The approximate distance to the foot of the nearest peak.</summary>
    public float ToPeak(Vector3 point)
    {
        var nearest = Far;
        foreach (var peak in Plan.Peaks)
            nearest = MathF.Min(nearest, ((point - peak.Summit) with { Y = 0f }).Length() - peak.Radius * 0.72f);
        return nearest;
    }

    public bool IsNearWaterAbove(Vector3 point, float reach, float height) =>
        _waters.Exists(water => water.Level > height && water.DistanceTo(point) < reach);

    public bool IsInWaterBelow(Vector3 point, float height) =>
        _waters.Exists(water => water.Level < height && water.DistanceTo(point) < 0f);

    public float ToField(Vector3 point) => ToNearest(_fields, point);

    public float ToField(int field, Vector3 point) => _fields[field].DistanceTo(point);

    /// <summary>The level of the nearest water; a very low value if there is none.</summary>
    public float WaterLevelAt(Vector3 point)
    {
        NearestWater(point, isQuay: null, out var water);
        return water?.Level ?? -10_000f;
    }

    /// <summary>The level of the nearest water within reach; null if there is none.</summary>
    public float? WaterLevelNear(Vector3 point, float reach) => NearestWater(point, isQuay: null, out var water) < reach ? water?.Level : null;

    /// <summary>The height of a bridge deck above the terrain at a point; 0 away from bridges.</summary>
    public float BridgeAt(Vector3 point)
    {
        var toWater = NearestWater(point, isQuay: null, out var water);
        if (water == null || toWater > RampLength || ToStreet(point) > StreetSection.Pavement + 2f) return 0f;

        var ramp = Floats.SmoothStep(Floats.Clamp01((RampLength - toWater) / (RampLength + 3f)));
        return water.DepthAt(toWater) + BridgeRise * ramp;
    }

    /// <summary>The first and last distance along a street at which it is at least the inset inside the edge.</summary>
    public (float From, float To) SpanOf(Spline street, float inset)
    {
        const float Step = 0.05f;
        var (from, to) = (0f, street.Length);
        while (from < to && ToEdge(street.PositionAt(from / street.Length)) > -inset) from += Step;
        while (to > from && ToEdge(street.PositionAt(to / street.Length)) > -inset) to -= Step;
        return (from, to);
    }

    /// <summary>The point at which a street joins an earlier one; null if it joins none.</summary>
    public Vector3? JunctionOf(int street) => _joints[street].Joined < 0 ? null : _streets[street][0];

    /// <summary>The distance from the nearest street's centre line, rounded at junctions.</summary>
    public float ToStreet(Vector3 point) => ToStreet(point, includeStored: true);

    /// <summary>The street distance for only those streets that the land mesh draws.</summary>
    public float ToPaintedStreet(Vector3 point) => ToStreet(point, includeStored: false);

    private float ToStreet(Vector3 point, bool includeStored)
    {
        var nearest = Far;
        for (var i = 0; i < _streets.Count; i++)
        {
            if (!includeStored && Plan.Streets[i].IsStored) continue;
            var own = MathF.Abs(_streets[i].SignedDistance(point, out _));
            nearest = RoundsCorner(i, point) ? SmoothMin(nearest, own, JunctionSmoothing) : MathF.Min(nearest, own);
        }

        return nearest;
    }

    private float NearestWater(Vector3 point, bool? isQuay, out LandWater? water)
    {
        var nearest = Far;
        water = null;
        foreach (var candidate in _waters)
        {
            if (isQuay != null && isQuay != candidate.IsQuay) continue;

            var distance = candidate.DistanceTo(point);
            if (distance < nearest) (nearest, water) = (distance, candidate);
        }

        return nearest;
    }

    private static float ToNearest(List<LandArea> areas, Vector3 point)
    {
        var nearest = Far;
        foreach (var area in areas)
            nearest = MathF.Min(nearest, area.DistanceTo(point));
        return nearest;
    }

    private static float SmoothMin(float a, float b, float reach)
    {
        var mixed = MathF.Max(reach - MathF.Abs(a - b), 0f) / reach;
        return MathF.Min(a, b) - mixed * mixed * reach * 0.25f;
    }

    private void AddStreet(Spline street)
    {
        var joined = _streets.FindIndex(other => MathF.Abs(other.SignedDistance(street[0], out _)) < StreetSection.Asphalt);
        _joints.Add(joined < 0
            ? (-1, false)
            : (joined, _streets[joined].SignedDistance(street.PositionAt(0.5f), out _) > 0f));
        _streets.Add(street);
    }

    // The far kerb of the joined street stays straight.
    private bool RoundsCorner(int street, Vector3 point)
    {
        var (joined, isRight) = _joints[street];
        if (joined < 0) return false;

        var distance = _streets[joined].SignedDistance(point, out _);
        return distance > 0f == isRight || MathF.Abs(distance) > StreetSection.Pavement + 2f;
    }
}
