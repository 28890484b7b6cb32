using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.EndToEnd.Submissions;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.EndToEnd.Saving;

/// <summary>Every way out of a challenge while its design cannot be saved. A file in place of the save folder stands in for a full disk.</summary>
public sealed class LeavingTests : SubmittingPlayer
{
    private const string Question = "SaveFailedPrompt/Card";

    [Theory]
    [InlineData("button")]
    [InlineData("window")]
    [InlineData("restart")]
    public void The_player_can_stay_or_try_again(string way)
    {
        Place("Cottage", 2);
        var (owned, save) = (Count(Goods.Cottage), SavePath);
        var folder = Path.GetDirectoryName(save)!;
        File.WriteAllText(folder, "");

        Leave(way);
        Press($"{Question}/Close");
        Assert.True(PlayedGame.IsReady<ScenarioState>());
        Assert.False(Host.Host.QuitRequested);
        Assert.Equal(owned, Count(Goods.Cottage));

        Leave(way);
        Press($"{Question}/Action");
        Assert.True(Ui.IsVisible(Question), "a second failure is not shown");
        File.Delete(folder);
        Ui.Press($"{Question}/Action");

        Host.RunUntil(() => way == "window" ? Host.Host.QuitRequested : !PlayedGame.IsReady<ScenarioState>());
        Assert.True(File.Exists(save));
    }

    [Fact]
    public void The_player_can_leave_without_saving()
    {
        Place("Cottage");
        File.WriteAllText(Path.GetDirectoryName(SavePath)!, "");

        Leave("button");
        Ui.Press($"{Question}/Quiet");

        Board.Game.WaitForMenu();
    }

    private void Leave(string way)
    {
        if (way == "window") Host.Host.RequestClose();
        else if (way == "restart") VantorBootstrapRunner.Restart();
        else
        {
            Press("Content/Back");
            Press("Popup/Card/Leave");
        }

        WaitFor(Question);
    }
}
