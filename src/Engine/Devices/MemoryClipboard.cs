namespace Korvex.Engine;

/// <summary>A clipboard of the program's own.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
