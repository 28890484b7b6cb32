/*
 * Gives the game 200 frames to settle, then expects 50 frames to allocate nothing, first idle and
 * then with the left button held down.
 */
using Korvex.Engine.Input;

namespace Korvex.Vantor.EndToEnd;

public sealed class AllocationTests
{
    [Fact]
    public void A_frame_allocates_nothing_when_idle_or_during_a_drag()
    {
        using var game = new PlayedGame();
        game.Start();
        game.Host.Run(200);
        Assert.Equal(0, Allocations.Of(() => game.Host.Run(50)));

        game.Host.Input.Pointer = new(800, 450);
        game.Host.Input.Hold(MouseButton.Left);
        game.Host.Run(20);
        Assert.Equal(0, Allocations.Of(() => game.Host.Run(50)));
    }
}
