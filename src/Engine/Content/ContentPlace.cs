namespace Korvex.Engine.Content;

/// <summary>Where in the content something stands; lines and columns count from 1.</summary>
public readonly record struct ContentPlace(string File, int Line = 1, int Column = 1)
{
    public override string ToString() => $"content/{File}({Line},{Column})";
}
