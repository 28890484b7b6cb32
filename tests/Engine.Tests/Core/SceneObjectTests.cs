/*
 * Exercises scene objects: their transforms and hierarchy, components, searches, delayed
 * destruction and the order of events on quitting. A test builds a host first, because the objects
 * it then creates live in that host's scenes, and advances frames where an effect is due later.
 * The private component Counted lets a test hook into destruction and quitting, and gives the
 * searches an interface to look for.
 */
using System.Numerics;

namespace Korvex.Engine.Tests;

public sealed class SceneObjectTests
{
    [Theory]
    [InlineData(true, 5, 1)]
    [InlineData(false, 20, 2)] // the local values stay, so the new parent moves and scales them
    public void Reparenting_keeps_the_world_or_the_local_transform(bool keepsWorld, float x, float size)
    {
        using var host = new TestHost();
        var parent = new SceneObject("parent");
        parent.Transform.LocalPosition = new Vector3(10, 0, 0);
        parent.Transform.LocalScale = new Vector3(2);
        var child = new SceneObject("child") { Layer = 3 };
        child.Transform.LocalPosition = new Vector3(5, 0, 0);

        child.SetParent(parent, keepsWorld);
        parent.Layer = 4;

        // The parent sits at 10 with scale 2. Keeping the world transform leaves the child at 5
        // with size 1; keeping the local one gives 10 + 2 * 5 = 20 and size 2.
        Assert.Equal(new Vector3(x, 0, 0), child.Transform.Position);
        Assert.Equal(new Vector3(size), child.Transform.Scale);
        // The parent's layer changed after the child was attached and is not passed on to it.
        Assert.Equal(3, child.Layer);
    }

    [Fact]
    public void Children_can_be_reordered_and_are_found_by_name_while_inactive()
    {
        using var host = new TestHost();
        var parent = new SceneObject("parent");
        foreach (var name in (string[])["a", "b", "c"]) new SceneObject(name).SetParent(parent);
        parent.Children[1].SetActive(false);

        parent.FindChild("b")!.SetSiblingIndex(0);
        // An index past the end means the last place: a, b, c becomes b, a, c by the first move
        // and b, c, a by this one, where a has index 2.
        parent.FindChild("a")!.SetSiblingIndex(9);

        Assert.Equal(["b", "c", "a"], parent.Children.Select(static c => c.Name));
        Assert.Equal(2, parent.FindChild("a")!.SiblingIndex);
    }

    [Fact]
    public void A_duplicate_single_component_is_rejected_with_an_error()
    {
        using var host = new TestHost();
        var owner = new SceneObject("owner");
        var first = owner.AddComponent<Single>();

        // The non-generic overload reports the refusal by returning null and does not throw.
        Assert.Null(owner.AddComponent(typeof(Single)));

        Assert.Same(first, Assert.Single(owner.GetComponents<Single>()));
        Assert.Single(host.Log.Errors, static line => line.Contains(nameof(Single)));
    }

    [Fact]
    public void Searches_skip_inactive_subtrees_and_visit_the_persistent_scene_last()
    {
        using var host = new TestHost(scenes: new CodeScenes().Add("A", static _ => { }).Add("B", static _ => { }));
        var kept = Make("kept");
        Scenes.Keep(kept);
        var off = Make("off");
        Make("below").SetParent(off);
        off.SetActive(false);
        // The object below is not switched off itself but lies under an inactive parent, so the
        // persistent object is the only match left.
        Assert.Same(kept, Find.WithTag("Mark"));
        // Objects created from here on go to scene B, so second lives apart from off and below.
        Scenes.Active = Load();
        var second = Make("second");

        Assert.Same(second, Find.First<ICounted>() is Component found ? found.Owner : null);
        Assert.Same(second, Find.WithTag("Mark"));
        // Unlike First and WithTag, this search includes inactive objects; the persistent scene
        // comes last although its object was made first.
        Assert.Equal(["off", "below", "second", "kept"], Names(includePersistent: true));
        Assert.Equal(["off", "below", "second"], Names(includePersistent: false));
        Scenes.Unload("B");
        // No frame has run since the unload, so searches leave an unloaded scene out immediately.
        Assert.Equal(["off", "below"], Names(includePersistent: false));
        Assert.Same(kept, Find.WithTag("Mark"));

        Scene Load()
        {
            var load = Scenes.Load("B", SceneMode.Additive)!;
            // A load is carried out by a frame, so the scene is available only after this.
            host.Run();
            return load.Scene!;
        }

        static SceneObject Make(string name)
        {
            var made = new SceneObject(name) { Tag = "Mark" };
            made.AddComponent<Counted>();
            return made;
        }

        static IEnumerable<string> Names(bool includePersistent) =>
            Find.All<ICounted>(includePersistent).Select(static found => ((Component)found).Name);
    }

    [Fact]
    public void A_delayed_destroy_uses_scaled_time_and_cascades_within_its_frame()
    {
        using var host = new TestHost();
        var other = new SceneObject("other");
        var target = new SceneObject("target").AddComponent<Counted>();
        // The second destruction is requested while the first is being carried out and must still
        // be finished in that frame.
        target.WhenDestroyed = () => EngineObject.Destroy(other);
        Time.Scale = 0.5f;

        EngineObject.Destroy(target.Owner, 1);
        // Repeating the request must neither bring the destruction forward nor log an error.
        EngineObject.Destroy(target.Owner, 1);
        // A frame adds 0.25 scaled seconds: three give 0.75 and the target still lives, the fourth
        // reaches the delay of 1.
        host.Run(3, 0.5f);
        Assert.False(EngineObject.IsMissing(target) || target.Owner.IsPendingDestroy);
        host.Run(1, 0.5f);

        Assert.True(EngineObject.IsMissing(target) && EngineObject.IsMissing(other));
        Assert.Empty(host.Log.Errors);
    }

    [Fact]
    public void All_quitting_hooks_run_before_anything_is_destroyed()
    {
        using var host = new TestHost();
        var heard = new List<int>();
        // Each hook counts the living components. Destroying one object before the other's hook
        // had run would make the second count 1 instead of 2.
        foreach (var name in (string[])["a", "b"])
            new SceneObject(name).AddComponent<Counted>().WhenQuitting = () => heard.Add(Find.All<Counted>(includePersistent: true).Count);
        // One object becomes persistent while the other stays in its scene, so the rule is checked
        // across both.
        Scenes.Keep(Find.Named("a")!);

        host.Host.Quit();

        Assert.Equal([2, 2], heard);
        Assert.True(host.Host.IsQuitting);
        Assert.Empty(Find.All<Counted>(includePersistent: true));
    }

    private interface ICounted;

    [SingleOnObject]
    private sealed class Single : Component;

    /// <summary>
    /// The callbacks are optional; a test sets the one it needs and the other does nothing.
    /// </summary>
    private sealed class Counted : Component, ICounted
    {
        public Action? WhenDestroyed { get; set; }

        public Action? WhenQuitting { get; set; }

        protected override void OnDestroyed() => WhenDestroyed?.Invoke();

        protected override void OnQuitting() => WhenQuitting?.Invoke();
    }
}
