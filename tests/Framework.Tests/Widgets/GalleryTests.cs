/*
 * Plays the authored Gallery content as a user would: it presses tabs, buttons and list items
 * through the UI driver and reads back the visible texts. Each test loads its own host and
 * disposes it at the end. Calls to Run between the steps give pages, popups and layouts time to
 * settle before they are checked. The last test checks the opposite case, that an idle gallery
 * neither redraws nor allocates.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.Tests.Widgets;

/// <summary>Checks that the controls in the authored gallery respond.</summary>
public sealed class GalleryTests
{
    [Fact]
    public void Tabs_open_pages_and_a_popup_covers_them()
    {
        using var test = TestHost.OfContent("Gallery");
        test.Run(5);
        Assert.Equal("Harbour Row", test.Ui.TextOf("Harbour/Title"));

        test.Ui.Press("Tabs/Text");
        // The title belongs to the page that has just closed, and the text of something hidden
        // reads as empty.
        Assert.Equal(("", "125 / 500"), (test.Ui.TextOf("Harbour/Title"), test.Ui.TextOf("Rich/Figure")));

        test.Ui.Press("Popup button");
        test.Run(20);
        Assert.Equal("No connection", test.Ui.TextOf("Popup/Card/Title"));
        // Pressing a covered control throws, and the message names what is in the way.
        Assert.Contains("Popup", Assert.Throws<InvalidOperationException>(() => test.Ui.Press("Tabs/Home")).Message);

        test.Ui.Press("Card/Close");
        test.Run(20);
        Assert.False(test.Ui.IsVisible("Popup/Card"));
        test.Ui.Press("Tabs/Home");
        Assert.True(test.Ui.IsVisible("Harbour/Title"));
        Assert.DoesNotContain(test.Log.Lines, static l => l.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void Controls_and_lists_respond_at_any_window_size()
    {
        using var test = TestHost.OfContent("Gallery");
        test.Ui.Press("Tabs/Controls");
        test.Ui.Press("Languages");
        test.Run();
        Assert.Equal("English Deutsch Français Español", test.Ui.TextOf("Languages/List"));

        // The window changes size while the language list is open, so later presses must hit
        // controls at their new places.
        test.Host.Services.Device.ScreenSize = new Vector2(2000, 1000);
        test.Run();
        test.Ui.Press("Writing/Name");
        test.Ui.Type("Old mill");
        Assert.Equal("Old mill", test.Ui.TextOf("Writing/Name"));
        Assert.False(test.Ui.IsVisible("Languages/List"));

        test.Ui.Press("Tabs/Lists");
        test.Ui.Drag("Messages/Content/Second", new Vector2(0, 150), 0.2f);
        Assert.False(test.Ui.IsVisible("Messages/Content/First"));

        test.Host.Services.Device.ScreenSize = new Vector2(1200, 900);
        test.Run(2);
        test.Ui.Press("Content/One");
        Assert.Equal("Clicks: 1", test.Ui.TextOf("Recycling/Clicks"));
    }

    [Fact]
    public void Nothing_happens_while_nothing_changes()
    {
        using var test = TestHost.OfContent("Gallery");
        // The first 60 steps let start-up work finish; otherwise it would count as redraws or
        // allocations below.
        test.Run(60);
        var canvases = CanvasList.InDrawOrder.ToArray();
        // The array fixes the versions as they are now, while the query in the last assertion
        // reads them after the 50 idle steps.
        var drawn = canvases.Select(static c => c.DrawVersion).ToArray();
        Assert.Equal(0, Allocations.Of(() => test.Run(50)));
        Assert.Equal(drawn, canvases.Select(static c => c.DrawVersion));
    }
}
