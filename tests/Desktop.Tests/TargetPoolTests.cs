/*
 * Checks that a pool hands out the same render target while name, size and format stay, and drops
 * it once sizes keep changing.
 */
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Rendering;

namespace Korvex.Engine.Desktop.Tests;

public sealed class TargetPoolTests(WindowFixture window)
{
    [Fact]
    public void A_target_is_pooled_for_reuse_except_while_the_size_changes_every_frame() => window.Run(static _ =>
    {
        var pool = new TargetPool();
        var first = pool.Get("lit", PixelRect.OfSize(16, 16), ColorFormat.Rgba8);
        for (var i = 0; i < 10; i++) pool.ReleaseUnused();
        Assert.Same(first, pool.Get("lit", PixelRect.OfSize(16, 16), ColorFormat.Rgba8));

        // Widths 17 to 79 make 63 rounds without a request for 16, after which the first target
        // has lost its framebuffer.
        for (var width = 17; width < 80; width++)
        {
            var current = pool.Get("lit", PixelRect.OfSize(width, 16), ColorFormat.Rgba8);
            pool.ReleaseUnused();
            Assert.NotEqual(0u, current.Framebuffer);
        }

        Assert.Equal(0u, first.Framebuffer);
        pool.Release();
    });
}
