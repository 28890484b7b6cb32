using System.Globalization;

namespace Nimbral.Common;

/// <summary>
/// Substitutes values into route templates. Every value is escaped as one segment, so that a player's name can never reach
/// another route.
/// </summary>
public static class RouteValues
{
    /// <summary>Replaces the placeholder wherever it occurs.</summary>
    public static string With(this string route, string placeholder, string value) =>
        route.Replace(placeholder, Segment(value), StringComparison.Ordinal);

    public static string With(this string route, string placeholder, INimbralParam value) =>
        route.With(placeholder, value.ToNimbralString());

    public static string With(this string route, string placeholder, long value) =>
        route.With(placeholder, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Replaces the placeholder with several "/"-separated segments.</summary>
    public static string WithPath(this string route, string placeholder, string path) =>
        route.Replace(placeholder, string.Join('/', path.Split('/').Select(Segment)), StringComparison.Ordinal);

    /// <summary>Intervals of 100 ns since 1601-01-01 UTC. A time of unspecified kind counts as UTC.</summary>
    public static long FileTime(DateTime time) => time.ToFileTimeUtc();

    private static string Segment(string value)
    {
        ArgumentException.ThrowIfNullOrEmpty(value);

        // Escaping leaves dots unchanged, and HTTP clients resolve these two segments before sending.
        if (value is "." or "..")
            throw new ArgumentException($"'{value}' is not a valid path segment", nameof(value));

        return Uri.EscapeDataString(value);
    }
}
