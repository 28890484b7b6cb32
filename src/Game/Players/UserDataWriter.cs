namespace Korvex.Vantor.Global.User.Data;

/// <summary>Writes user data; only the service holds it. Individual values can be set only for cached players.</summary>
public sealed class UserDataWriter(TransientUserData data) : IDataWriter
{
    public void SetLoggedInUserName(string? name) => data.Name = name;

    public void SetLoggedInUserId(string? userId) => data.UserId = userId;

    public void SetIsNewUser(bool isNewUser) => data.IsNewUser = isNewUser;

    public void SetUserMetaData(string userId, UserMetaData metaData, float updateTime) => data.UserMeta[userId] = (metaData, updateTime);

    public void SetMetaDataUserName(string userId, string? name) => Change(userId, known => known with { UserName = name });

    public void SetUserMetaDataLevel(string userId, int level) => Change(userId, known => known with { Level = level });

    public void SetUserMetaDataLevelProgression(string userId, int progression) =>
        Change(userId, known => known with { LevelProgression = progression });

    public void SetNextLevelRequirement(string userId, int? requirement) =>
        Change(userId, known => known with { NextLevelRequirement = requirement });

    /// <summary>For duplicate levels, as when the balancing also lists the start level, lookups use the first row.</summary>
    public void SetProgressionData(IReadOnlyList<LevelProgressionInfo> rows) =>
        (data.ProgressionData, data.LevelToProgressionDataDict) =
        (rows, rows.DistinctBy(static row => row.Level).ToDictionary(static row => row.Level));

    private void Change(string userId, Func<UserMetaData, UserMetaData> change)
    {
        var (metaData, updateTime) = data.UserMeta[userId];
        data.UserMeta[userId] = (change(metaData), updateTime);
    }
}
