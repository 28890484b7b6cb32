/*
 * Tests which lamps the searches of SceneExtensions return when one is inactive, one is nested and
 * one is kept outside the active scene. A lamp goes by the name of its owner.
 */
using Korvex.Engine;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Tests.Scenes;

public sealed class SceneExtensionsTests
{
    [Fact]
    public void Searches_respect_their_scope()
    {
        using var test = new TestHost(assembly =>
        {
            var sleeping = assembly.Create("Sleeping");
            sleeping.SetActive(false);
            assembly.Add<Lamp>(sleeping);
            assembly.Add<Lamp>(assembly.Create("Below", assembly.Create("Root")));
        });
        var kept = new SceneObject("Kept");
        kept.AddComponent<Lamp>();
        Engine.Scenes.Keep(kept);

        // Below is a child of Root, so the search has to descend from the root objects.
        Assert.Equal("Below", Engine.Scenes.Active.GetComponent<Lamp>(includeInactive: false)!.Name);
        Assert.Equal("Sleeping", SceneExtensions.FindObjectOfTypeInScenes<Lamp>()!.Name);
        Assert.Equal(["Sleeping", "Below"], Names(Engine.Scenes.Active.FindObjectsOfTypeInScene<Lamp>()));
        // Neither flag filters by activity: with both off, the inactive Sleeping is returned and
        // the active Below is not.
        Assert.Equal(["Sleeping"], Names(SceneExtensions.FindObjectsOfTypeInScenes<Lamp>(false, false)));
        Assert.Equal(["Sleeping", "Below", "Kept"], Names(SceneExtensions.FindObjectsOfTypeInScenes<Lamp>(true, true)));
    }

    private static IEnumerable<string> Names(IEnumerable<Lamp> lamps) => lamps.Select(lamp => lamp.Name);

    private sealed class Lamp : Component;
}
