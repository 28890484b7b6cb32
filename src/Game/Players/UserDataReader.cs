using System.Diagnostics.CodeAnalysis;

namespace Korvex.Vantor.Global.User.Data;

/// <summary>Reads the local user and cached data of other players.</summary>
public sealed class UserDataReader(TransientUserData data) : IDataReader
{
    public string? GetLoggedInUserId() => data.UserId;

    public string? GetLoggedInUserName() => data.Name;

    /// <summary>Checks only that a name is set.</summary>
    public bool IsLoggedIn() => !string.IsNullOrEmpty(data.Name);

    public bool IsNewUser() => data.IsNewUser;

    /// <summary>Null when this player has not been fetched.</summary>
    public UserMetaData? GetUserMetaData(string? userId) =>
        userId is not null && data.UserMeta.TryGetValue(userId, out var entry) ? entry.MetaData : null;

    public UserMetaData? GetCurrentUserMetaData() => GetUserMetaData(data.UserId);

    /// <summary>In seconds since the game started; 0 for an unknown player.</summary>
    public float GetMetaDataUpdatedTime(string userId) => data.UserMeta.GetValueOrDefault(userId).UpdateTime;

    public bool IsProgressionTableInitialized() => data.ProgressionData is not null;

    public IReadOnlyList<LevelProgressionInfo>? GetLevelProgressionData() => data.ProgressionData;

    public bool TryGetProgressionInfoForLevel(int level, [NotNullWhen(true)] out LevelProgressionInfo? info)
    {
        info = data.LevelToProgressionDataDict?.GetValueOrDefault(level);
        return info is not null;
    }

    /// <summary>0 while there are no levels.</summary>
    public int GetStartLevel() => data.ProgressionData is [var first, ..] ? first.Level : 0;
}
