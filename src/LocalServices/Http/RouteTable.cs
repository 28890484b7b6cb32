using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Http;

/// <summary>An endpoint that a <see cref="RouteTable{TRoute}"/> matches requests against.</summary>
internal interface IEndpoint
{
    string Method { get; }

    string Template { get; }
}

/// <summary>
/// Matches a path to its route. Each segment is decoded once, so that an encoded "/" stays inside its value and cannot reach
/// another route.
/// </summary>
internal sealed class RouteTable<TRoute>
    where TRoute : IEndpoint
{
    private readonly List<(TRoute Route, string[] Segments)> _routes;

    public RouteTable(IEnumerable<TRoute> routes) =>
        // A literal segment wins over a placeholder: "challenge/cheat/..." over "challenge/{eventId}/...".
        _routes = [.. routes.Select(route => (route, route.Template.Split('/'))).OrderBy(entry => entry.Item2.Count(IsPlaceholder))];

    /// <param name="values">The decoded values of the route's placeholders.</param>
    public TRoute Find(string method, string path, Dictionary<string, string> values)
    {
        var segments = path.Split('/');
        for (var i = 0; i < segments.Length; i++)
        {
            segments[i] = Uri.UnescapeDataString(segments[i]);
            if (segments[i] is "" or "." or "..") throw KnownErrors.General.NotFound;
        }

        var pathMatches = false;
        foreach (var (route, template) in _routes)
        {
            if (!Matches(template, segments)) continue;

            pathMatches = true;
            if (route.Method != method) continue;

            Fill(template, segments, values);
            return route;
        }

        throw pathMatches ? new NimbralException(1, 405, "Method not allowed") : KnownErrors.General.NotFound;
    }

    private static bool Matches(string[] template, string[] segments)
    {
        if (template.Length > segments.Length || (template.Length < segments.Length && !IsCatchAll(template[^1])))
            return false;

        for (var i = 0; i < template.Length; i++)
        {
            if (!IsPlaceholder(template[i]) && template[i] != segments[i]) return false;
        }

        return true;
    }

    private static void Fill(string[] template, string[] segments, Dictionary<string, string> values)
    {
        for (var i = 0; i < template.Length; i++)
        {
            if (IsCatchAll(template[i]))
                values[template[i][2..^1]] = string.Join('/', segments[i..]);
            else if (IsPlaceholder(template[i]))
                values[template[i][1..^1]] = segments[i];
        }
    }

    private static bool IsPlaceholder(string segment) => segment[0] == '{';

    private static bool IsCatchAll(string segment) => segment.StartsWith("{*", StringComparison.Ordinal);
}
