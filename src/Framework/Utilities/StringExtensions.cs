namespace Korvex.Quendel.Core.Extensions;

/// <summary>Names as they are written in code, and enumeration members by name.</summary>
public static class StringExtensions
{
    /// <summary>Each word with a capital first letter, joined without spaces. Words stand one space apart.</summary>
    public static string ToCamelCase(this string input) =>
        string.Concat(input.Split(' ').Select(word => word[..1].ToUpper() + word[1..]));

    /// <summary>The member of that name, whatever the case of its letters; the value 0 when there is none.</summary>
    public static T ToEnum<T>(this string value)
        where T : struct, Enum =>
        Enum.TryParse<T>(value, ignoreCase: true, out var member) ? member : default;
}
