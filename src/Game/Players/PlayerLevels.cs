using Nimbral.Common.Balancing.Model.Item.Levelable;

namespace Korvex.Vantor.Global.User.Data;

/// <summary>Accumulates the level costs in the balancing data into each level's starting points.</summary>
public static class PlayerLevels
{
    public static IReadOnlyList<LevelProgressionInfo> Create(ProgressionTableResource table)
    {
        var entries = (table.ProgressionTable ?? []).OrderBy(static entry => entry.Level).ToArray();
        var rows = new List<LevelProgressionInfo> { new(table.StartLevel, 0, entries is [var first, ..] ? CostOf(first) : 0, 0, []) };
        var sum = 0;
        for (var i = 0; i < entries.Length; i++)
        {
            sum += CostOf(entries[i]);
            var next = i + 1 < entries.Length ? sum + CostOf(entries[i + 1]) : sum;
            RewardData[] rewards = [.. (entries[i].Rewards ?? []).Select(static reward => new RewardData(reward.ResourceRef, reward.Quantity))];
            rows.Add(new LevelProgressionInfo(entries[i].Level, sum, next, CostOf(entries[i]), rewards));
        }

        return rows;
    }

    private static int CostOf(ProgressionEntry entry) => entry.Costs is [var cost, ..] ? cost.Quantity : 0;
}
