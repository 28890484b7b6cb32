using System.Collections.Concurrent;
using System.Text;
using NLog;
using NLog.LayoutRenderers;

namespace Korvex.Vantor.System.Logging;

/// <summary>Renders only the class part of a logger's name; used in layouts as "short-logger-name".</summary>
[LayoutRenderer(Token)]
public sealed class ShortLoggerNameLayoutRenderer : LayoutRenderer
{
    public const string Token = "short-logger-name";

    private static readonly ConcurrentDictionary<string, string> _shortNames = new();

    public static string? ShortName(string? loggerName) =>
        loggerName is null ? null : _shortNames.GetOrAdd(loggerName, static name =>
        {
            // A generic class's name is followed by its type arguments.
            var own = name.Split('`')[0];
            return own[(own.LastIndexOf('.') + 1)..];
        });

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(ShortName(logEvent.LoggerName));
}
