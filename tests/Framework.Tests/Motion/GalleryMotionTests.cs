using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Quendel.Core.Utilities;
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

    [Fact]
    public void Clip_events_switch_the_trail_and_the_smoke_and_spawned_objects_do_not_pile_up()
    {
        using var host = TestHost.OfContent("Gallery");
        host.Ui.Press("Tabs/Motion");
        host.Run(20, 0.1f);
        var trail = Find.First<TrailRenderer>()!;
        var smoke = Find.First<ParticleSystem>()!;
        Assert.True(trail.Enabled && smoke.IsPlaying);

        host.Run(37, 0.1f);
        Assert.False(trail.Enabled || smoke.IsPlaying);
        Assert.InRange(Find.All<DestroyObjectHandler>().Count, 1, 3);
        Assert.DoesNotContain(host.Log.Lines, static line => line.Kind != LogKind.Log);
    }
}
