namespace Korvex.Quendel.Core.Extensions;

/// <summary>Converts strings to identifiers and enum values. Not used by the game.</summary>
public static class StringExtensions
{
    /// <summary>Capitalizes each word and removes the spaces. Expects single spaces between words.</summary>
    public static string ToCamelCase(this string input) =>
        string.Concat(input.Split(' ').Select(word => word[..1].ToUpper() + word[1..]));

    /// <summary>Parses an enum member, ignoring case; returns 0 when there is no match.</summary>
    public static T ToEnum<T>(this string value)
        where T : struct, Enum =>
        Enum.TryParse<T>(value, ignoreCase: true, out var member) ? member : default;
}
