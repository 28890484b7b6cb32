using System.Runtime.ExceptionServices;

namespace Korvex.Quendel.DevCon;

/// <summary>The outcome of a command that ran.</summary>
public sealed class CommandResult<T>(T? result, string? stackTrace = null) : ICommandResult<T>
{
    public bool IsError => false;

    public Exception Error => throw new InvalidOperationException("CommandResult did not contain an error.");

    public string? StackTrace => stackTrace;

    public T? Unwrap() => result;
}

/// <summary>The outcome of a command that was refused or failed.</summary>
public sealed class CommandError<T>(Exception error, string? stackTrace = null) : ICommandResult<T>
{
    public bool IsError => true;

    public Exception Error => error;

    public string? StackTrace => stackTrace;

    public T? Unwrap()
    {
        ExceptionDispatchInfo.Throw(error);
        return default;
    }
}

/// <summary>The texts that the terminal and the button panel print for results.</summary>
internal static class CommandResultTexts
{
    public const string UnsupportedType = "Command success return type not supported.";

    public static string Of(bool success) =>
        success ? "The cheatCommand was executed successfully" : "The cheatCommand did not execute successfully";
}
