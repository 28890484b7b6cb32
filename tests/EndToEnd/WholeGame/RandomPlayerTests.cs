using System.Globalization;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>
/// Random play with every invariant checked after every step. For long runs, set RANDOM_PLAYER to a list of
/// land:seed:steps, such as "Valley:1:2000 TestBoard:2:2000".
/// </summary>
public sealed class RandomPlayerTests
{
    private const string ShortRuns = "Meadow:1:120 Hilltop:2:120";
    private const int StepsBetweenRestarts = 250;

    /// <summary>A run without one of these has proved little: the player no longer reaches that tool.</summary>
    private static readonly string[] _expectedOutcomes = ["road built", "road bulldozed", "house placed", "house moved", "plants painted"];

    public static TheoryData<string> Runs => [.. (global::System.Environment.GetEnvironmentVariable("RANDOM_PLAYER") ?? ShortRuns).Split(' ')];

    [Theory]
    [MemberData(nameof(Runs))]
    public void Any_sequence_of_gestures_keeps_the_town_invariants(string run)
    {
        var settings = run.Split(':');
        var steps = int.Parse(settings[2], CultureInfo.InvariantCulture);
        using var board = new TestBoard(settings[0]);
        var player = new RandomPlayer(board, int.Parse(settings[1], CultureInfo.InvariantCulture));
        var invariants = new TownInvariants(board);
        var outcomes = new SortedDictionary<string, int>();

        for (var step = 1; step <= steps; step++)
        {
            var outcome = player.Step();
            outcomes[outcome] = outcomes.GetValueOrDefault(outcome) + 1;

            var faults = invariants.Faults();
            if (faults.Count == 0 && (step % StepsBetweenRestarts == 0 || step == steps)) faults = invariants.ReloadFaults();
            Assert.True(faults.Count == 0, $"Step {step}, {outcome}:\n{string.Join('\n', faults)}");
        }

        TestContext.Current.TestOutputHelper?.WriteLine($"{run}: {string.Join(", ", outcomes.Select(static pair => $"{pair.Value} {pair.Key}"))}");
        Assert.Empty(_expectedOutcomes.Except(outcomes.Keys));
    }
}
