/*
 * Lays out a town from a theme, a quality and a seed. The constructor picks the streets and then
 * calls Build, which draws random places beside them, drops those that are not free and gives the
 * others a model and a heading. Streets must be set before Build runs, since both the drawing and
 * the test of a place read it. All draws come from one seeded generator, so adding, removing or
 * reordering a draw changes the towns of existing seeds.
 */
using System.Numerics;

namespace Korvex.DesignPainter;

/// <summary>One design: streets lined with houses. Higher quality means more houses, more kinds and more decoration.</summary>
internal sealed class Town
{
    public const float HalfWidth = 46;
    public const float HalfDepth = 38;

    private const float ToStreet = 12f;

    /// <summary>Placed at most once per town.</summary>
    private static readonly string[] _landmarks = ["Lighthouse", "Church", "Chapel", "CastleTower", "Windmill", "TownHall", "Hotel", "School", "Cinema", "Silos"];

    /// <summary>Each street extends past the edge of the land; a second street branches off the first.</summary>
    private static readonly Vector2[][][] _layouts =
    [
        [[new(-70, -3), new(-30, 1), new(0, -2), new(30, 3), new(70, 0)]],
        [[new(-70, 4), new(-25, 0), new(5, 3), new(35, -2), new(70, -4)], [new(-8, 1.7f), new(-9, 14), new(-13, 30), new(-14, 60)]],
        [[new(-70, -8), new(-30, -4), new(0, 2), new(30, 6), new(70, 8)], [new(10, 3.6f), new(11, 16), new(8, 30), new(8, 60)]],
        [[new(-70, 2), new(-28, -3), new(0, 0), new(28, -2), new(70, 5)], [new(20, -1.8f), new(22, 12), new(27, 30), new(29, 60)]],
    ];

    private readonly Theme _theme;
    private readonly Random _random;

    public Town(Theme theme, float quality, int seed)
    {
        (_theme, Quality, _random) = (theme, quality, new Random(seed));
        // Below a quality of 0.45 only the first two layouts are used: seed 3 gives layout 1 at
        // quality 0.3, but layout 3 at 0.6.
        Streets = _layouts[seed % (quality < 0.45f ? 2 : _layouts.Length)];
        Build();
    }

    public float Quality { get; }

    public Vector2[][] Streets { get; }

    /// <summary>
    /// Doubles as the list of occupied places for IsFree, and its count decides which model comes
    /// next.
    /// </summary>
    public List<(string Model, Vector2 At, float Heading)> Houses { get; } = [];

    private void Build()
    {
        // A quality of 0.5 asks for 13 houses of up to 7 kinds.
        var wanted = 3 + (int)(Quality * 20);
        var kinds = _theme.Houses.OrderBy(_ => _random.Next()).Take(3 + (int)(Quality * 9)).ToArray();
        // Landmarks are left out here, so they can only come from kinds, where each model is used
        // once.
        var homes = _theme.Houses.Except(_landmarks).OrderBy(_ => _random.Next()).ToArray();
        // The limit on tries ends the search when the land is full; the town then has fewer houses
        // than wanted.
        for (var tries = 0; Houses.Count < wanted && tries < 900; tries++)
        {
            // The first row along the streets fills first; later houses go in a second row.
            var (at, toStreet) = PlaceAt(tries < 500 ? ToStreet : ToStreet * 1.95f);
            if (!IsFree(at)) continue;
            // X comes first, so 0 degrees looks along positive Y and 90 along positive X.
            var heading = MathF.Atan2(toStreet.X, toStreet.Y) * 180 / MathF.PI;
            var model = Houses.Count < kinds.Length ? kinds[Houses.Count] : homes[Houses.Count % homes.Length];
            Houses.Add(($"House_{model}", at, heading));
        }
    }

    private (Vector2 At, Vector2 ToStreet) PlaceAt(float distance)
    {
        var street = Streets[_random.Next(Streets.Length)];
        // The upper bound is exclusive, so part + 1 is still a valid corner.
        var part = _random.Next(street.Length - 1);
        var along = Vector2.Normalize(street[part + 1] - street[part]);
        var side = new Vector2(-along.Y, along.X) * (_random.Next(2) * 2 - 1);
        return (Vector2.Lerp(street[part], street[part + 1], _random.NextSingle()) + side * distance, -side);
    }

    private bool IsFree(Vector2 at) =>
        MathF.Abs(at.X) < HalfWidth - 8 && MathF.Abs(at.Y) < HalfDepth - 7.5f && !IsWater(at)
        && Houses.TrueForAll(house => Vector2.Distance(house.At, at) > 12.6f)
        && Array.TrueForAll(Streets, street => DistanceTo(street, at) > ToStreet - 1.2f);

    /// <summary>Includes a margin for a house's walls beside the bank.</summary>
    private bool IsWater(Vector2 at) =>
        (_theme.HasHarbour && at.Y < -8) || (_theme.Pond is { } pond && Vector2.Distance(at, pond) < 17.5f);

    private static float DistanceTo(Vector2[] street, Vector2 at)
    {
        var nearest = float.MaxValue;
        for (var i = 1; i < street.Length; i++)
        {
            var (from, along) = (street[i - 1], street[i] - street[i - 1]);
            // The clamp keeps the nearest point between the two corners; a place beyond an end is
            // measured from that corner.
            var share = Math.Clamp(Vector2.Dot(at - from, along) / along.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector2.Distance(at, from + along * share));
        }

        return nearest;
    }
}
