/*
 * Checks that the listed shader states compile without graphics errors, that a render target
 * failing in a second context leaves the handles of the first alone, and that drawing records a
 * draw state once. The tests run on the window's thread through the fixture. Each has its own
 * temporary folder, which serves as the data folder or takes the record, and Dispose deletes it.
 * The two tests that need more than the window are skipped unless a software driver runs on Linux.
 */
using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Precompiling;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Compiling shaders ahead of their first use.</summary>
public sealed class PrecompilingTests(WindowFixture window) : IDisposable
{
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory();

    public void Dispose() => _data.Delete(recursive: true);

    [Fact]
    public void Every_listed_state_can_be_drawn() => window.Run(test =>
    {
        Assert.SkipUnless(Gl.IsSoftware && OperatingSystem.IsLinux(), "Only a software driver compiles ahead.");
        var folders = new DataFolders(_data.FullName, DataFolders.FindContent());

        // The wait is the whole body of the using, so the compiler is disposed before the
        // assertions. The result of the wait is dropped, so a timeout can only show in them.
        using (var compiler = new ShaderPrecompiler(folders, windowHasAlpha: false))
            SpinWait.SpinUntil(() => compiler.IsDone, TimeSpan.FromMinutes(2));

        Assert.Empty(test.Errors);
        Assert.Single(_data.GetFiles()); // says that later starts need not compile
    });

    [Fact]
    public void A_render_target_that_fails_in_another_context_deletes_none_of_the_games() => window.Run(static _ =>
    {
        Assert.SkipUnless(Gl.IsSoftware && OperatingSystem.IsLinux(), "Only a software driver compiles ahead.");
        var target = new GpuTarget(8, 8, ColorFormat.Rgba8);
        var display = OffscreenContext.OpenDisplay();
        // A long-running task gets a thread of its own, which keeps the second context off the
        // window's thread.
        Task.Factory.StartNew(() =>
        {
            using var context = OffscreenContext.TryCreate(display, hasAlpha: false);
            // One round more than the handle's number, so handles counted from 1 can reach the one
            // that the target holds in the window.
            for (var i = 0; i <= target.Framebuffer; i++) // every context counts its handles from 1
                Assert.Throws<InvalidOperationException>(static () => new GpuTarget(8, 8, ColorFormat.None));
        }, TaskCreationOptions.LongRunning).GetAwaiter().GetResult();
        OffscreenContext.CloseDisplay(display);
        // Finalizers must run before the queue is emptied. A handle queued by mistake is then
        // deleted here, and the target below would not read back white.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GpuDeleteQueue.Empty();

        target.Begin();
        Gl.Clear(Color.White);
        Assert.Equal(byte.MaxValue, target.ReadPixels()[0]);
        target.Release();
    });

    [Fact]
    public void Each_state_is_recorded_once() => window.Run(test =>
    {
        var file = Path.Combine(_data.FullName, DrawState.FileName);
        _ = WindowTest.Camera(new Vector3(0, 12, -18), 30);
        _ = WindowTest.Box(Vector3.Zero, Color.White);
        DesktopHost.RecordDrawStates(file);
        test.Draw();
        test.Draw();
        Gl.Drawing = null;

        var lines = File.ReadAllLines(file);
        Assert.Equal(lines.Distinct(), lines);
        Assert.Equal(lines, lines.Select(static line => DrawState.Parse(line).ToString()));
        var box = Assert.Single(lines.Select(DrawState.Parse), static state => state is { Shader: "Town", Pass: ShaderPass.Color });
        Assert.Equal(new DrawOptions(Blending.None, TestsDepth: true, WritesDepth: true), box.Options);
        Assert.Contains(new DrawAttribute(Location: 9, Size: 4, Type: 0x1406, Stride: 64, Divisor: 1, Buffer: 3, Offset: 16), box.Attributes);
        Assert.Contains(box.Textures, static texture => texture is { Sampler: "shadowMap", Format: (uint)DepthFormat.Depth16 });
    });
}
