/*
 * Maps the logger's six levels onto the engine log's three. Trace, Debug and Info become
 * information, Warn becomes a warning, and Error and Fatal both become errors. Overloads with
 * arguments build their text through Format first.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Library.Logging;

namespace Korvex.Quendel.Core.Logging;

/// <summary>Writes straight to the engine's log, without the logging library. Exceptions are dropped.</summary>
public sealed class ConsoleLogger : ILogger
{
    /// <summary>
    /// The overloads without arguments skip Format, so a message may contain braces, such as
    /// "{shop.title}".
    /// </summary>
    public void Trace(string message) => EngineLog.Info(message);

    public void Trace(string messageFormat, params object?[] args) => EngineLog.Info(Format(messageFormat, args));

    public void Debug(string message) => EngineLog.Info(message);

    public void Debug(string messageFormat, params object?[] args) => EngineLog.Info(Format(messageFormat, args));

    public void Info(string message) => EngineLog.Info(message);

    public void Info(string messageFormat, params object?[] args) => EngineLog.Info(Format(messageFormat, args));

    public void Warn(string message) => EngineLog.Warning(message);

    public void Warn(string messageFormat, params object?[] args) => EngineLog.Warning(Format(messageFormat, args));

    public void Error(string message) => EngineLog.Error(message);

    public void Error(string messageFormat, params object?[] args) => EngineLog.Error(Format(messageFormat, args));

    /// <summary>
    /// The array is handed on as the argument list itself, not wrapped as one argument, so "{0}"
    /// still means its first element.
    /// </summary>
    public void Error(Exception exception, string messageFormat, params object?[] args) => Error(messageFormat, args);

    public void Fatal(string message) => EngineLog.Error(message);

    public void Fatal(string messageFormat, params object?[] args) => EngineLog.Error(Format(messageFormat, args));

    public void Fatal(Exception exception, string messageFormat, params object?[] args) => Fatal(messageFormat, args);

    /// <summary>
    /// The invariant culture keeps log text independent of the player's region: 1.5 is written
    /// "1.5", never "1,5".
    /// </summary>
    private static string Format(string format, object?[] args) =>
        string.Format(CultureInfo.InvariantCulture, format, args);
}
