namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The areas that authored scene objects can be assigned to.</summary>
public enum VantorGameAreaType
{
    Startup = 0,
    Meta = 1,
    Core = 2,
    ScenarioEditor = 3,
}
