using Korvex.Engine;
using Korvex.Quendel.DevCon;
using NLog;
using NLog.Targets;

namespace Korvex.Quendel.Core.Logging;

/// <summary>
/// Log target for the developer console, named "DevConsole" in the log configuration. Drops messages while there is no
/// console.
/// </summary>
public sealed class DevConsoleTarget : TargetWithLayout
{
    private IDevConsole? _devConsole;

    protected override void Write(LogEventInfo logEvent)
    {
        if (!EngineHost.IsRunning) return;

        var (kind, text) = logEvent.Level switch
        {
            var level when level >= LogLevel.Error && logEvent.Exception is { } exception =>
                (LogKind.Exception, exception.ToString()),
            var level when level >= LogLevel.Error => (LogKind.Error, RenderLogEvent(Layout, logEvent)),
            var level when level == LogLevel.Warn => (LogKind.Warning, RenderLogEvent(Layout, logEvent)),
            _ => (LogKind.Log, RenderLogEvent(Layout, logEvent)),
        };

        // Any thread may log, but the console is a part of the user interface.
        var mainThread = EngineHost.Current.MainThread;
        if (mainThread.IsCurrent) Show(kind, text);
        else mainThread.Post(() => Show(kind, text));
    }

    private void Show(LogKind kind, string text)
    {
        // A soft reset destroys the console and creates a new one.
        if (EngineObject.IsMissing(_devConsole) && !QuendelContainer.TryGet<IDevConsole>(out _devConsole)) return;
        _devConsole?.LogMessage(kind, text);
    }
}
