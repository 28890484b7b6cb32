using Korvex.Engine;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.EndToEnd.Saving;

public sealed class DesignTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the challenge then starts over, and the damaged file is kept
    public void A_design_survives_restarts_and_closing_the_window(bool isDamagedMeanwhile)
    {
        using var board = new TestBoard("Harbour");
        var game = board.Game;
        var saves = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        board.SelectRoad();
        board.DrawRoad(new(-15, 25), new(15, 25));
        board.Cancel();
        board.Reload();
        Assert.False(Directory.Exists(saves)); // an unchanged start shows later edits of the challenge

        board.BuildRoad(new(-15, 25), new(15, 25));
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
        var file = Assert.Single(Directory.GetFiles(saves));
        Assert.Equal(isDamagedMeanwhile, file != save);
        if (!isDamagedMeanwhile) Assert.Equal(design, File.ReadAllText(save));
        Assert.Equal(isDamagedMeanwhile ? 2 : 0, game.Host.Log.Errors.Count()); // the cause and the toast
    }

    [Fact]
    public void A_design_is_saved_every_minute_and_a_failure_does_not_end_that()
    {
        using var board = new TestBoard("Harbour");
        var saves = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        board.BuildRoad(new(-15, 25), new(15, 25));
        File.WriteAllText(saves, "a file where the folder should be");
        board.Host.RunUntil(() => board.Game.Ui.IsVisible("GenericToast/Content/Card")); // a logout would ask nothing

        File.Delete(saves);
        board.Host.RunUntil(() => Directory.Exists(saves) && Directory.GetFiles(saves).Length == 1);
    }
}
