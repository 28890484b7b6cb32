namespace Korvex.Vantor.Meta.Leaderboards.Data;

/// <summary>Identifies an entry among all leaderboards, until the next update.</summary>
public readonly record struct LeaderboardEntryId(int Index)
{
    public static readonly LeaderboardEntryId INVALID = new(-1);

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {Index}";
}
