namespace Korvex.Engine.Devices;

/// <summary>Copy and paste between the game and other programs. Tests use a <see cref="MemoryClipboard"/>.</summary>
public interface IClipboard
{
    string Text { get; set; }
}
