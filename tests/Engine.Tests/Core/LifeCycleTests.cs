namespace Korvex.Engine.Tests;

public sealed class LifeCycleTests
{
    private sealed class Probe : Component
    {
        public static readonly List<string> Calls = [];

        public Action<Probe>? WhenCreated;

        public Action<Probe>? WhenUpdated;

        public Action<Probe>? WhenDestroyed;

        public Probe? Other;

        private void Say(string what) => Calls.Add($"{Owner.Name}.{what}");

        protected override void OnCreated()
        {
            Say("created");
            WhenCreated?.Invoke(this);
        }

        protected override void OnEnabled() => Say("enabled");

        protected override void OnDisabled() => Say("disabled");

        protected override void OnStarted() => Say("started");

        protected override void OnUpdate()
        {
            Say("update");
            WhenUpdated?.Invoke(this);
        }

        protected override void OnLateUpdate() => Say("late");

        protected override void OnDestroyed()
        {
            Say("destroyed");
            WhenDestroyed?.Invoke(this);
        }
    }

    private static List<string> DrainLog()
    {
        var calls = Probe.Calls.ToList();
        Probe.Calls.Clear();
        return calls;
    }

    [Fact]
    public void A_scene_creates_all_then_enables_all_then_starts_and_updates()
    {
        DrainLog();
        using var host = new TestHost(scene =>
        {
            var a = scene.Create("a");
            scene.Add<Probe>(a);
            scene.Add<Probe>(scene.Create("a1", a));
            scene.Add<Probe>(scene.Create("b"));
        });

        Assert.Equal(["a.created", "a1.created", "b.created", "a.enabled", "a1.enabled", "b.enabled",
            "a.started", "a1.started", "b.started", "a.update", "a1.update", "b.update", "a.late", "a1.late", "b.late"], DrainLog());
    }

    [Fact]
    public void The_first_hook_finds_components_whose_own_hook_has_not_run()
    {
        Probe? seen = null;
        using var host = new TestHost(scene =>
        {
            var first = scene.Add<Probe>(scene.Create("first"));
            var last = scene.Add<Probe>(scene.Create("last"));
            first.Other = last;
            first.WhenCreated = p => seen = Find.All<Probe>().Last(x => ReferenceEquals(x, p.Other));
        });

        Assert.Equal("last", seen?.Owner.Name);
    }

    [Fact]
    public void Descendants_of_an_object_deactivated_by_its_hook_get_no_hooks()
    {
        DrainLog();
        using var host = new TestHost(scene =>
        {
            var a = scene.Create("a");
            scene.Add<Probe>(a).WhenCreated = p => p.Owner.SetActive(false);
            scene.Add<Probe>(scene.Create("below", a));
        });

        Assert.Equal(["a.created"], DrainLog());
    }

    [Fact]
    public void An_object_that_destroys_itself_on_creation_does_not_affect_its_siblings()
    {
        DrainLog();
        using var host = new TestHost(scene =>
        {
            var parent = scene.Create("parent");
            scene.Add<Probe>(scene.Create("twin", parent)).WhenCreated = p => EngineObject.DestroyNow(p.Owner);
            var next = scene.Create("next", parent);
            scene.Add<Probe>(next).WhenCreated = EngineObject.DestroyNow;
            scene.Add<Probe>(next);
        });

        Assert.Equal(["twin.created", "twin.destroyed", "next.created", "next.destroyed", "next.created", "next.enabled",
            "next.started", "next.update", "next.late"], DrainLog());
    }

    [Fact]
    public void An_object_reparented_during_scene_activation_keeps_its_hook_order()
    {
        DrainLog();
        using var host = new TestHost(scene =>
        {
            var early = scene.Create("early");
            var mover = scene.Add<Probe>(scene.Create("mover"));
            var moved = scene.Create("moved");
            scene.Add<Probe>(moved);
            scene.Add<Probe>(scene.Create("below", moved));
            scene.Add<Probe>(scene.Create("last"));
            mover.WhenCreated = _ => moved.SetParent(early);
        });

        Assert.Equal(["mover.created", "moved.created", "below.created", "last.created",
            "mover.enabled", "moved.enabled", "below.enabled", "last.enabled"], DrainLog()[..8]);
    }

    [Fact]
    public void Destroying_again_from_the_destroy_hook_runs_it_only_once()
    {
        using var host = new TestHost();
        var probe = new SceneObject("probe").AddComponent<Probe>();
        new SceneObject("below").SetParent(probe.Owner);
        probe.WhenDestroyed = static p => EngineObject.DestroyNow(p.Owner);
        DrainLog();

        EngineObject.DestroyNow(probe.Owner);

        Assert.Equal(["probe.disabled", "probe.destroyed"], DrainLog());
        Assert.True(probe.Owner.IsDestroyed);
    }

    [Fact]
    public void A_component_disabled_during_update_is_skipped_even_when_the_list_grows()
    {
        using var host = new TestHost();
        var first = new SceneObject("first").AddComponent<Probe>();
        var second = new SceneObject("second").AddComponent<Probe>();
        DrainLog();
        first.WhenUpdated = _ =>
        {
            for (var i = 0; i < 200; i++) new SceneObject("more").AddComponent<Probe>();
            second.Enabled = false;
        };

        host.Run();

        Assert.DoesNotContain("second.update", DrainLog());
    }

    [Fact]
    public void An_object_that_was_never_active_gets_no_hooks_but_its_components_are_found()
    {
        DrainLog();
        Probe? probe = null;
        using (var host = new TestHost(scene =>
        {
            var hidden = scene.Create("hidden");
            hidden.SetActive(false);
            probe = scene.Add<Probe>(hidden);
        }))
        {
            Assert.Null(Find.First<Probe>());
            Assert.Same(probe, Assert.Single(Find.All<Probe>()));
            EngineObject.Destroy(probe);
            host.Run();
        }

        Assert.Empty(DrainLog());
    }

    [Fact]
    public void Destroyed_objects_leave_searches_immediately_and_are_missing_after_the_frame()
    {
        using var host = new TestHost();
        var parent = new SceneObject("parent");
        var child = new SceneObject("child");
        child.SetParent(parent);
        var probe = child.AddComponent<Probe>();
        var moved = new SceneObject("moved");
        moved.SetParent(child);
        DrainLog();

        EngineObject.Destroy(child);
        moved.SetParent(parent);

        Assert.False(EngineObject.IsMissing(probe));
        Assert.Null(Find.First<Probe>());
        Assert.Equal([moved], parent.Children);
        host.Run();
        Assert.True(EngineObject.IsMissing(probe));
        Assert.True(EngineObject.IsMissing(child));
        Assert.False(EngineObject.IsMissing(moved));
        Assert.Equal(["child.started", "child.update", "child.late", "child.disabled", "child.destroyed"], DrainLog());
    }

    [Fact]
    public void A_copy_remaps_internal_references_and_keeps_the_name()
    {
        using var host = new TestHost();
        var assembly = SceneAssembly.ForTemplate();
        var template = assembly.Create("Tree");
        var part = assembly.Create("Part", template);
        var link = assembly.Add<Link>(template);
        link.Target = assembly.Add<Link>(part);
        link.Numbers.Add(3);

        var copy = Templates.Instantiate(link);

        Assert.Equal("Tree", copy.Owner.Name);
        Assert.Same(copy.Owner.FindChild("Part"), copy.Target!.Owner);
        Assert.NotSame(link.Target, copy.Target);
        copy.Numbers.Add(4);
        Assert.Equal([3], link.Numbers);
        Assert.True(copy.Owner.IsActiveInHierarchy);
    }

    [Fact]
    public void Instantiate_returns_the_right_component_when_another_is_pending_destroy()
    {
        using var host = new TestHost();
        var owner = new SceneObject("Tree");
        EngineObject.Destroy(owner.AddComponent<Link>());
        var kept = owner.AddComponent<Link>();
        kept.Numbers.Add(3);
        owner.AddComponent<Link>();

        Assert.Equal([3], Templates.Instantiate(kept).Numbers);
    }

    [Fact]
    public void Moving_to_another_scene_does_not_cancel_a_pending_destroy()
    {
        using var host = new TestHost();
        var gone = new SceneObject("Gone");
        EngineObject.Destroy(gone);

        Scenes.Keep(gone);
        host.Run();

        Assert.True(gone.IsDestroyed);
        Assert.DoesNotContain(gone, Scenes.Persistent.Roots);
    }

    private sealed class Link : Component
    {
        [Authored] private Link? _target;
        [Authored] private List<int> _numbers = [];

        public Link? Target { get => _target; set => _target = value; }

        public List<int> Numbers => _numbers;
    }
}
