/*
 * Passes each call straight to one NLog logger, which decides by its current configuration whether
 * and where the entry is written. The adapter does no filtering or formatting itself.
 */
namespace Korvex.Library.Logging;

/// <summary>A named logger backed by the logging library. It picks up later configuration changes.</summary>
public sealed class LogLibraryAdapter : ILogger
{
    private readonly NLog.Logger _logger;

    public LogLibraryAdapter(NLog.Logger logger) => _logger = logger;

    /// <summary>
    /// Names the logger after the type's full name, so that configuration rules can match it by
    /// namespace. FullName is null for some types, such as a generic type parameter, and the short
    /// name is used then.
    /// </summary>
    public LogLibraryAdapter(Type type)
        : this(NLog.LogManager.GetLogger(type.FullName ?? type.Name))
    {
    }

    public void Trace(string message) => _logger.Trace(message);

    public void Trace(string messageFormat, params object?[] args) => _logger.Trace(messageFormat, args);

    public void Debug(string message) => _logger.Debug(message);

    public void Debug(string messageFormat, params object?[] args) => _logger.Debug(messageFormat, args);

    public void Info(string message) => _logger.Info(message);

    public void Info(string messageFormat, params object?[] args) => _logger.Info(messageFormat, args);

    public void Warn(string message) => _logger.Warn(message);

    public void Warn(string messageFormat, params object?[] args) => _logger.Warn(messageFormat, args);

    public void Error(string message) => _logger.Error(message);

    public void Error(string messageFormat, params object?[] args) => _logger.Error(messageFormat, args);

    /// <summary>
    /// The exception is a separate first argument, so NLog stores it with the event and does not
    /// use it to fill a placeholder.
    /// </summary>
    public void Error(Exception exception, string messageFormat, params object?[] args) =>
        _logger.Error(exception, messageFormat, args);

    public void Fatal(string message) => _logger.Fatal(message);

    public void Fatal(string messageFormat, params object?[] args) => _logger.Fatal(messageFormat, args);

    public void Fatal(Exception exception, string messageFormat, params object?[] args) =>
        _logger.Fatal(exception, messageFormat, args);
}
