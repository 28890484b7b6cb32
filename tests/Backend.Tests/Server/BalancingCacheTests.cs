using Newtonsoft.Json;
using Nimbral.Common.Balancing;
using Vantor.Common.Balancing.Model.Challenge;

namespace Nimbral.Tests.Server;

public sealed class BalancingCacheTests
{
    [Fact]
    public async Task The_cache_is_written_once_and_again_when_a_file_changes()
    {
        await using var server = await TestServer.Start(content: static _ => { });
        using var player = await server.NewPlayer();
        var cache = Path.Combine(server.Folder, "balancing", "standard.kept");
        var first = TextOf(await player.Balancing.GetBalancing());

        await Restart();
        var written = File.GetLastWriteTimeUtc(cache);
        Assert.Equal(first, TextOf(await player.Balancing.GetBalancing()));
        await Restart();
        Assert.Equal(written, File.GetLastWriteTimeUtc(cache));

        var lane = Path.Combine(server.Folder, "content", "balancing", "standard", "RoadResource", "Lane.yaml");
        File.WriteAllText(lane, File.ReadAllText(lane).Replace("Name: Road_Lane", "Name: Another Lane"));
        await Restart();
        Assert.Contains("Another Lane", TextOf(await player.Balancing.GetBalancing()));

        async Task Restart()
        {
            await server.Restart();
            await player.Restart(server.Host.Settings.BackendAddress);
        }
    }

    [Fact]
    public async Task A_damaged_cache_is_not_served()
    {
        await using var server = await TestServer.Start(keepsOwnCache: true);
        using var player = await server.NewPlayer();
        var intact = TextOf(await player.Balancing.GetBalancing());
        await server.Host.DisposeAsync();
        var cache = Directory.GetFiles(Path.Combine(server.Folder, "balancing")).Single();
        var bytes = File.ReadAllBytes(cache);
        bytes[bytes.AsSpan().IndexOf("Road_Lane"u8)] ^= 1;
        File.WriteAllBytes(cache, bytes);

        await server.Open();
        await player.Restart(server.Host.Settings.BackendAddress);

        Assert.Equal(intact, TextOf(await player.Balancing.GetBalancing()));
    }

    [Fact]
    public async Task Challenges_that_list_no_fallback_images_show_their_house_designs()
    {
        await using var server = await TestServer.Start(content: static content => File.AppendAllText(
            Path.Combine(content, "balancing", "standard", "ChallengeResource", "Valley.yaml"), "\nFallbackImages: [Meadow01.jpg]\n"));
        using var player = await server.NewPlayer();

        var pictures = (await player.Balancing.GetBalancing()).Resources!.OfType<ChallengeResource>()
            .ToDictionary(static challenge => challenge.Name!, static challenge => challenge.FallbackImages!.ConvertAll(Path.GetFileName));

        Assert.Equal(["Meadow01.jpg"], pictures["Valley"]);
        Assert.Contains("Harbour14.jpg", pictures["Harbour"]);
    }

    // Image URLs change with each start.
    private static string TextOf(BalancingResponse balancing)
    {
        foreach (var challenge in balancing.Resources!.OfType<ChallengeResource>()) challenge.FallbackImages = null;
        return JsonConvert.SerializeObject(balancing);
    }
}
