namespace Korvex.Engine;

/// <summary>The engine's log. Thread-safe and usable before any logging library is configured.</summary>
public static class EngineLog
{
    /// <summary>Receives the lines that are logged while no engine is running, such as those of the graphics driver.</summary>
    public static IEngineLog Fallback { get; set; } = new ConsoleLog();

    public static void Info(string message, object? about = null) => Write(LogKind.Log, message, about);

    public static void Warning(string message, object? about = null) => Write(LogKind.Warning, message, about);

    public static void Error(string message, object? about = null) => Write(LogKind.Error, message, about);

    public static void Exception(Exception exception, object? about = null) =>
        Write(LogKind.Exception, exception.ToString(), about);

    public static void Write(LogKind kind, string message, object? about = null)
    {
        var line = about is null ? message : $"{message} [{about}]";
        (EngineHost.Running?.Services.Log ?? Fallback).Write(kind, line);
    }
}
