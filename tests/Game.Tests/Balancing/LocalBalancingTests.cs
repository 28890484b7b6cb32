/*
 * Checks where balancing data is read from: a backend folder beside the client wins over the
 * game's own content, and with neither the result is null and an error is logged. The folders are
 * created step by step, so each read sees one more source.
 */
using Korvex.Vantor.Global.Inventory.Services;

namespace Korvex.Vantor.Tests;

public sealed class LocalBalancingTests
{
    [Fact]
    public void Balancing_is_read_from_a_backend_beside_the_game_or_else_from_its_own_content()
    {
        using var folder = new TemporaryFolder();
        var data = Directory.CreateDirectory(folder.File("client/game/data")).FullName;
        using var log = new GameLog();
        Assert.Null(LocalBalancing.Read(data));
        Assert.Contains("Error Local Balancing Error : The vantor backend directory was null. Is your folder setup correctly?", log.Lines);

        var own = Directory.CreateDirectory(Path.Combine(data, "balancing/standard/RoadResource")).FullName;
        File.WriteAllText(Path.Combine(own, "Track.yaml"), "Id: 63b71e48-c373-4883-ba6a-ed78d3710fb8\nName: Track\n");
        Assert.Equal("Track", Assert.Single(LocalBalancing.Read(data, "standard")!).Name);
        // The path would lead back to the existing folder, so null shows that the name itself is
        // refused.
        Assert.Null(LocalBalancing.Read(data, "../balancing/standard"));

        var roads = Directory.CreateDirectory(folder.File("vantor-backend/vantor-balancing/RoadResource")).FullName;
        // The same id under another name tells which source was read.
        File.WriteAllText(Path.Combine(roads, "Lane.yaml"), "Id: 63b71e48-c373-4883-ba6a-ed78d3710fb8\nName: Lane\n");

        Assert.Equal("Lane", Assert.Single(LocalBalancing.Read(data, "standard")!).Name);
    }
}
