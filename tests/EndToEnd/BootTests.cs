/*
 * Starts the game once and expects no errors, the Diorama scene and exactly three successful
 * requests in a fixed order.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Vantor.EndToEnd;

public sealed class BootTests
{
    [Fact]
    public void The_game_boots_into_the_town()
    {
        using var game = new PlayedGame();

        game.Start();

        Assert.Empty(game.Host.Log.Errors);
        Assert.NotNull(Scenes.ByName("Diorama"));
        Assert.Equal(["POST user 200", "POST authentication 200", "GET balancing 200"], game.Requests);
    }
}
