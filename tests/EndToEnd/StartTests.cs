using Korvex.Engine;

namespace Korvex.Vantor.EndToEnd;

public sealed class StartTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)] // again in the same process, where nothing of the first game is left, and with loads that are late
    [InlineData(3)]
    public void The_game_opens_with_the_town(int loadDelay)
    {
        using var game = TestHost.OfGame(loadDelay: loadDelay);

        game.RunUntil(static () => Scenes.ByName("Diorama") is not null);
        game.Run(50);

        Assert.Empty(game.Log.Errors);
        Assert.Single(Scenes.All);
        Assert.NotNull(Find.First<Camera>());
    }

    [Fact]
    public void Every_scene_that_stands_alone_wakes_and_runs_without_an_error()
    {
        using var game = TestHost.OfGame();
        foreach (var entry in EngineHost.Current.Services.Catalogue.Entries.Where(static e => e.Ending == ".scene"))
        {
            var load = EngineHost.Current.Assets.LoadScene(entry.Id, SceneMode.Single, activateOnLoad: false);
            game.RunUntil(() => load.IsDone);
            // A scene without a camera joins others, which it may need.
            if (Find.FirstIn<Camera>(load.Result!, includeInactive: true) is null) continue;
            load.Result!.Wake();
            game.Run(30);
            Assert.True(!game.Log.Errors.Any(), $"{entry}: {string.Join("\n", game.Log.Errors)}");
        }
    }
}
