namespace Korvex.Vantor.Global.User.Data;

/// <summary>Remembers that a developer plays as somebody else; without an id nobody does.</summary>
public sealed class CheatLoggedInUserData
{
    public string? UserId { get; set; }
}
