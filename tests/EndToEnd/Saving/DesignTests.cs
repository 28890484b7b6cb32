using Korvex.Engine;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.EndToEnd.Saving;

public sealed class DesignTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the challenge then starts over, and the damaged file is kept
    public void A_design_survives_restarts_and_closing_the_window(bool isDamagedMeanwhile)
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
        if (isDamagedMeanwhile) File.WriteAllText(save, design[..(design.Length / 2)]);

        game.Start();
        game.Host.Run(50);
        Assert.Equal(isDamagedMeanwhile, game.Ui.IsVisible("GenericToast/Content/Card"));
        File.Delete(save);
        game.Host.Host.Quit();
        Assert.Equal(design, File.ReadAllText(save));
        Assert.Equal(isDamagedMeanwhile ? 2 : 0, game.Host.Log.Errors.Count()); // the cause and the toast
        Assert.Equal(isDamagedMeanwhile ? 2 : 1, Directory.GetFiles(saves).Length);
    }
}
