using System.Numerics;

namespace Korvex.HousePlayer;

/// <summary>Plants what the quarters have left: clumps of trees with lawns between them, and bushes and flowers by the houses.</summary>
internal sealed class Planting(Town town)
{
    private const float Spacing = 5;

    /// <summary>A tree this close in front of a house would hide it from the camera.</summary>
    private const float SightLine = 5;

    private static readonly Vector2 _awayFromCamera = new(-0.4f, 0.92f);

    public void Plant()
    {
        var spots = FreeSpots();
        PlantTrees(spots);
        var besideHouses = spots.FindAll(spot => town.Builder.Plots.Any(plot => plot.DistanceTo(spot) < 4)
            || town.Builder.Roads.Any(road => road.DistanceTo(spot) < road.HalfWidth + 3));
        Scatter("Bushes", besideHouses, share: 0.35f * town.Care, ticks: 1);
        Scatter("Flowers", besideHouses, share: 0.4f * town.Care * town.Care, ticks: 3);
        Scatter("Flowers", spots, share: 0.16f * town.Care * town.Care, ticks: 5);
    }

    private List<Vector2> FreeSpots()
    {
        var area = Land.Extents;
        var spots = new List<Vector2>();
        for (var z = area.YMin + 2; z < area.YMax; z += Spacing)
        {
            for (var x = area.XMin + 2; x < area.XMax; x += Spacing) spots.Add(new Vector2(x + town.Between(-2, 2), z + town.Between(-2, 2)));
        }

        return spots.FindAll(spot => town.Land.Contains(spot) && town.Gardener.IsFree(spot));
    }

    /// <summary>Each clump is of one brush. A careful player plants more and larger ones.</summary>
    private void PlantTrees(List<Vector2> spots)
    {
        var candidates = spots.FindAll(spot => SuitsTree(spot) && town.Builder.Plots.Any(plot => plot.DistanceTo(spot) < 5 + 7 * town.Care));
        var wanted = (int)(candidates.Count * (0.04f + 0.62f * MathF.Pow(town.Care, 1.5f)));
        for (var clump = 0; wanted > 0 && candidates.Count > 0; clump++)
        {
            var centre = candidates[town.Random.Next(candidates.Count)];
            var radius = 3 + town.Between(2, 7) * town.Care;
            var brush = town.Style.Trees[town.Care < 0.25f || clump % 2 == 0 ? 0 : 1 + clump / 2 % 2];

            // Firs in the foreground would hide the town.
            if (brush == "Firs" && town.Land.NorthOfStreet(centre) < 0 && clump % 4 != 0) brush = clump % 3 == 0 ? "Blossom" : "Trees";
            foreach (var spot in candidates.FindAll(spot => Vector2.Distance(spot, centre) < radius))
            {
                town.Gardener.Dab(brush, spot, ticks: 1 + (int)(town.Care * 3.5f), SuitsTree);
                candidates.Remove(spot);
                wanted--;
            }
        }
    }

    private bool SuitsTree(Vector2 position) => !town.Sites.IsClearing(position)
        && !town.Builder.Plots.Any(plot => plot.Front.Y < -0.5f && plot.DistanceTo(position + _awayFromCamera * SightLine) == 0);

    private void Scatter(string brush, List<Vector2> spots, float share, int ticks)
    {
        foreach (var spot in spots.Where(_ => town.Random.NextSingle() < share)) town.Gardener.Dab(brush, spot, ticks, static _ => true);
    }
}
