using Nimbral.Common.Exceptions;
using Vantor.Common.User;

namespace Korvex.LocalServices.Players;

/// <summary>Validates player names. They need not be unique.</summary>
internal static class PlayerName
{
    /// <summary>Returns the trimmed name, or throws if it is invalid.</summary>
    public static string Check(string? name)
    {
        var trimmed = name?.Trim() ?? "";
        return trimmed.Length is >= PlayerNameRule.MinLength and <= PlayerNameRule.MaxLength && trimmed.All(PlayerNameRule.IsAllowed)
            ? trimmed
            : throw KnownErrors.General.InvalidInput($"A name must be {PlayerNameRule.MinLength} to {PlayerNameRule.MaxLength} letters, digits or spaces");
    }
}
