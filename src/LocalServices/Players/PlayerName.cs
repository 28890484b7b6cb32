using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Players;

/// <summary>The rule for names. They need not be unique.</summary>
internal static class PlayerName
{
    /// <summary>The name without blanks around it, when it may be used.</summary>
    public static string Check(string? name)
    {
        var trimmed = name?.Trim() ?? "";
        return trimmed.Length is >= 4 and <= 30 && trimmed.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == ' ')
            ? trimmed
            : throw KnownErrors.General.InvalidInput("A name has 4 to 30 letters, digits and blanks");
    }
}
