using Korvex.Library.Logging;

namespace Korvex.Quendel.Core.Logging;

/// <summary>
/// The logger of framework classes that have none of their own: forwards to the logger bound in
/// <see cref="QuendelContainer"/> and drops everything while none is bound.
/// </summary>
public sealed class QuendelLogger : ILogger
{
    private QuendelLogger()
    {
    }

    public static QuendelLogger Instance { get; } = new();

    // Resolved on every call: a soft reset clears the container and the next start binds another logger.
    private static ILogger? Logger => QuendelContainer.TryGet<ILogger>(out var logger) ? logger : null;

    public void Trace(string message) => Logger?.Trace(message);

    public void Trace(string messageFormat, params object?[] args) => Logger?.Trace(messageFormat, args);

    public void Debug(string message) => Logger?.Debug(message);

    public void Debug(string messageFormat, params object?[] args) => Logger?.Debug(messageFormat, args);

    public void Info(string message) => Logger?.Info(message);

    public void Info(string messageFormat, params object?[] args) => Logger?.Info(messageFormat, args);

    public void Warn(string message) => Logger?.Warn(message);

    public void Warn(string messageFormat, params object?[] args) => Logger?.Warn(messageFormat, args);

    public void Error(string message) => Logger?.Error(message);

    public void Error(string messageFormat, params object?[] args) => Logger?.Error(messageFormat, args);

    public void Error(Exception exception, string messageFormat, params object?[] args) =>
        Logger?.Error(exception, messageFormat, args);

    public void Fatal(string message) => Logger?.Fatal(message);

    public void Fatal(string messageFormat, params object?[] args) => Logger?.Fatal(messageFormat, args);

    public void Fatal(Exception exception, string messageFormat, params object?[] args) =>
        Logger?.Fatal(exception, messageFormat, args);
}
