using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Players;

/// <summary>Validates player names. They need not be unique.</summary>
internal static class PlayerName
{
    /// <summary>Returns the trimmed name, or throws if it is invalid.</summary>
    public static string Check(string? name)
    {
        var trimmed = name?.Trim() ?? "";
        return trimmed.Length is >= 4 and <= 30 && trimmed.All(character => char.IsAsciiLetterOrDigit(character) || character == ' ')
            ? trimmed
            : throw KnownErrors.General.InvalidInput("A name must be 4 to 30 letters, digits or spaces");
    }
}
