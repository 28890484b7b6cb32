using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;

namespace Korvex.Testing;

/// <summary>Uses the developer console as a developer does, with keyboard and mouse.</summary>
public static class ConsoleDriver
{
    public static void PressKey(this TestHost host, Key key)
    {
        host.Input.Hold(key);
        host.Run();
        host.Input.Release(key);
        host.Run(2);
    }

    /// <summary>Shows the console and its terminal, whatever is shown now. The input field has the focus afterwards.</summary>
    public static void OpenTerminal(this TestHost host)
    {
        if (!host.Ui.IsVisible("DevConsole/Console")) host.PressKey(Key.F2);
        if (!host.Ui.IsVisible("Console/Terminal")) host.Ui.Press("Console/Switch");
        host.Ui.Press("Terminal/Input");
    }

    /// <summary>Types a line into the terminal and returns the lines printed below its echo.</summary>
    public static string[] TypeCommand(this TestHost host, string line)
    {
        host.OpenTerminal();
        host.Ui.Type(line + "\n");
        var lines = host.TerminalLines();
        return lines[(Array.FindLastIndex(lines, static text => text.StartsWith("] ", StringComparison.Ordinal)) + 1)..];
    }

    public static string[] TerminalLines(this TestHost host) =>
        Find.All<RichLabel>(includePersistent: true).Single(static label => label.Owner.Path.EndsWith("Terminal/Scroll/Content/Output", StringComparison.Ordinal))
            .ShownText.Split('\n', StringSplitOptions.RemoveEmptyEntries);
}
