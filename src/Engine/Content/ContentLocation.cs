namespace Korvex.Engine.Content;

/// <summary>A location in a content file; lines and columns are 1-based.</summary>
public readonly record struct ContentLocation(string File, int Line = 1, int Column = 1)
{
    public override string ToString() => $"content/{File}({Line},{Column})";
}
