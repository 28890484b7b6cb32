using Korvex.Engine;
using NLog;
using NLog.Targets;

namespace Korvex.Quendel.Core.Logging;

/// <summary>Log target for the engine's log, named "EngineConsole" in the log configuration.</summary>
public sealed class EngineConsole : TargetWithLayout
{
    protected override void Write(LogEventInfo logEvent)
    {
        var kind = logEvent.Level switch
        {
            var level when level >= LogLevel.Error => LogKind.Error,
            var level when level == LogLevel.Warn => LogKind.Warning,
            _ => LogKind.Log,
        };
        EngineLog.Write(kind, RenderLogEvent(Layout, logEvent));
    }
}
