namespace Korvex.Engine.Desktop;

/// <summary>How the window opens.</summary>
public sealed record DesktopOptions(string Title)
{
    public int Width { get; init; } = 1600;

    public int Height { get; init; } = 900;

    /// <summary>Waits for the display's own rhythm. Off where no display is.</summary>
    public bool WaitsForDisplay { get; init; } = true;

    public bool HasSound { get; init; } = true;
}
