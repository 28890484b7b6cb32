/*
 * Tests that AsynchronousSceneLoader reports through callbacks as well as tasks and tells apart
 * scenes loaded under the same name. Both tests open a TestHost with two empty scenes and bind the
 * routine runner before they use the loader.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Tests.Scenes;

public sealed class AsynchronousSceneLoaderTests
{
    private readonly CodeScenes _scenes = new CodeScenes().Add("First", _ => { }).Add("Island", _ => { });

    [Fact]
    public async Task Each_load_returns_its_own_scene()
    {
        using var test = new TestHost(scenes: _scenes);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        var loader = new AsynchronousSceneLoader();
        Scene? byCallback = null;

        loader.LoadScene("Island", scene => byCallback = scene);
        // Requested before a frame has run, so the two loads of Island overlap, and a lookup by
        // name could return the same scene twice.
        var byTask = loader.LoadSceneAsync("Island");
        test.Run(2);

        Assert.True(byTask.IsCompletedSuccessfully);
        Assert.Equal("Island", byCallback!.Name);
        var second = await byTask;
        Assert.NotSame(byCallback, second);

        var unload = loader.UnloadSceneAsync(byCallback);
        test.Run(2);
        Assert.True(unload.IsCompletedSuccessfully);
        Assert.False(byCallback.IsLoaded);
        // Unloading by scene object removes one Island and leaves its namesake.
        Assert.True(second.IsLoaded);
    }

    [Fact]
    public void An_unknown_scene_fails_to_load_and_counts_as_unloaded()
    {
        using var test = new TestHost(scenes: _scenes);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        var loader = new AsynchronousSceneLoader();
        var calls = new List<string>();

        var load = loader.LoadSceneAsync("Atlantis");
        loader.LoadScene("Atlantis", _ => calls.Add("loaded"));
        loader.UnloadScene("Atlantis", () => calls.Add("unloaded"));

        // No frame has run, so the failure and the unload callback both come from within the
        // calls. The load callback is not told of the failure.
        Assert.True(load.IsFaulted);
        Assert.Equal(["unloaded"], calls);
    }
}
