/*
 * Fills the program and engine versions into an authored text at start and logs it to the
 * terminal, where the log kind decides the colour.
 */
using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>Prints the terminal's first lines. The text may contain "{version}" and "{engineVersion}".</summary>
public sealed class ConsoleTerminalGreeting : Component
{
    [Authored] private ConsoleTerminalUI _terminal = null!;
    [Authored] private LogKind _logType = LogKind.Log;
    [Authored] private string _text = "";

    protected override void OnStarted() => _terminal.LogMessage(
        _logType, _text.Replace("{version}", WithoutCommit(Versions.Program)).Replace("{engineVersion}", WithoutCommit(Versions.Engine)));

    /// <summary>
    /// "1.2.0+ab12" becomes "1.2.0"; a version without a plus sign stays whole.
    /// </summary>
    private static string WithoutCommit(string version) => version.Split('+')[0];
}
