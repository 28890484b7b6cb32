using Korvex.Engine;
using Korvex.Quendel.Gameplay.MotionSystem;

namespace Korvex.Quendel.Tests.Motion;

public sealed class GalleryMotionTests
{
    [Fact]
    public void Everything_on_the_motion_page_moves()
    {
        using var host = TestHost.OfContent("Gallery");
        host.Ui.Press("Tabs/Motion");
        host.Ui.Press("Counting/Start");
        host.Run(160);
        var before = Find.All<MotionController>().Select(static motion => (motion.Transform, motion.Transform.ToWorld)).ToList();
        host.Run(7);

        Assert.NotEmpty(before);
        Assert.All(before, static pose => Assert.NotEqual(pose.ToWorld, pose.Transform.ToWorld));
        Assert.Equal(("250", "Loops: 1"), (host.Ui.TextOf("Counting/Number"), host.Ui.TextOf("Events/Laps")));
        Assert.DoesNotContain(host.Log.Lines, static line => line.Kind != LogKind.Log);
    }
}
