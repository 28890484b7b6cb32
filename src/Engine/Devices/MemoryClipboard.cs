namespace Korvex.Engine.Devices;

/// <summary>A clipboard of the program's own.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
