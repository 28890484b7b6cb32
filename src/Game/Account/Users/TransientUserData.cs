namespace Korvex.Vantor.Global.User.Data;

/// <summary>Who plays here, and what is known of other players. Name, id and the new player's mark are also stored.</summary>
public sealed class TransientUserData
{
    /// <summary>Null or empty before the first login.</summary>
    public string? Name { get; set; }

    /// <summary>Null before the first login.</summary>
    public string? UserId { get; set; }

    /// <summary>By the player's id, each with the second at which it came.</summary>
    public Dictionary<string, (UserMetaData MetaData, float UpdateTime)> UserMeta { get; } = [];

    /// <summary>In the order of the levels; null until it is made.</summary>
    public IReadOnlyList<LevelProgressionInfo>? ProgressionData { get; set; }

    public Dictionary<int, LevelProgressionInfo>? LevelToProgressionDataDict { get; set; }

    /// <summary>The account was made on this device just now.</summary>
    public bool IsNewUser { get; set; }
}
