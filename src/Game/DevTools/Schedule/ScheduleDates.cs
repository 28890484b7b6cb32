using System.Globalization;

namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>The schedule editor's dates: fixed formats in the device's time zone.</summary>
internal static class ScheduleDates
{
    public const string DateFormat = "dd/MM/yyyy";
    public const string TimeFormat = "HH:mm";

    private const string FullFormat = $"{DateFormat} {TimeFormat}";

    public static string FormatNow(string format) => Time.Provider.GetLocalNow().ToString(format, CultureInfo.InvariantCulture);

    public static string Format(long? unixMilliseconds) => unixMilliseconds is { } time
        ? TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(time), Time.Provider.LocalTimeZone).ToString(FullFormat, CultureInfo.InvariantCulture)
        : "";

    /// <exception cref="FormatException">The text is not a date followed by a time.</exception>
    public static DateTimeOffset Parse(string text)
    {
        var local = DateTime.ParseExact(text, FullFormat, CultureInfo.InvariantCulture, DateTimeStyles.AllowWhiteSpaces);
        return new DateTimeOffset(local, Time.Provider.LocalTimeZone.GetUtcOffset(local));
    }
}
