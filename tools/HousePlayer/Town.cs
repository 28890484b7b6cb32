using System.Numerics;
using Korvex.Engine;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.ChallengeRequirements.Data;

namespace Korvex.HousePlayer;

/// <summary>Builds one design: the roads and features of its quarters, the houses along all roads, and the planting.</summary>
internal sealed class Town
{
    /// <summary>A plot whose centre is closer than this to the main street's centre line stands on that street.</summary>
    private const float HighStreetDepth = 13;

    private readonly TestBoard _board;
    private readonly DesignOrder _order;
    private readonly ChallengeProgressDataReader _progress = TestBoard.Reader<ChallengeProgressDataReader>();

    public Town(TestBoard board, DesignOrder order)
    {
        _board = board;
        _order = order;
        GlobalRandom.SetSeed(order.Seed);
        Random = new Random(order.Seed);
        Builder = new Builder(board);
        Gardener = new Gardener(board);
        var street = Land.FindStreet(Builder.Roads) ?? DrawMainStreet();
        Land = new Land(street, Builder.Roads);
        Sites = new Sites(Builder, Land);
        Style = Style.All[(order.Rank + order.Land * 2) % Style.All.Length].Limited(1 + (int)(Care * 9));
    }

    public Random Random { get; }

    public Builder Builder { get; }

    public Gardener Gardener { get; }

    public Land Land { get; }

    public Sites Sites { get; }

    public Style Style { get; }

    /// <summary>How much work goes into the town: 0 for a quality of 0.2 or less, 1 from 0.85.</summary>
    public float Care => Math.Clamp((_order.Quality - 0.2f) / 0.65f, 0, 1);

    public string Summary =>
        $"quality {_order.Quality:0.00}, {Builder.Placed.Count} structures of {Builder.Placed.DistinctBy(static placed => placed.Kind).Count()} kinds, "
        + $"{Builder.Roads.Count} roads, {BoardBrushing.Props.Count} plants";

    private int Minimum => _progress.GetTotalStructuresAmountProgress()?.TotalAmount ?? 0;

    public void Build()
    {
        var quarters = Layout.Of(_order).DrawQuarters(this, isMirrored: (_order.Land + _order.Rank) % 2 == 1);
        foreach (var quarter in quarters) quarter.Build();
        PlaceLandmarks();
        MeetRequirements();
        BuildHouses();
        if (Care > 0.65f) FillGaps();
        Furnish();
        foreach (var quarter in quarters) quarter.Plant();
        new Planting(this).Plant();

        // Lets the last structure finish its drop.
        _board.Host.Run(10, 0.1f);
    }

    /// <summary>Why the game would not accept the design, and any broken invariants.</summary>
    public IEnumerable<string> Faults() => _progress.GetRequirementProgress()
        .Where(static requirement => !requirement.ProgressMet)
        .Select(static requirement => $"a requirement of type {requirement.ChallengeRequirementType} is not met")
        .Concat(_board.NetworkFaults())
        .Concat(_board.Errors);

    public float Between(float least, float most) => float.Lerp(least, most, Random.NextSingle());

    /// <summary>Through the middle of the land, or else wherever there is room for a plainer or shorter street.</summary>
    private CentreLine DrawMainStreet()
    {
        var area = Land.Extents;
        var (bend, slant) = (Between(-7, 7) * Care, Between(-5, 5));
        var courses =
            from length in (float[])[1, 0.75f, 0.5f]
            from curvature in (float[])[1, 0]
            from along in (float[])[0, length - 1, 1 - length]
            from i in Enumerable.Range(0, (int)area.Height / 2)
            let north = i % 2 == 0 ? i : -i - 1
            select Enumerable.Range(0, 21).Select(static i => i / 10f - 1).Select(t => area.Center + new Vector2(
                (along + t * length) * (area.XMax - area.XMin - 13) / 2, curvature * (slant * t + bend * (t * t - 0.4f)) - 3 + north));
        return courses.Any(course => Builder.TryDraw("Street", [.. course])) && Land.FindStreet(Builder.Roads) is { } street
            ? street
            : throw new InvalidOperationException("There is no room for a main street.");
    }

    /// <summary>At the back, where they hide nothing and stand against the sky.</summary>
    private void PlaceLandmarks()
    {
        var missing = Style.Landmarks.Take((int)(Care * 2.4f + 0.65f)).Where(kind => Builder.Placed.All(placed => placed.Kind != kind));
        foreach (var kind in missing.ToList())
        {
            foreach (var share in (float[])[Between(0.1f, 0.9f), 0.15f, 0.85f, 0.5f])
            {
                if (Sites.PlaceNear(kind, Land.At(Land.AlongStreet(share), 32), range: 24)) break;
            }
        }
    }

    /// <summary>Builds the kinds that the challenge asks for by name or by tag.</summary>
    private void MeetRequirements()
    {
        foreach (var requirement in _progress.GetRequirementProgress().Skip(1).Reverse().ToList())
        {
            var kinds = Matching(Style.Homes.Concat(Style.Shops).Concat(Style.All.SelectMany(static style => style.Homes.Concat(style.Shops))));
            if (kinds.Count == 0) kinds = Matching(Builder.KindsForSale);

            // A building that is asked for by name gets a place on the main street.
            var north = requirement.ChallengeRequirementType == ChallengeRequirementType.Structures ? 10 : -25;
            for (var i = 0; kinds.Count > 0 && i < requirement.TotalAmount && _progress.UpdateProgress(requirement) is { ProgressMet: false }; i++)
                Sites.PlaceNear(kinds[i % kinds.Count], Land.At(Land.AlongStreet(Between(0.2f, 0.8f)), north), range: 90);

            List<string> Matching(IEnumerable<string> names) =>
                [.. names.Where(kind => requirement.FilterDefinition.Matches(BoardBrushing.Kind(kind))).Take(2)];
        }
    }

    private void BuildHouses()
    {
        var limit = Care > 0.6f ? int.MaxValue : Builder.Placed.Count(static placed => placed.Plot.HalfSize.X <= 2)
            + (int)float.Lerp(Minimum + 1, MathF.Max(Minimum * 1.7f, 24), Care / 0.6f);
        var (west, east) = (Land.AlongStreet(0.5f - 0.4f * Care), Land.AlongStreet(0.5f + 0.4f * Care));
        var looseness = 9 * (1 - Care);
        string[] highStreet = [.. Style.Terraces.Take(4), .. Style.Shops.Take(2), .. Style.Terraces.Skip(2), .. Style.Shops.Skip(2)];
        if (Care > 0.15f)
        {
            Sites.Line(highStreet, plot => Land.NorthOfStreet(plot.Centre) is > 0 and < HighStreetDepth && plot.Front.Y < -0.8f
                && plot.Centre.X > west && plot.Centre.X < east, limit: limit);
        }

        Sites.Line(Style.Homes, plot => Land.NorthOfStreet(plot.Centre) > 0, gap: Between(0.5f, 1) * looseness, limit);
        Sites.Line(Style.Homes, static _ => true, gap: 1.5f + Between(0.5f, 1) * looseness, limit);
        if (Care > 0.5f) Sites.Line(Style.Terraces, plot => Land.NorthOfStreet(plot.Centre) > 0, limit: limit);

        // A beginner's town that is still too small gets the rest anywhere.
        Sites.Line(Style.Homes, static _ => true, limit: Minimum);
        Sites.Line(["GabledHouse", "CornerShop"], static _ => true, limit: Minimum);
        for (var i = 0; i < 200 && Builder.Placed.Count < Minimum; i++)
            Sites.TryPlace(Style.Homes[i % Style.Homes.Length], Land.At(Land.AlongStreet(Between(0, 1)), Between(-45, 45)));
        if (Builder.Placed.Count < Minimum) Sites.Fill(Style.Homes, gap: 0, reach: 200, count: Minimum - Builder.Placed.Count);
    }

    /// <summary>Cottages that stand back from the roads, then what belongs in their gardens.</summary>
    private void FillGaps()
    {
        Sites.Fill(Style.Homes, gap: float.Lerp(9, 2.5f, Care), reach: 6 + 16 * Care, count: (int)(Care * Care * 12));
        string[] garden = ["Greenhouse", "VegetablePatch", "DuckPond", "Playground", "VegetablePatch", "FlowerBed", "Well"];
        Sites.Fill(garden, gap: 1.5f, reach: 30, count: (int)(Care * 5));
    }

    /// <summary>Lamps and benches in the gaps along the roads.</summary>
    private void Furnish()
    {
        if (Care < 0.45f) return;
        Sites.Line(
            ["StreetLamp", "FlowerBed", "StreetLamp", "Bench", "BusStop", "StreetLamp", "Well"], static _ => true, gap: 14,
            limit: Builder.Placed.Count + (int)(Care * Care * 12));
    }
}
