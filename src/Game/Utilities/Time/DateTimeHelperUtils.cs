using Korvex.Library.Utils;

namespace Korvex.Vantor.Utilities;

/// <summary>UTC times and whole Unix seconds. Not used by the game.</summary>
public static class DateTimeHelperUtils
{
    public static DateTime GetNow() => DateTimeHelper.GetNow();

    public static TimeSpan GetElapsedTime(DateTime startTime) => DateTimeHelper.GetElapsedTime(startTime);

    public static DateTime GetFutureTime(TimeSpan delay) => DateTimeHelper.GetFutureTime(delay);

    public static long GetCurrentUnixTimestamp() => DateTimeHelper.GetCurrentUnixTimestampInSeconds();

    /// <summary>The time is treated as UTC regardless of its Kind.</summary>
    public static long GetTimestampFromDateTime(DateTime time) => DateTimeHelper.GetUnixTimestampFromDateTimeInSeconds(time);
}
