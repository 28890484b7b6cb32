namespace Korvex.Vantor.Global.User.Data;

/// <summary>The local user and cached data of other players. The name, id and new-user flag are also persisted.</summary>
public sealed class TransientUserData
{
    /// <summary>Null or empty before the first login.</summary>
    public string? Name { get; set; }

    /// <summary>Null before the first login.</summary>
    public string? UserId { get; set; }

    /// <summary>Keyed by user id, with the fetch time in seconds.</summary>
    public Dictionary<string, (UserMetaData MetaData, float UpdateTime)> UserMeta { get; } = [];

    /// <summary>Sorted by level; null until built.</summary>
    public IReadOnlyList<LevelProgressionInfo>? ProgressionData { get; set; }

    public Dictionary<int, LevelProgressionInfo>? LevelToProgressionDataDict { get; set; }

    /// <summary>True when the account was just created on this device.</summary>
    public bool IsNewUser { get; set; }

    public void Initialize()
    {
    }
}
