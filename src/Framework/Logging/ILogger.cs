/*
 * Lets library code log at six levels without depending on a particular logging library. Each
 * level has one overload for finished text and one for a format with its arguments, so that
 * building the text is left to the implementation.
 */
namespace Korvex.Library.Logging;

/// <summary>The logging interface. Formats use numbered placeholders ("{0}"); only errors and worse carry an exception.</summary>
public interface ILogger
{
    void Trace(string message);

    void Trace(string messageFormat, params object?[] args);

    void Debug(string message);

    void Debug(string messageFormat, params object?[] args);

    void Info(string message);

    void Info(string messageFormat, params object?[] args);

    void Warn(string message);

    void Warn(string messageFormat, params object?[] args);

    void Error(string message);

    void Error(string messageFormat, params object?[] args);

    void Error(Exception exception, string messageFormat, params object?[] args);

    void Fatal(string message);

    void Fatal(string messageFormat, params object?[] args);

    void Fatal(Exception exception, string messageFormat, params object?[] args);
}
