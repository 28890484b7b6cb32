namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Overrides from the command line; set before the game starts.</summary>
public static class StartSettings
{
    private static readonly HostValue<(GameArea? Area, string? Scene, string? Challenge)> _start = new(static () => default);
    private static readonly HostValue<bool> _defersLegalDocuments = new(static () => false);
    private static readonly HostValue<bool> _skipsTutorial = new(static () => false);

    /// <summary>Plays as if the tutorial were completed, without reading or changing the player's progress.</summary>
    public static bool SkipsTutorial
    {
        get => _skipsTutorial.Value;
        set => _skipsTutorial.Value = value;
    }

    /// <summary>For unattended runs: pending legal documents are neither shown nor accepted, so publisher telemetry stays off.</summary>
    public static bool DefersLegalDocuments
    {
        get => _defersLegalDocuments.Value;
        set => _defersLegalDocuments.Value = value;
    }

    /// <summary>Null for the authored one.</summary>
    public static GameArea? Area
    {
        get => _start.Value.Area;
        set => _start.Value = _start.Value with { Area = value };
    }

    /// <summary>For areas that open any scene; null for the start-up scene itself.</summary>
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
