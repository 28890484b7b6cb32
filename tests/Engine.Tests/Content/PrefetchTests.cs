/*
 * Checks reading files ahead on other threads, and how loading is spread over frames when a window
 * is shown. WindowGraphics makes the host limit its loading time per frame, and GatedLoader lets a
 * test hold back a file and count the reads. Both the gate and the counter are static, so a test
 * that changes them has to reset them or leave the gate open for the others.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class PrefetchTests
{
    [Fact]
    public void A_broken_prefetched_file_is_reported_once_and_replaced()
    {
        using var folder = new ContentFolder(
            ("project.yaml", ContentFolder.Project), ("Broken.png", "no picture"),
            ("Town.scene", "objects: [{ name: Wall, components: [{ type: RawImage, _texture: { asset: Broken } }] }]"));
        using var test = folder.Open();

        // Prepare starts reading the scene's files, and the load then needs the same picture. The
        // failure must be reported once for both, and a replacement texture set.
        Scenes.Prepare("Town");
        Scenes.Load("Town", SceneMode.Additive);
        test.Run(5);

        Assert.NotNull(Find.First<RawImage>()!.Texture);
        Assert.Contains("Broken.png", Assert.Single(folder.Messages));
    }

    [Fact]
    public void A_window_does_not_wait_for_a_file_that_another_thread_still_reads()
    {
        using var folder = new ContentFolder(("Slow.gated", ""), ("Quick.txt", ""));
        using var test = folder.Open();
        test.Host.Graphics = new WindowGraphics();
        // Closes the gate so that the read of Slow blocks. Quick has to finish within three frames
        // all the same.
        GatedLoader.Gate.Reset();

        var slow = App.Assets.Load<TextAsset>("Slow");
        var quick = App.Assets.Load<TextAsset>("Quick");
        test.Run(3);

        Assert.Equal((AssetStatus.Running, AssetStatus.Succeeded), (slow.Status, quick.Status));
        // Opens the gate again, for this file and for later tests. Frames must keep running while
        // waiting, since they are what completes the load.
        GatedLoader.Gate.Set();
        SpinWait.SpinUntil(() =>
        {
            test.Run();
            return slow.IsDone;
        });
        Assert.Equal(AssetStatus.Succeeded, slow.Status);
    }

    [Fact]
    public void What_the_game_does_with_a_loaded_file_counts_towards_the_time_for_loading_in_a_frame()
    {
        using var folder = new ContentFolder(("Long.txt", ""), ("Next.txt", ""));
        using var test = folder.Open();
        test.Host.Graphics = new WindowGraphics();
        App.Assets.LoadAll<TextAsset>(["Long", "Next"]);
        SpinWait.SpinUntil(() =>
        {
            test.Run();
            return !App.Assets.IsLoading;
        });

        test.Host.Scenes.LoadDelay = 1;
        var first = App.Assets.Load<TextAsset>("Long");
        // The handler sleeps in the frame that completes the first file. This uses up that frame's
        // time for loading, so the second file is still running after two frames and finishes in
        // the third.
        first.Completed += static () => Thread.Sleep(50);
        var next = App.Assets.Load<TextAsset>("Next");
        test.Run(2);

        Assert.Equal((AssetStatus.Succeeded, AssetStatus.Running), (first.Status, next.Status));
        test.Run();
        Assert.Equal(AssetStatus.Succeeded, next.Status);
    }

    [Fact]
    public void Files_are_read_ahead_with_what_they_refer_to_and_handed_over_once()
    {
        using var folder = new ContentFolder(
            ("project.yaml", ContentFolder.Project),
            ("Hall.template", "children: [{ template: Door }, { template: Window }]"),
            ("Door.template", "components: [{ type: RawImage, _texture: { asset: Wood } }]"),
            ("Window.template", "template: Door"), ("Other.template", ""), ("Wood.png", ""));
        var catalogue = ContentCatalogue.Read(folder.Path, folder.Problems);
        var ahead = new ReadAhead(catalogue);
        // Reading follows references: Hall leads to Door and Window, and Door to Wood. Window is
        // passed as already loaded and is therefore left out.
        ahead.Begin(["Hall"], loaded: catalogue.Find("Window"));

        Assert.NotNull(ahead.Take("Door.template")?.Root);
        // Taking a file hands it over, so a second call finds nothing. Other is null for a
        // different reason: nothing refers to it.
        Assert.Null(ahead.Take("Door.template"));
        Assert.Null(ahead.Take("Window.template"));
        Assert.Null(ahead.Take("Other.template"));
        Assert.Equal("Wood", Assert.Single(ahead.Assets).Name);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void What_was_read_ahead_is_not_read_again_unless_it_was_dropped(bool isDropped, int reads)
    {
        using var folder = new ContentFolder(("Hall.template", "components: [{ type: RawImage, _texture: { asset: Wall } }]"), ("Wall.gated", ""));
        using var test = folder.Open();
        test.Host.Graphics = new WindowGraphics();
        // The counter is static and may still hold reads from another case.
        GatedLoader.Reads = 0;

        App.Assets.ReadAhead(["Hall"]);
        // Waits until Wall has been read ahead before going on, as dropping it earlier would leave
        // the number of reads open. The limit turns a missing read into a failure instead of a
        // hang.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            test.Run();
            return GatedLoader.Reads == 1;
        }, TimeSpan.FromMinutes(1)));
        // An empty list replaces the earlier request and drops what was read for it, so the load
        // below has to read Wall a second time.
        if (isDropped) App.Assets.ReadAhead([]);
        var wall = App.Assets.Load<TextAsset>("Wall");
        SpinWait.SpinUntil(() =>
        {
            test.Run();
            return wall.IsDone;
        });

        Assert.Equal(reads, GatedLoader.Reads);
    }

    private sealed class GatedLoader : IAssetLoader
    {
        /// <summary>
        /// Raised on whichever thread loads the file and polled by the test, hence the Interlocked
        /// and Volatile access.
        /// </summary>
        private static int _reads;

        public static int Reads
        {
            get => Volatile.Read(ref _reads);
            set => Volatile.Write(ref _reads, value);
        }

        /// <summary>
        /// Starts open, so files load normally unless a test resets it.
        /// </summary>
        public static ManualResetEventSlim Gate { get; } = new(true);

        public IReadOnlyList<string> Extensions { get; } = [".gated"];

        /// <summary>
        /// Declares that files can be loaded away from the main thread, which the test with the
        /// closed gate depends on.
        /// </summary>
        public bool IsIndependent(AssetEntry entry) => true;

        public EngineObject Load(AssetFile file)
        {
            // If the main thread waited for this too, the test would fail and not hang.
            Gate.Wait(TimeSpan.FromMinutes(1));
            // Counted after the gate, so a file that is still held back does not show up in Reads.
            Interlocked.Increment(ref _reads);
            return new TextAsset(file.Name, file.ReadBytes());
        }
    }

    /// <summary>Like a window's, which limits the time for loading in each frame.</summary>
    private sealed class WindowGraphics : IGraphics
    {
        public void Render(CameraView view)
        {
        }

        public void Execute(DrawCommands commands)
        {
        }

        public byte[] ReadPixels(RenderTexture texture) => [];
    }
}
