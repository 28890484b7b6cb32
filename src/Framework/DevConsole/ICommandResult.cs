namespace Korvex.Quendel.DevCon;

/// <summary>How a console command ended.</summary>
public interface ICommandResult<out T>
{
    bool IsError { get; }

    /// <summary>Throws after a success.</summary>
    Exception Error { get; }

    string? StackTrace { get; }

    /// <summary>The command's result, null for one without; throws the error of a failed command.</summary>
    T? Unwrap();
}
