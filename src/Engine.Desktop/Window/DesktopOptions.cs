namespace Korvex.Engine.Desktop;

/// <summary>How the window opens.</summary>
public sealed record DesktopOptions(string Title)
{
    public int Width { get; init; } = 1600;

    public int Height { get; init; } = 900;

    /// <summary>Enlarges the window by the desktop's scale factor. For programs with a player; tools need an exact size.</summary>
    public bool FollowsScale { get; init; }

    /// <summary>A PNG file. Windows takes the icon from the program's own file instead.</summary>
    public string? Icon { get; init; }

    /// <summary>Vertical sync. Turn it off for tools and tests.</summary>
    public bool VSync { get; init; } = true;

    public bool HasSound { get; init; } = true;

    /// <summary>Says in a window too why there are no graphics. For programs with a player who can close it.</summary>
    public bool ReportsInWindow { get; init; }

    /// <summary>Lets the graphics driver check every call, and logs what it finds.</summary>
    public bool ChecksGraphics { get; init; }
}
