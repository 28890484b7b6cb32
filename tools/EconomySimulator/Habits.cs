namespace Korvex.EconomySimulator;

/// <summary>How a simulated player spends.</summary>
/// <param name="Name">The player's name in the tables.</param>
/// <param name="ExtraBuildings">How many more buildings a town has than its challenge requires.</param>
/// <param name="Kinds">How many different buildings a town should have.</param>
/// <param name="Planting">How much there is to see besides the buildings, from 0 to 1.</param>
/// <param name="Saves">
/// Saves for one showpiece after another, and buys it when the next plain town is still affordable. Otherwise buys the dearest
/// affordable one at once, before thinking of the requirements.
/// </param>
internal sealed record Habits(string Name, int ExtraBuildings, int Kinds, double Planting, bool Saves)
{
    public static readonly Habits[] All =
    [
        new("Careful", ExtraBuildings: 0, Kinds: 5, Planting: 0.3, Saves: true),
        new("Average", ExtraBuildings: 6, Kinds: 7, Planting: 0.5, Saves: true),
        new("Spendthrift", ExtraBuildings: 10, Kinds: 8, Planting: 0.5, Saves: false),
    ];
}
