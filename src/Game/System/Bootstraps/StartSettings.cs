using Korvex.Engine;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Where the makers' programs begin instead of the authored area; set before the game starts.</summary>
public static class StartSettings
{
    private static readonly HostValue<(GameArea? Area, string? Scene)> _start = new(static () => default);

    /// <summary>Null for the authored one.</summary>
    public static GameArea? Area
    {
        get => _start.Value.Area;
        set => _start.Value = (value, Scene);
    }

    /// <summary>For areas that open any scene; null for the authored one.</summary>
    public static string? Scene
    {
        get => _start.Value.Scene;
        set => _start.Value = (Area, value);
    }
}
