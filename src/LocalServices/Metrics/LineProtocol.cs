using System.Globalization;

namespace Korvex.LocalServices.Metrics;

/// <summary>Checks lines of the form "measurement,tag=value field=value timestamp". Tags and timestamp are optional.</summary>
internal static class LineProtocol
{
    /// <summary>Null for a valid line.</summary>
    public static string? FindFault(string line)
    {
        var at = 0;
        if (ReadName(", ") == 0) return "missing measurement";
        while (Skip(','))
        {
            if (ReadName("=, ") == 0 || !Skip('=') || ReadName("=, ") == 0) return "invalid tag";
        }

        if (!Skip(' ')) return "missing fields";
        do
        {
            if (ReadName("=, ") == 0 || !Skip('=')) return "invalid field";
            var start = at;
            var isValid = Skip('"') ? ReadName("\"") >= 0 && Skip('"') : ReadName(", ") > 0 && IsLiteral(line[start..at]);
            if (!isValid) return "invalid field value";
        }
        while (Skip(','));

        return at == line.Length || (Skip(' ') && IsInteger(line[at..])) ? null : "invalid timestamp";

        // Advances to the next unescaped delimiter and returns the distance.
        int ReadName(string delimiters)
        {
            var start = at;
            while (at < line.Length && !delimiters.Contains(line[at])) at += line[at] == '\\' && at + 1 < line.Length ? 2 : 1;
            return at - start;
        }

        bool Skip(char expected)
        {
            if (at == line.Length || line[at] != expected) return false;
            at++;
            return true;
        }
    }

    private static bool IsLiteral(string text) =>
        text is "t" or "T" or "true" or "True" or "TRUE" or "f" or "F" or "false" or "False" or "FALSE" ||
        (text[^1] == 'i' && IsInteger(text[..^1])) ||
        (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number));

    private static bool IsInteger(string text) => long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _);
}
