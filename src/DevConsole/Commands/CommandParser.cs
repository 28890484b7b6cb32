namespace Korvex.Quendel.DevCon;

/// <summary>A command line split into its command word and its arguments.</summary>
public sealed record ParsedCommand(string CommandName, string[] Arguments);

/// <summary>Splits a line at every space. There is no quoting, and consecutive spaces give empty arguments.</summary>
public sealed class CommandParser
{
    public ParsedCommand Parse(string command)
    {
        if (string.IsNullOrEmpty(command)) throw new ArgumentException("Given command was empty");
        var pieces = command.Split(' ');
        return new ParsedCommand(pieces[0], pieces[1..]);
    }
}
