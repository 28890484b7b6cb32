using System.Numerics;

namespace Korvex.Engine;

/// <summary>Answers for the land that a plan describes.</summary>
public sealed class PlannedGround : IGround
{
    /// <summary>From the middle of a street: the asphalt's end, the kerb's and the pavement's.</summary>
    public const float Asphalt = 4.5f;
    public const float Kerb = 4.9f;
    public const float Pavement = 6.9f;

    private const float Far = 99;

    private readonly GroundPlan _plan;

    public PlannedGround(GroundPlan plan)
    {
        _plan = plan;
        Outline = plan.Outline.Count > 2 ? new GroundOutline(plan.Outline) : GroundOutline.Rectangle(plan.Size, plan.CornerRadius);
        Streets = [.. plan.Streets.Where(static s => s.Points.Count > 1).Select(static s => new GroundLine(s.Points))];
        Paths = [.. plan.Paths.Where(static p => p.Points.Count > 1).Select(static p => (new GroundLine(p.Points, 0.7f), p.Width))];
    }

    public GroundOutline Outline { get; }

    /// <summary>The main street first.</summary>
    public IReadOnlyList<GroundLine> Streets { get; }

    public IReadOnlyList<(GroundLine Line, float Width)> Paths { get; }

    public Season Season => _plan.Season;

    public float WaterLevel => -0.85f;

    public float Height(Vector2 at)
    {
        var water = Water(at);
        var height = 0.35f * (GroundNoise.At(at * 0.06f, 3) - 0.5f);
        foreach (var hill in _plan.Hills)
            height += hill.Height * MathF.Exp(-(at - hill.Center).LengthSquared() / (2 * hill.Spread * hill.Spread));
        return height * Floats.SmoothStep(0, 9, water) - 2.6f * (1 - Floats.SmoothStep(-3.2f, 2.4f, water));
    }

    public float Water(Vector2 at)
    {
        if (_plan.Pools.Count == 0) return Far;
        var distance = Far;
        for (var i = 0; i < _plan.Pools.Count; i++)
        {
            var pool = _plan.Pools[i];
            var own = Vector2.Distance(at, pool.Center) - pool.Radius;
            distance = i == 0 ? own : Merge(distance, own, 8);
        }

        return distance + (GroundNoise.At(at * 0.12f) - 0.5f) * 2;
    }

    /// <summary>Where a side street meets the main one the corner is rounded, on its own side only.</summary>
    public float Street(Vector2 at)
    {
        if (Streets.Count == 0) return Far;
        var distance = Streets[0].DistanceTo(at, out var isLeft);
        for (var i = 1; i < Streets.Count; i++)
        {
            Streets[0].DistanceTo(Streets[i].Middle, out var startsLeft);
            if (isLeft == startsLeft || distance > 9) distance = Merge(distance, Streets[i].DistanceTo(at, out _), 8);
        }

        return distance;
    }

    /// <summary>Metres to the nearest square; negative on it.</summary>
    public float Square(Vector2 at)
    {
        const float Radius = 2;
        var distance = Far;
        foreach (var square in _plan.Squares)
        {
            var to = Vector2.Abs(at - square.Center) - square.Size / 2 + new Vector2(Radius);
            var own = Vector2.Max(to, Vector2.Zero).Length() + MathF.Min(MathF.Max(to.X, to.Y), 0) - Radius;
            distance = MathF.Min(distance, own);
        }

        return distance;
    }

    /// <summary>Metres to the rim of the nearest path; negative on it.</summary>
    public float Path(Vector2 at)
    {
        var distance = Far;
        foreach (var (line, width) in Paths) distance = MathF.Min(distance, line.DistanceTo(at, out _) - width / 2);
        return distance;
    }

    public Vector3 Normal(Vector2 at)
    {
        const float Step = 0.6f;
        var (x, z) = (new Vector2(Step, 0), new Vector2(0, Step));
        return Vector3.Normalize(new Vector3(Height(at - x) - Height(at + x), 2 * Step, Height(at - z) - Height(at + z)));
    }

    /// <summary>The nearer of two distances, with a rounded corner where they are equal.</summary>
    private static float Merge(float a, float b, float radius)
    {
        var overlap = MathF.Max(radius - MathF.Abs(a - b), 0) / radius;
        return MathF.Min(a, b) - overlap * overlap * radius * 0.25f;
    }
}
