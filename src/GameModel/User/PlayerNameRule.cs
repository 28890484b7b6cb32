namespace Vantor.Common.User;

/// <summary>What a player name may be. The game checks it while the player types, and the backend again.</summary>
public static class PlayerNameRule
{
    public const int MinLength = 4;
    public const int MaxLength = 30;

    public static bool IsAllowed(char character) => char.IsAsciiLetterOrDigit(character) || character == ' ';
}
