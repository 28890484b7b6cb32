/*
 * Holds the land's border as a closed polygon and answers how far a place is from it and which
 * points lie along it. The constructor fixes the direction of the corners, and Walk relies on that
 * to tell outside from inside.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>The closed line at which the land is cut off.</summary>
public sealed class GroundOutline
{
    private readonly Vector2[] _corners;

    /// <param name="corners">In either direction; kept counter-clockwise as seen on a map (x right, z up).</param>
    public GroundOutline(IReadOnlyList<Vector2> corners)
    {
        _corners = [.. corners];
        var area = 0f;
        for (var i = 0; i < _corners.Length; i++)
        {
            var (a, b) = (_corners[i], _corners[(i + 1) % _corners.Length]);
            // Sums twice the signed area, which is negative for clockwise corners.
            area += a.X * b.Y - b.X * a.Y;
            Min = Vector2.Min(Min, a);
            Max = Vector2.Max(Max, a);
        }

        if (area < 0) Array.Reverse(_corners);
    }

    public Vector2 Min { get; } = new(float.MaxValue);

    public Vector2 Max { get; } = new(float.MinValue);

    public static GroundOutline Rectangle(Vector2 size, float radius)
    {
        const int Steps = 12;
        var corners = new List<Vector2>();
        // Centres of the corner arcs. The radius must not exceed half the shorter side, or they
        // change sides.
        var inner = size / 2 - new Vector2(radius);
        foreach (var (x, y, start) in (ReadOnlySpan<(int, int, float)>)[(1, -1, -90), (1, 1, 0), (-1, 1, 90), (-1, -1, 180)])
            for (var i = 0; i <= Steps; i++)
            {
                var angle = float.DegreesToRadians(start + 90f * i / Steps);
                corners.Add(inner * new Vector2(x, y) + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius);
            }

        return new GroundOutline(corners);
    }

    /// <summary>Metres to the line; negative on the land.</summary>
    public float Distance(Vector2 from)
    {
        var best = float.MaxValue;
        var isInside = false;
        for (int i = 0, j = _corners.Length - 1; i < _corners.Length; j = i++)
        {
            var (a, b) = (_corners[i], _corners[j]);
            var along = b - a;
            var to = from - a;
            var t = Math.Clamp(Vector2.Dot(to, along) / MathF.Max(1e-8f, along.LengthSquared()), 0, 1);
            best = MathF.Min(best, (to - along * t).LengthSquared());
            // Counts the edges crossed by a ray towards larger x; an odd number means inside. The
            // first test also rules out level edges, so the division is never by zero.
            if (a.Y > from.Y != b.Y > from.Y && from.X < (b.X - a.X) * (from.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
        }

        return isInside ? -MathF.Sqrt(best) : MathF.Sqrt(best);
    }

    /// <summary>Points along the line at even steps, each with the direction away from the land; moved outwards by a distance.</summary>
    public List<(Vector2 Position, Vector2 Outward)> Walk(float step, float outwards = 0)
    {
        var raw = new List<Vector2>();
        for (var i = 0; i < _corners.Length; i++)
        {
            var (a, b) = (_corners[i], _corners[(i + 1) % _corners.Length]);
            // A side of 1.3 with step 0.5 gets 3 pieces of 0.43. Its end point is left to the next
            // side.
            var pieces = Math.Max(1, (int)MathF.Round(Vector2.Distance(a, b) / step));
            for (var k = 0; k < pieces; k++)
            {
                var point = Vector2.Lerp(a, b, k / (float)pieces);
                // Drops points that crowd the last one kept, as on finely divided round corners.
                // The check after the loop does the same where the line closes.
                if (raw.Count == 0 || Vector2.Distance(raw[^1], point) > step * 0.4f) raw.Add(point);
            }
        }

        if (raw.Count > 1 && Vector2.Distance(raw[^1], raw[0]) < step * 0.4f) raw.RemoveAt(raw.Count - 1);
        var result = new List<(Vector2, Vector2)>(raw.Count);
        for (var i = 0; i < raw.Count; i++)
        {
            var along = Vectors.Normalize(raw[(i + 1) % raw.Count] - raw[(i + raw.Count - 1) % raw.Count]);
            // A quarter turn clockwise: along the lower side, (1, 0) becomes (0, -1), away from
            // the land.
            var outward = new Vector2(along.Y, -along.X);
            result.Add((raw[i] + outward * outwards, outward));
        }

        return result;
    }
}
