namespace Korvex.Engine.Devices;

/// <summary>An in-process clipboard, for tests and headless runs.</summary>
public sealed class MemoryClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
