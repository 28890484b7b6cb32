/*
 * Plays the menu through its real input path to check which popup Escape or a click closes. Paths
 * go through Press, and keys and mouse buttons are held for one Run before their release, because
 * the game only sees input while frames run. The popups are opened and closed in one session, so a
 * popup left open by one step would disturb the next.
 */
using Korvex.Engine.Input;

namespace Korvex.Vantor.EndToEnd.Menu;

public sealed class PopupTests : IDisposable
{
    private readonly PlayedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Escape_closes_only_the_topmost_popup()
    {
        _game.StartInMenu();
        Press(ChallengeCards.PathOf(_game, "Submission", "Valley"));
        AssertEscapeCloses("ChallengeDetails/Card");
        Press("Main_SidePanel/Inbox");
        AssertEscapeCloses("MessageInbox/Card");

        Press("Main_SidePanel/Settings");
        Press("Settings/Card/Faq");
        AssertEscapeCloses("FaqWindow/Card");
        // Settings must have survived the Escape that closed the FAQ above it; the visibility
        // check inside the helper proves that before the second Escape is sent.
        AssertEscapeCloses("Settings/Card");

        _game.OpenTab("Player");
        Press("Player/Rename");
        AssertEscapeCloses("Text entry/Card");
        Assert.False(_game.Ui.IsVisible("DarkeningOverlay"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_double_click_leaves_its_popup_open_and_a_later_click_beside_it_closes_it()
    {
        _game.StartInMenu();
        _game.Ui.Press("Main_SidePanel/Inbox");
        _game.Host.RunUntil(() => _game.Ui.IsVisible("MessageInbox/Card"));
        // This click follows the opening press without extra frames, so it counts as the second
        // half of a double click. Frames added before it would turn it into the later click below.
        Click();
        Assert.True(_game.Ui.IsVisible("MessageInbox/Card"));

        Click();
        Assert.False(_game.Ui.IsVisible("MessageInbox/Card"));
    }

    private void Press(string path)
    {
        _game.Ui.Press(path);
        _game.Host.Run(60);
    }

    private void Click()
    {
        _game.Host.Input.Hold(MouseButton.Left);
        _game.Host.Run();
        _game.Host.Input.Release(MouseButton.Left);
        _game.Host.Run(60);
    }

    private void AssertEscapeCloses(string path)
    {
        Assert.True(_game.Ui.IsVisible(path), path);
        _game.Host.Input.Hold(Key.Escape);
        _game.Host.Run();
        _game.Host.Input.Release(Key.Escape);
        _game.Host.Run(60);
        Assert.False(_game.Ui.IsVisible(path), path);
    }
}
