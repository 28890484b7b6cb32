namespace Korvex.Vantor.Global.User.Data;

/// <summary>A player's public profile.</summary>
/// <param name="LevelProgression">How far the player is in the level, in points.</param>
/// <param name="NextLevelRequirement">The points of the whole level; null at the highest one.</param>
/// <param name="WithSubmissionsMetaData">Null when the backend sent none.</param>
public readonly record struct UserMetaData(
    string? UserName,
    DateTime AccountCreationTime,
    string? ClubId,
    string? ClubName,
    ClubRole ClubRole,
    int Level,
    int LevelProgression,
    int? NextLevelRequirement,
    UsersWithSubmissionsMetaData? WithSubmissionsMetaData)
{
    /// <summary>Exceeds 1 when the points already suffice for the next level.</summary>
    public float GetLevelProgressPercentageUncapped() =>
        NextLevelRequirement is { } requirement ? (float)LevelProgression / requirement : 1;

    public float GetLevelProgressPercentageCapped() => Math.Clamp(GetLevelProgressPercentageUncapped(), 0, 1);
}
