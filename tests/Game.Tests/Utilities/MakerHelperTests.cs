/*
 * Runs helpers that act in the maker build under both build flavours and compares the outcomes.
 * Each test starts a host whose services carry the flavour, triggers the helper through a scene
 * object, and checks a visible effect: a surviving entity, a recorded call or the serialized
 * component.
 */
using System.Text.RegularExpressions;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Utilities;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class MakerHelperTests
{
    [Theory]
    [InlineData(BuildFlavour.Maker, false)]
    [InlineData(BuildFlavour.Release, true)]
    public void Entities_are_cleared_with_the_object_only_in_the_maker(BuildFlavour flavour, bool survives)
    {
        // The flavour is replaced while the host is being set up, so it is in place before the
        // component under test is created.
        using var test = new TestHost(change: services => services with { Flavour = flavour });
        var entity = EntityWorld.Default.Create();

        EngineObject.Destroy(new SceneObject("Stage").AddComponent<ClearAllEntitiesOnDestroy>().Owner);
        test.Run();

        Assert.Equal(survives, EntityWorld.Default.Exists(entity));
    }

    [Theory]
    [InlineData(BuildFlavour.Maker, "kept")]
    [InlineData(BuildFlavour.Release, "")]
    public async Task A_stop_action_runs_once_and_only_in_the_maker(BuildFlavour flavour, string expected)
    {
        using var test = new TestHost(change: services => services with { Flavour = flavour });
        // The actions below receive no reference to this runner; it is present just as a component
        // in the scene, so it is created before them.
        var runner = new SceneObject("Runner").AddComponent<StoppingRunner>();
        var calls = "";
        // Disposal withdraws an action, as the next line shows, so this one has to stay undisposed
        // until the resets are over.
        using var kept = new EditorStopPlayModeAction(() => calls += "kept");
        new EditorStopPlayModeAction(() => calls += "disposed").Dispose();

        await runner.SoftReset();
        // The second reset raises the event again; a repeated call would make the text "keptkept".
        await runner.SoftReset();

        Assert.Equal(expected, calls);
    }

    [Theory]
    [InlineData(BuildFlavour.Maker, true)]
    [InlineData(BuildFlavour.Release, false)]
    public void A_scene_id_is_generated_only_in_the_maker(BuildFlavour flavour, bool isGenerated)
    {
        using var test = new TestHost(change: services => services with { Flavour = flavour });
        var tag = new SceneObject("House").AddComponent<AddFrozenTagOnConvert>();

        tag.GenerateGuid();

        // The id is looked for in the written JSON, as 32 lowercase hex digits in quotes, so the
        // test does not depend on how the component stores it.
        Assert.Equal(isGenerated, Regex.IsMatch(AuthoredJson.Write(tag), "\"[0-9a-f]{32}\""));
    }

    /// <summary>
    /// Minimal runner whose reset does nothing but raise the shutdown event synchronously, so the
    /// actions have run by the time the returned task is awaited.
    /// </summary>
    private sealed class StoppingRunner : Component, IBootstrapRunner
    {
        public event Action? ShuttingDown;

        public Func<Task<bool>>? CanReset { get; set; }

        public Task SoftReset()
        {
            ShuttingDown?.Invoke();
            return Task.CompletedTask;
        }
    }
}
