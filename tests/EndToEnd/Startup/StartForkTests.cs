/*
 * Starts the game as a player with and without the tutorial, and checks by the panel that exists
 * afterwards that the fork led to the practice area or to the main menu, never to both.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Vantor.EndToEnd.Startup;

public sealed class StartForkTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_fork_hands_over_to_the_area_that_the_tutorial_asks_for(bool isPractice)
    {
        using var game = new PlayedGame();

        game.StartAsPlayer(withTutorial: isPractice);

        Assert.Equal(isPractice, Find.First<Scenario_TopPanel>() is not null);
        Assert.Equal(!isPractice, Find.First<Main_SidePanel>() is not null);
        Assert.Contains(game.Host.Log.Lines, static line => line.Text.Contains("Finished loading context for TutorialFork"));
        Assert.Empty(game.Host.Log.Errors);
    }
}
