/*
 * Measures how the local backend copes with players who send requests at the same time. Setup
 * starts the backend on a temporary folder, then creates, logs in and funds the players one after
 * another. The benchmark runs Play for all of them at once, while each player waits for one answer
 * before sending the next request.
 */
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.LocalServices;
using Korvex.Testing.Game;
using Vantor.Common.Challenge;

namespace Korvex.Benchmarks;

/// <summary>2,000 mixed requests to the local backend from 50 concurrent players. Budget: 1 s.</summary>
public class ServerBenchmarks
{
    private const int Players = 50;
    /// <summary>
    /// 50 players, 4 rounds and 10 requests a round make the 2,000 requests.
    /// </summary>
    private const int RoundsEach = 4;

    private readonly string _folder = Directory.CreateTempSubdirectory("services").FullName;
    private readonly List<TestPlayer> _players = [];
    private LocalServicesHost _host = null!;

    [GlobalSetup]
    public async Task Start()
    {
        _host = await LocalServicesHost.StartAsync(
            new LocalServicesOptions(_folder, DataFolders.FindContent(), DeveloperMode: true, TimeProvider.System));
        for (var i = 0; i < Players; i++)
        {
            var player = new TestPlayer(_host.Settings.BackendAddress);
            await player.Create($"Player {i}");
            await player.LogIn();
            // A run spends 80 coins per player, 20 in each of 4 rounds, so this stock lasts
            // through the repeated runs.
            await player.Inventory.ChangeQuantity(Goods.Change(Goods.Coins.Times(1_000_000_000)));
            _players.Add(player);
        }
    }

    /// <summary>A single failed request fails the benchmark.</summary>
    [Benchmark]
    public Task TwoThousandRequests() => Task.WhenAll(_players.Select(Play));

    [GlobalCleanup]
    public async Task Stop()
    {
        // Clients go first, then the backend, and last the folder it was started on.
        _players.ForEach(player => player.Dispose());
        await _host.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Ten requests per round, in the game's typical mix; half of them write.</summary>
    private static async Task Play(TestPlayer player)
    {
        for (var i = 0; i < RoundsEach; i++)
        {
            await player.Inventory.ReadInventory();
            await player.Inventory.ChangeQuantity(Goods.Change(Goods.Cottage.Times(5), Goods.Coins.Times(-20)));
            await player.Schedule.ListViewableEvents(DateTime.UtcNow.AddDays(-2), DateTime.UtcNow.AddDays(2));
            await player.Challenges.ListUserSubmissions();
            // The pick supplies the ids for the next two requests. The vote goes to the first
            // option and the user lookup takes the second, so at least two entries must come back.
            var pick = await player.Challenges.PickEventToVote(null);
            var options = (await player.Challenges.VoteOptions(pick.EventId!.Value, pick.ChallengeId)).Entries!;
            await player.Challenges.Vote(pick.EventId, pick.ChallengeId, new ChallengeVoteRequest { VotesFor = [options[0].UserId] });
            await player.Users.FindUser(options[1].UserId);
            await player.Inbox.List(null, 20);
            await player.Leaderboards.UserAllstar(0);
        }
    }
}
