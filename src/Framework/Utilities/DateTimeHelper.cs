using Korvex.Engine;

namespace Korvex.Library.Utils;

/// <summary>UTC times and Unix timestamps by the clock of the running game.</summary>
public static class DateTimeHelper
{
    public static readonly DateTime MinUnixDateTime = DateTime.UnixEpoch;

    public static DateTime GetNow() => EngineHost.IsRunning ? Time.UtcNow : DateTime.UtcNow;

    public static TimeSpan GetElapsedTime(DateTime startTime) => GetNow() - startTime;

    public static DateTime GetFutureTime(TimeSpan delay) => GetNow() + delay;

    /// <summary>The time is treated as UTC regardless of its Kind.</summary>
    public static long GetUnixTimestampFromDateTimeInSeconds(DateTime time) =>
        (time - MinUnixDateTime).Ticks / TimeSpan.TicksPerSecond;

    /// <inheritdoc cref="GetUnixTimestampFromDateTimeInSeconds"/>
    public static long GetUnixTimestampFromDateTimeInMilliseconds(DateTime time) =>
        (time - MinUnixDateTime).Ticks / TimeSpan.TicksPerMillisecond;

    public static long GetCurrentUnixTimestampInSeconds() => GetUnixTimestampFromDateTimeInSeconds(GetNow());

    public static long GetCurrentUnixTimestampInMilliseconds() => GetUnixTimestampFromDateTimeInMilliseconds(GetNow());
}
