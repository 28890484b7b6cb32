using System.Text;

namespace Korvex.Library.Utils;

/// <summary>Durations as text and small string tools.</summary>
public static class StringHelper
{
    private const char Zero = '0';

    private static readonly Dictionary<TimeFormat, string> _timeFormatToString = new()
    {
        [TimeFormat.HoursMinutes] = "h:mm",
        [TimeFormat.HoursMinutesSeconds] = "h:mm:ss",
        [TimeFormat.MinutesSeconds] = "m:ss",
        [TimeFormat.DaysHours] = "d:h",
    };

    /// <summary>The units that a formatted duration shows.</summary>
    public enum TimeFormat
    {
        HoursMinutes = 0,
        HoursMinutesSeconds = 1,
        MinutesSeconds = 2,
        DaysHours = 3,
    }

    /// <summary>
    /// Formats the duration as a date and time: 12-hour clock, so zero hours shows as 12, and days counted from 1.
    /// </summary>
    public static string GetFormattedTime(long milliseconds, TimeFormat format)
    {
        var text = DateTime.MinValue.AddMilliseconds(Math.Abs(milliseconds)).ToString(_timeFormatToString[format]);
        return milliseconds < 0 ? "-" + text : text;
    }

    /// <summary>Replaces every non-digit character with a zero.</summary>
    public static string ConvertCharactersToNumbers(string? source)
    {
        if (string.IsNullOrEmpty(source)) return "";

        var numbers = new StringBuilder(source.Length);
        foreach (var character in source) numbers.Append(char.IsDigit(character) ? character : Zero);
        return numbers.ToString();
    }

    /// <summary>0 for a character without a numeric value.</summary>
    public static int CharToInt(char input) => Convert.ToInt32(Math.Max(0, char.GetNumericValue(input)));

    public static string UppercaseFirst(string? s) => string.IsNullOrEmpty(s) ? "" : char.ToUpper(s[0]) + s[1..];

    /// <summary>The non-empty strings; null when there are none.</summary>
    public static List<string>? CreateList(params string?[] strings)
    {
        var filled = strings.Where(text => !string.IsNullOrEmpty(text)).Select(text => text!).ToList();
        return filled.Count > 0 ? filled : null;
    }

    /// <summary>"a, b and c".</summary>
    public static string JoinStringsWithSeparators(
        string[]? strings, string intermediateSeparator, string finalSeparator) => strings switch
        {
            null or [] => "",
            [var only] => only,
            [.. var first, var last] => string.Join(intermediateSeparator, first) + finalSeparator + last,
        };
}
