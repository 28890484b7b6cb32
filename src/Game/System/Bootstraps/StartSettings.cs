using Korvex.Engine;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Overrides for the first area in the development and maker programs; set before the game starts.</summary>
public static class StartSettings
{
    private static readonly HostValue<(GameArea? Area, string? Scene, string? Challenge)> _start = new(static () => default);

    /// <summary>Null for the authored one.</summary>
    public static GameArea? Area
    {
        get => _start.Value.Area;
        set => _start.Value = _start.Value with { Area = value };
    }

    /// <summary>For areas that open any scene; null for the authored one.</summary>
    public static string? Scene
    {
        get => _start.Value.Scene;
        set => _start.Value = _start.Value with { Scene = value };
    }

    /// <summary>The name of a challenge in the balancing data; null for the sandbox.</summary>
    public static string? Challenge
    {
        get => _start.Value.Challenge;
        set => _start.Value = _start.Value with { Challenge = value };
    }
}
