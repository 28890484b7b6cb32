using System.Globalization;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>Random play through all areas. For long runs, set MONKEY to a list of seed:actions, such as "1:10000 2:10000".</summary>
public sealed class MonkeyTests
{
    private const string ShortRuns = "2:600";
    private const int ActionsBetweenRests = 40;
    private const int ActionsBetweenMenuVisits = 200;

    public static TheoryData<string> Runs => [.. (global::System.Environment.GetEnvironmentVariable("MONKEY") ?? ShortRuns).Split(' ')];

    [Theory]
    [MemberData(nameof(Runs))]
    public void Nothing_a_player_or_the_backend_does_breaks_the_game(string run)
    {
        var settings = Array.ConvertAll(run.Split(':'), static number => int.Parse(number, CultureInfo.InvariantCulture));
        using var monkey = new Monkey(settings[0]);
        var invariants = new GameInvariants(monkey);
        monkey.Acted += invariants.CheckAfterAction;
        var failures = new Dictionary<string, string>();

        for (var action = 1; action <= settings[1]; action++)
        {
            try
            {
                Play(monkey, invariants, action);
            }
            catch (Exception exception)
            {
                // A long run goes on, to report all its faults at once.
                invariants.Faults.Add($"{exception}");
                Collect(action);
                monkey.Relaunch();
            }

            Collect(action);
            if (action % 500 == 0 || action == settings[1])
                Report($"{run}: {action} actions, {failures.Count} faults, {invariants.Footprint}");
        }

        Report($"{invariants.Submissions} submissions, {invariants.DesignsFoundAgain} designs found again, " +
            string.Join(", ", monkey.Coverage.Select(static pair => $"{pair.Value} {pair.Key}")));
        Assert.True(failures.Count == 0, string.Join("\n\n", failures.Values));
        Assert.Contains(nameof(MainMenuState), monkey.Coverage.Keys);
        Assert.Contains(nameof(ScenarioState), monkey.Coverage.Keys);

        void Collect(int action)
        {
            foreach (var fault in invariants.Faults)
            {
                var message = $"Action {action} of {run}: {fault}\nAfter:\n{monkey.Trail}";
                if (failures.TryAdd(string.Concat(fault.Where(char.IsLetter)), message)) Report(message);
            }

            invariants.Faults.Clear();
        }
    }

    private static void Play(Monkey monkey, GameInvariants invariants, int action)
    {
        monkey.Act();
        invariants.CheckAfterAction();
        if (action % ActionsBetweenRests != 0) return;

        monkey.Settle();
        invariants.CheckAtRest();
        if (action % ActionsBetweenMenuVisits != 0) return;

        monkey.ReturnToMenu();
        invariants.CheckAtRest();
        if (!Monkey.IsInTutorial) invariants.CheckMemory();
    }

    private static void Report(string line) => TestContext.Current.TestOutputHelper?.WriteLine(line);
}
