namespace Korvex.Testing.Game;

/// <summary>
/// The lands whose outlines, street and cameras must be as tools/ScenarioMaker writes them. Other maps may have their own, made in the
/// scenario editor.
/// </summary>
public static class ShippedLands
{
    public static readonly string[] OfChallenges = ["Harbour", "Hilltop", "Meadow", "Orchard", "Valley"];

    public static readonly string[] All = [.. OfChallenges, "Sandbox"];
}
