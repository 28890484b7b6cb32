/*
 * Plays the same number of rounds for each entry of Habits.All and rewrites the generated part of
 * the page. Each player gets a separate server, data folder and clock, so no player affects
 * another. The rows are shared: each player in turn appends four cells to every row, which keeps
 * the columns in the order of Habits.All, as the headings expect. The page is written only after
 * the last player has finished.
 */
using System.Globalization;
using System.Text;
using Korvex.EconomySimulator;
using Korvex.Engine;
using Korvex.LocalServices;
using Korvex.Testing.Game;

// Plays the authored prices and rewards against the real backend, with players of different habits, and writes what they own
// after each round into docs/economy.md.
const int Rounds = 30;
const string Marker = "<!-- The rest is written by tools/EconomySimulator. -->";

// An evening has one round on each track.
string[] tracks = ["Sprint", "Harbour", "Orchard", "Daily"];
var firstEvening = new DateTimeOffset(2026, 5, 4, 18, 1, 0, TimeSpan.Zero);

var content = DataFolders.FindContent();
var page = Path.Combine(content, "..", "docs", "economy.md");
var players = new List<SimulatedPlayer>();
// Row 0 holds the state before the first round. Rows stay open at the right until they are
// written, when the closing bar is added.
var rows = Enumerable.Range(0, Rounds + 1).Select(round => $"| {round}").ToList();
foreach (var habits in Habits.All)
{
    var folder = Directory.CreateTempSubdirectory("economy").FullName;
    var clock = new TestClock { Now = firstEvening };
    await using (var server = await LocalServicesHost.StartAsync(new LocalServicesOptions(folder, content, DeveloperMode: false, clock)))
    {
        using var client = new TestPlayer(server.Settings.BackendAddress);
        var player = await SimulatedPlayer.Create(client, clock, habits);
        players.Add(player);
        rows[0] += Describe(player);
        for (var round = 1; round <= Rounds; round++)
        {
            // Round 1 plays Sprint, round 4 Daily and round 5 Sprint again.
            await player.PlayRound(tracks[(round - 1) % tracks.Length]);
            rows[round] += Describe(player);

            // Within an evening, wait for the result of the shortest challenge.
            var isEveningOver = round % tracks.Length == 0;
            // Three steps of 30 minutes and one of 22.5 hours make 24 hours, so each evening
            // starts at the same time of day. Days that PlayRound waits only add whole days.
            clock.Now += isEveningOver ? TimeSpan.FromDays(1) - (tracks.Length - 1) * TimeSpan.FromMinutes(30) : TimeSpan.FromMinutes(30);
        }
    }

    // The server has been disposed at the end of the block above, before its folder is deleted.
    Directory.Delete(folder, recursive: true);
}

// Keeps what stands before the marker and drops the previous tables. Without a marker the whole
// page is kept and the tables are appended.
var text = new StringBuilder(File.ReadAllText(page).Split(Marker)[0]).AppendLine(Marker).AppendLine();
// The four columns are the label and the three players; another entry in Habits.All needs another
// one here, whereas the table of rounds counts its own.
text.AppendLine($"| | {string.Join(" | ", Habits.All.Select(habits => habits.Name))} |").AppendLine("|---|---|---|---|");
AddFigure("average rating", player => (player.Ratings.Average() / 100).ToString("0.0", CultureInfo.InvariantCulture));
AddFigure("level", player => player.Level.ToString(CultureInfo.InvariantCulture));
AddFigure("rounds of voting", player => player.VotingRounds.ToString(CultureInfo.InvariantCulture));
AddFigure("packs of showpieces bought", player => player.ShowpiecesBought.ToString(CultureInfo.InvariantCulture));
AddFigure("days spent waiting for a parcel", player => player.DaysWaited.ToString(CultureInfo.InvariantCulture));
text.AppendLine().AppendLine($"| round |{string.Concat(Habits.All.Select(habits => $" {habits.Name}: coins | tickets | gems | buildings |"))}")
    .AppendLine($"|---|{string.Concat(Enumerable.Repeat("---|", 4 * Habits.All.Length))}");
foreach (var row in rows) text.AppendLine($"{row} |");
File.WriteAllText(page, text.ToString());
return 0;

static string Describe(SimulatedPlayer player) => $" | {player.Coins} | {player.Tickets} | {player.Gems} | {player.Buildings}";

void AddFigure(string name, Func<SimulatedPlayer, string> figure) => text.AppendLine($"| {name} | {string.Join(" | ", players.Select(figure))} |");
