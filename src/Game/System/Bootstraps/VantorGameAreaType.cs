namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The areas by which authored scene objects are sorted.</summary>
public enum VantorGameAreaType
{
    Startup = 0,
    Meta = 1,
    Core = 2,
    ScenarioEditor = 3,
}
