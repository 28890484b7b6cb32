namespace Korvex.Vantor.Global.User.Data;

/// <summary>A level of the player.</summary>
/// <param name="Level">The level number.</param>
/// <param name="FromAccountValue">The points at which it begins.</param>
/// <param name="ToToAccountValue">The points at which the next one begins.</param>
/// <param name="Cost">The points between the level before and this one.</param>
/// <param name="Rewards">The rewards for reaching it.</param>
public sealed record LevelProgressionInfo(
    int Level, int FromAccountValue, int ToToAccountValue, int Cost, IReadOnlyList<RewardData> Rewards)
{
    public bool IsLast => ToToAccountValue == FromAccountValue;
}
