using Korvex.Engine;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.EndToEnd;

public sealed class DesignTests
{
    [Fact]
    public void A_design_outlives_restarts_and_the_closed_window()
    {
        using var game = new PlayedGame();
        StartSettings.Challenge = "Harbour";
        game.Start();
        var saves = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        Assert.False(Directory.Exists(saves));

        game.Restart();
        var save = Assert.Single(Directory.GetFiles(saves));
        var design = File.ReadAllText(save);
        Assert.StartsWith("{\"MapData\":{\"PersistentModel\":{\"RoadsPersistentModel\"", design);

        game.Start();
        File.Delete(save);
        game.Host.Host.Quit();
        Assert.Equal(design, File.ReadAllText(save));
        Assert.Empty(game.Host.Log.Errors);
    }
}
