namespace Korvex.Quendel.DevCon;

/// <summary>What the terminal and the button panel print after a command.</summary>
public interface ICommandResult<out T>
{
    bool IsError { get; }

    /// <summary>Throws if the command succeeded.</summary>
    Exception Error { get; }

    string? StackTrace { get; }

    /// <summary>Returns the command's result (null if it has none), or rethrows its error.</summary>
    T? Unwrap();
}
