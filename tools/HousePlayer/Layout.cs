using Korvex.HousePlayer.Quarters;

namespace Korvex.HousePlayer;

/// <summary>A street plan: the quarters on each side of the main street.</summary>
internal sealed record Layout(Layout.Stretch[] North, Layout.Stretch[] South)
{
    /// <summary>From the most elaborate to the plainest.</summary>
    private static readonly Layout[] _all =
    [
        new([Of<Square>(0.28f, 0.72f)], [Of<Close>(0, 0.36f), Of<Park>(0.38f, 1)]),
        new([Of<Crescent>(0.1f, 0.9f)], [Of<Park>(0, 0.55f), Of<Close>(0.6f, 1)]),
        new([Of<Square>(0.08f, 0.5f), Of<Close>(0.62f, 1)], [Of<Farm>(0, 0.42f), Of<Crescent>(0.42f, 1)]),
        new([Of<Grid>(0.05f, 0.95f)], [Of<Park>(0.2f, 0.8f)]),
        new([Of<Farm>(0, 0.42f), Of<Crescent>(0.4f, 1)], [Of<Close>(0.05f, 0.4f), Of<Close>(0.5f, 0.9f)]),
        new([Of<Close>(0, 0.35f), Of<Square>(0.45f, 0.9f)], [Of<Loop>(0.1f, 0.8f)]),
        new([Of<Loop>(0.15f, 0.85f)], [Of<Farm>(0.45f, 0.95f)]),
        new([Of<Close>(0.02f, 0.34f), Of<Close>(0.34f, 0.66f), Of<Close>(0.66f, 0.98f)], [Of<Crescent>(0.2f, 0.8f)]),
        new([Of<Grid>(0.05f, 0.95f)], [Of<Grid>(0.2f, 0.95f)]),
        new([Of<Crescent>(0.15f, 0.8f)], [Of<Close>(0.55f, 0.9f)]),
        new([Of<Farm>(0.5f, 0.95f)], [Of<Loop>(0.08f, 0.7f)]),
        new([Of<Close>(0.1f, 0.45f), Of<Close>(0.5f, 0.85f)], []),
        new([Of<Close>(0.2f, 0.6f)], [Of<Close>(0.45f, 0.85f)]),
        new([], []),
    ];

    /// <summary>A lane with a house on it needs this much between the main street and the edge of the land.</summary>
    private const float LeastDepth = 30;

    /// <summary>The two best plans swap from one challenge to the next, so that the winners do not all look alike.</summary>
    public static Layout Of(DesignOrder order) => _all[order.Rank < 2 ? (order.Rank + order.Land) % 2 : Math.Min(order.Rank, _all.Length - 1)];

    /// <summary>
    /// Draws the roads. A quarter that finds no room in its place moves along the street or across it, makes way for a plain lane,
    /// or is left out.
    /// </summary>
    public List<Quarter> DrawQuarters(Town town, bool isMirrored)
    {
        var drawn = new List<Quarter>();
        foreach (var (stretch, side) in North.Select(static stretch => (stretch, 1)).Concat(South.Select(static stretch => (stretch, -1))))
        {
            var grounds = stretch.GroundsOn(town.Land, side, isMirrored)
                .Where(ground => ground.Depth >= LeastDepth && !drawn.Exists(other => other.Ground.Overlaps(ground)));
            var quarter = new[] { stretch.Kind, typeof(Close) }
                .SelectMany(kind => grounds.Select(ground => (Quarter)Activator.CreateInstance(kind, town, ground)!))
                .FirstOrDefault(static quarter => quarter.TryDrawRoads());
            if (quarter is not null) drawn.Add(quarter);
        }

        return drawn;
    }

    private static Stretch Of<T>(float from, float to)
        where T : Quarter => new(typeof(T), from, to);

    /// <summary>A kind of quarter between two shares of the street's length.</summary>
    internal sealed record Stretch(Type Kind, float From, float To)
    {
        private const float Step = 6;

        /// <summary>Enough for each kind of quarter.</summary>
        private const float NarrowHalfWidth = 33;

        /// <summary>The planned ground, then narrower ones by their distance from it.</summary>
        public IEnumerable<Ground> GroundsOn(Land land, int side, bool isMirrored)
        {
            var (from, to) = isMirrored ? (1 - To, 1 - From) : (From, To);
            var planned = new Ground(land, land.AlongStreet(from), land.AlongStreet(to), side);
            var halfWidth = MathF.Min(planned.HalfWidth, NarrowHalfWidth);
            var (west, east) = (land.AlongStreet(0) + halfWidth, land.AlongStreet(1) - halfWidth);
            var others = Enumerable.Range(0, Math.Max(0, (int)((east - west) / Step) + 1)).Select(i => west + i * Step)
                .SelectMany(middle => new[] { (Middle: middle, Side: side), (Middle: middle, Side: -side) })
                .OrderBy(place => MathF.Abs(place.Middle - planned.Middle) + (place.Side == side ? 0 : NarrowHalfWidth))
                .Select(place => new Ground(land, place.Middle - halfWidth, place.Middle + halfWidth, place.Side));
            return others.Prepend(planned);
        }
    }
}
