namespace Korvex.Vantor.Global.User.Data;

/// <summary>Stores which user a developer is impersonating; no id means none.</summary>
public sealed class CheatLoggedInUserData
{
    public string? UserId { get; set; }
}
