using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.Prototype.Debug;

namespace Korvex.Vantor.EndToEnd.DevTools;

public sealed class DebugHelperTests
{
    [Theory]
    [InlineData(BuildFlavour.Maker, "speed = 3|height = 2")]
    [InlineData(BuildFlavour.Release, "")]
    public void An_on_screen_entry_keeps_its_place(BuildFlavour flavour, string expected)
    {
        using var host = new TestHost(change: services => services with { Flavour = flavour });

        OnScreenDebugLogger.Log("speed", 1);
        OnScreenDebugLogger.Log("gone", 0);
        OnScreenDebugLogger.Log("height", 2);
        OnScreenDebugLogger.RemoveLog("speed");
        OnScreenDebugLogger.RemoveLog("gone");
        OnScreenDebugLogger.Log("speed", 3);
        host.Run(2);

        var lines = Find.All<Label>().Where(static label => label.IsActiveAndEnabled).OrderByDescending(static label => label.Transform.Position.Y);
        Assert.Equal(expected, string.Join('|', lines.Select(static label => label.ShownText)));
        Assert.Empty(host.Log.Errors);
    }
}
