/*
 * Keeps log output in memory so that tests can inspect it. Plain messages and format strings go
 * through separate Add overloads into Lines, and the exception overloads also fill Exceptions.
 */
using System.Globalization;
using Korvex.Library.Logging;

namespace Korvex.Testing;

/// <summary>Records each line as "Level text".</summary>
public sealed class RecordingLogger : ILogger
{
    public List<string> Lines { get; } = [];

    /// <summary>
    /// Only calls that pass an exception add here, so indexes do not match those of Lines.
    /// </summary>
    public List<Exception> Exceptions { get; } = [];

    public void Trace(string message) => Add("Trace", message);

    public void Trace(string messageFormat, params object?[] args) => Add("Trace", messageFormat, args);

    public void Debug(string message) => Add("Debug", message);

    public void Debug(string messageFormat, params object?[] args) => Add("Debug", messageFormat, args);

    public void Info(string message) => Add("Info", message);

    public void Info(string messageFormat, params object?[] args) => Add("Info", messageFormat, args);

    public void Warn(string message) => Add("Warn", message);

    public void Warn(string messageFormat, params object?[] args) => Add("Warn", messageFormat, args);

    public void Error(string message) => Add("Error", message);

    public void Error(string messageFormat, params object?[] args) => Add("Error", messageFormat, args);

    public void Error(Exception exception, string messageFormat, params object?[] args)
    {
        // The exception's own text does not enter Lines; only the formatted message does.
        Exceptions.Add(exception);
        Add("Error", messageFormat, args);
    }

    public void Fatal(string message) => Add("Fatal", message);

    public void Fatal(string messageFormat, params object?[] args) => Add("Fatal", messageFormat, args);

    public void Fatal(Exception exception, string messageFormat, params object?[] args)
    {
        Exceptions.Add(exception);
        Add("Fatal", messageFormat, args);
    }

    /// <summary>
    /// Text is not formatted, so braces survive: Info("a {b}") records "Info a {b}".
    /// </summary>
    private void Add(string level, string message) => Lines.Add($"{level} {message}");

    /// <summary>
    /// The invariant culture keeps lines equal on every machine: Warn("{0} m", 1.5) records "Warn
    /// 1.5 m". A placeholder without an argument throws a FormatException into the calling code.
    /// </summary>
    private void Add(string level, string format, object?[] args) =>
        Lines.Add($"{level} {string.Format(CultureInfo.InvariantCulture, format, args)}");
}
