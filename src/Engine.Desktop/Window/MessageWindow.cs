using SDL;
using static SDL.SDL3;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Reports why the program cannot start. The terminal alone would not reach a player who has started it with a click.
/// </summary>
public static unsafe class MessageWindow
{
    private static readonly string[] _displayVariables = ["DISPLAY", "WAYLAND_DISPLAY"];

    /// <summary>Also prints the message to the terminal. Returns when the player has closed the window, or at once without a display.</summary>
    public static void Show(string title, string message)
    {
        Console.Error.WriteLine(message);
        var hasDisplay = !OperatingSystem.IsLinux() || _displayVariables.Any(static name => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name)));
        if (hasDisplay) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
    }
}
