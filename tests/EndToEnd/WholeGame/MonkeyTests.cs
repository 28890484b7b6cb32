/*
 * Lets a Monkey play at random while GameInvariants watches, once for each configured run. Each
 * action is followed by a quick check, and at intervals the game is brought to rest for stricter
 * ones. Faults gather in the invariants' list, from which Collect moves them into a dictionary
 * without repeats. The run fails only at the end, with all the distinct faults together.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>
/// Random play through all areas. For long runs, set MONKEY to a list of seed:actions or seed:actions:program, such as
/// "1:10000 2:10000:Maker".
/// </summary>
public sealed class MonkeyTests
{
    private const string ShortRuns = "2:600 4:200:Development 6:200:Maker";
    private const int ActionsBetweenRests = 40;
    private const int ActionsBetweenMenuVisits = 200;

    public static TheoryData<string> Runs => [.. (global::System.Environment.GetEnvironmentVariable("MONKEY") ?? ShortRuns).Split(' ')];

    [Theory]
    [MemberData(nameof(Runs))]
    public void Nothing_a_player_or_the_backend_does_breaks_the_game(string run)
    {
        var settings = run.Split(':');
        var actions = int.Parse(settings[1], CultureInfo.InvariantCulture);
        var flavour = settings.Length > 2 ? Enum.Parse<BuildFlavour>(settings[2]) : BuildFlavour.Release;
        using var monkey = new Monkey(int.Parse(settings[0], CultureInfo.InvariantCulture), flavour);
        var invariants = new GameInvariants(monkey);
        monkey.Acted += invariants.CheckAfterAction;
        // Keyed by the letters of the fault alone, so two that differ only in numbers or
        // punctuation count as one.
        var failures = new Dictionary<string, string>();

        for (var action = 1; action <= actions; action++)
        {
            try
            {
                Play(monkey, invariants, action);
            }
            catch (Exception exception)
            {
                // A long run goes on, to report all its faults at once.
                invariants.Faults.Add($"{exception}");
                // Collecting first reports the fault with its trail even if the relaunch throws,
                // which would end the test. Faults found during the relaunch are picked up by the
                // next call.
                Collect(action);
                monkey.Relaunch();
            }

            Collect(action);
            if (action % 500 == 0 || action == actions)
                Report($"{run}: {action} actions, {failures.Count} faults, {invariants.Footprint}");
        }

        Report($"{invariants.Submissions} submissions, {invariants.DesignsFoundAgain} designs found again, " +
            string.Join(", ", monkey.Coverage.Select(static pair => $"{pair.Value} {pair.Key}")));
        Assert.True(failures.Count == 0, string.Join("\n\n", failures.Values));
        string[] mustVisit = flavour switch
        {
            BuildFlavour.Maker => ["Editor"],
            BuildFlavour.Development => ["Console"],
            _ => [nameof(MainMenuState), nameof(ScenarioState)],
        };
        // Guards against a run that passes because it never reached the screens it is meant to
        // test.
        Assert.Empty(mustVisit.Except(monkey.Coverage.Keys));

        void Collect(int action)
        {
            foreach (var fault in invariants.Faults)
            {
                var message = $"Action {action} of {run}: {fault}\nAfter:\n{monkey.Trail}";
                if (failures.TryAdd(string.Concat(fault.Where(char.IsLetter)), message)) Report(message);
            }

            // Without this, the same faults would be examined again after every later action.
            invariants.Faults.Clear();
        }
    }

    private static void Play(Monkey monkey, GameInvariants invariants, int action)
    {
        monkey.Act();
        invariants.CheckAfterAction();
        monkey.LeaveNewScreen();
        // The menu interval must stay a multiple of this one, because the return here comes first.
        // In 600 actions the game rests 15 times and visits the menu after 200, 400 and 600.
        if (action % ActionsBetweenRests != 0) return;

        monkey.Settle();
        invariants.CheckAtRest();
        monkey.RequireExit();
        if (action % ActionsBetweenMenuVisits != 0) return;

        monkey.ReturnToMenu();
        invariants.CheckAtRest();
        // Memory is compared only from the menu, a similar state each time.
        if (!Monkey.IsInTutorial) invariants.CheckMemory();
    }

    private static void Report(string line) => TestContext.Current.TestOutputHelper?.WriteLine(line);
}
