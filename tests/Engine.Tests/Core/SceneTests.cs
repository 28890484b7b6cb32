/*
 * Checks when scene loads and unloads take effect and in which order their objects come and go.
 * Load and Unload return an operation, and a step of the host completes the pending work. The
 * component Resident writes its creation and destruction to a static log, which DrainLog reads and
 * empties. A test that compares the log drains it after creating the host, as the first scene has
 * already added its entries by then.
 */
namespace Korvex.Engine.Tests;

public sealed class SceneTests
{
    private sealed class Resident : Component
    {
        /// <summary>
        /// Static because the residents are created inside the scene builders, where a test has no
        /// instance to ask.
        /// </summary>
        public static readonly List<string> Log = [];

        /// <summary>
        /// The entry also lists the residents that can be found at this moment, which shows whether
        /// older scenes were already gone.
        /// </summary>
        protected override void OnCreated() => Log.Add($"+{Owner.Name}, sees {string.Join(" ", Find.All<Resident>().Select(static r => r.Owner.Name))}");

        protected override void OnDestroyed() => Log.Add($"-{Owner.Name}");
    }

    private static CodeScenes Two() => new CodeScenes()
        .Add("A", static s => s.Add<Resident>(s.Create("a")))
        .Add("B", static s => s.Add<Resident>(s.Create("b")));

    private static List<string> DrainLog()
    {
        // Copied before the clear, which would otherwise empty the returned list too.
        var log = Resident.Log.ToList();
        Resident.Log.Clear();
        return log;
    }

    [Fact]
    public void A_single_mode_load_unloads_other_scenes_first_and_keeps_persistent_objects()
    {
        using var host = new TestHost(scenes: Two());
        var kept = new SceneObject("kept");
        Scenes.Keep(kept);
        DrainLog();

        var load = Scenes.Load("B", SceneMode.Single)!;
        Assert.False(load.IsDone);
        host.Run();

        // Scene a is gone before b is created, so b sees only itself.
        Assert.Equal(["-a", "+b, sees b"], DrainLog());
        Assert.Equal([load.Scene!], Scenes.All);
        Assert.Same(kept, Find.Named("kept"));
    }

    [Fact]
    public void Each_load_returns_its_own_scene_and_lookup_by_name_finds_the_newest()
    {
        using var host = new TestHost(scenes: Two());
        var first = Scenes.Load("B", SceneMode.Additive)!;
        var second = Scenes.Load("B", SceneMode.Additive)!;
        Scene? seenInside = null;
        // Runs when the first load completes, before the second scene can be found; otherwise the
        // lookup would return the newer one.
        first.Completed += () => seenInside = Scenes.ByName("B");
        host.Run();

        Assert.Same(first.Scene, seenInside);
        Assert.NotSame(first.Scene, second.Scene);
        Assert.Same(second.Scene, Scenes.ByName("B"));
        Scenes.Unload(second.Scene!);
        // Unloading hides the scene from lookups at once, but its root objects remain until the
        // next frame destroys them.
        Assert.False(second.Scene!.IsLoaded);
        Assert.Same(first.Scene, Scenes.ByName("B"));
        Assert.Single(second.Scene.Roots);
        host.Run();
        Assert.Empty(second.Scene.Roots);
    }

    [Fact]
    public void An_unload_during_loading_is_deferred_and_an_unknown_scene_logs_an_error()
    {
        using var host = new TestHost(scenes: Two());
        DrainLog();
        var load = Scenes.Load("B", SceneMode.Additive)!;
        // B does not exist yet, so this request has to wait for the load ahead of it. One frame
        // then does both, and the log shows +b followed by -b.
        var unload = Scenes.Unload("B")!;

        Assert.Null(Scenes.Load("C", SceneMode.Additive));
        Assert.Null(Scenes.Load(7, SceneMode.Additive));
        host.Run();

        Assert.True(load.IsDone && unload.IsDone);
        Assert.Equal(["+b, sees a b", "-b"], DrainLog());
        // One error comes from the unknown name and one from the index 7, as there are just two
        // scenes.
        Assert.Equal(2, host.Log.Lines.Count(static l => l.Kind == LogKind.Error));
    }

    [Fact]
    public void Code_awaiting_a_load_resumes_before_the_scenes_components_start()
    {
        var started = new List<string>();
        using var host = new TestHost(scenes: new CodeScenes().Add("A", static _ => { }).Add("B", s =>
        {
            s.Add<Starter>(s.Create("off")).Started = started;
            s.Add<Starter>(s.Create("on")).Started = started;
        }));

        async Task LoadAndHide()
        {
            var load = Scenes.Load("B", SceneMode.Additive)!;
            // The code after this runs when the scene's objects exist but have not started, so
            // hiding the first root keeps its OnStarted from being called.
            await load;
            load.Scene!.Roots[0].SetActive(false);
        }

        var task = LoadAndHide();
        host.Run();

        // Checked explicitly, since an exception inside the discarded part of the frame would
        // otherwise stay hidden in the task.
        Assert.True(task.IsCompletedSuccessfully);
        Assert.Equal(["on"], started);
    }

    private sealed class Starter : Component
    {
        public List<string> Started { get; set; } = [];

        protected override void OnStarted() => Started.Add(Owner.Name);
    }
}
