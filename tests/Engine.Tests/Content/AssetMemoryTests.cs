/*
 * Checks which assets stay in memory when a scene is unloaded, and how a scene is loaded and
 * unloaded through a handle. Three themes stand for the three cases: referenced by a scene, held
 * by a handle, and released. Object ids tell whether a later load returns the same object or a new
 * one, so the test need not hold the objects themselves.
 */
using System.Runtime.CompilerServices;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class AssetMemoryTests
{
    private static readonly (string, string)[] _files =
    [
        ("Used.asset", "type: Theme"), ("Held.asset", "type: Theme"), ("Idle.asset", "type: Theme"),
        ("First.scene", "objects: []"),
        ("Second.scene", "address: Yard\nobjects: [{ name: Desk, components: [{ type: Sample, _theme: { asset: Used } }] }]"),
    ];

    [Fact]
    public void Only_referenced_assets_survive_an_unload()
    {
        using var folder = new ContentFolder(_files);
        using var host = folder.Open();
        // Second keeps Used alive through its Desk, and its presence leaves a scene loaded when
        // First goes.
        Scenes.Load("Second", SceneMode.Additive);
        host.Run();
        var handle = EngineHost.Current.Assets.Load<Theme>("Held");
        var ids = LoadAndRelease(host);

        Scenes.Unload(Scenes.ByName("First")!);
        host.Run();
        GC.Collect();

        Assert.Equal([ids.Used, ids.Held], [IdOf(host, "Used"), IdOf(host, "Held")]);
        Assert.NotEqual(ids.Idle, IdOf(host, "Idle"));
        EngineHost.Current.Assets.Release(handle);
        // The first release ends the handle's claim. The second has nothing left to release and
        // causes the one warning.
        EngineHost.Current.Assets.Release(handle);
        Assert.Single(host.Log.Lines, static l => l.Kind == LogKind.Warning);
    }

    [Fact]
    public void A_scene_loads_by_address_without_activation_and_unloads_by_handle()
    {
        using var folder = new ContentFolder(_files);
        using var host = folder.Open();
        var assets = EngineHost.Current.Assets;
        // Yard is the address in the header of Second.scene. Without activation the objects exist
        // but stay inactive until Wake.
        var load = assets.LoadScene("Yard", SceneMode.Additive, activateOnLoad: false);
        host.Run();

        var sample = load.Result!.Roots[0].GetComponent<Sample>()!;
        Assert.Null(sample.SeenWhenCreated);
        Assert.False(sample.Owner.IsActiveInHierarchy);
        load.Result.Wake();
        Assert.True(sample.Owner.IsActiveInHierarchy);
        var unload = assets.UnloadScene(load)!;
        host.Run();

        Assert.True(unload.IsDone && sample.IsDestroyed);
        Assert.Null(assets.LoadScene("Nowhere", SceneMode.Additive).Result);
    }

    /// <summary>
    /// Not inlined, so that no reference to a theme lingers in the caller's frame and keeps it
    /// alive through the collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (int Used, int Held, int Idle) LoadAndRelease(TestHost host) => (IdOf(host, "Used"), IdOf(host, "Held"), IdOf(host, "Idle"));

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int IdOf(TestHost host, string address)
    {
        var load = EngineHost.Current.Assets.Load<Theme>(address);
        if (!load.IsDone) host.Run();
        var id = load.Result!.Id;
        EngineHost.Current.Assets.Release(load);
        return id;
    }
}
