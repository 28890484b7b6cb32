using System.Text;

namespace Korvex.Quendel.DevCon;

/// <summary>The text of the terminal. Appending is cheap, because the game logs all the time while the console is hidden.</summary>
internal sealed class TerminalOutput
{
    private readonly Queue<string> _lines = [];
    private string _unfinishedLine = "";

    /// <param name="text">Rich text, whose tags must not span lines.</param>
    /// <param name="maxLines">0 for no limit.</param>
    public void Append(string text, int maxLines)
    {
        var lines = (_unfinishedLine + text).Split('\n');
        foreach (var line in lines.AsSpan(..^1)) _lines.Enqueue(line);
        _unfinishedLine = lines[^1];
        while (maxLines > 0 && _lines.Count > maxLines) _lines.Dequeue();
    }

    public void Clear()
    {
        _lines.Clear();
        _unfinishedLine = "";
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var line in _lines) text.Append(line).Append('\n');
        return text.Append(_unfinishedLine).ToString();
    }
}
