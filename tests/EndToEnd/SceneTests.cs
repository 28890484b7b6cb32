/*
 * Loads each scene of the catalogue except Root and GameStartup on its own, and runs those that
 * have a camera for 30 frames, failing as soon as an error is in the log.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Vantor.Global.Audio;

namespace Korvex.Vantor.EndToEnd;

public sealed class SceneTests
{
    [Fact]
    public void Every_standalone_scene_loads_and_runs_without_errors()
    {
        using var game = TestHost.OfContent("Diorama");
        StandaloneSound.Start();
        foreach (var entry in EngineHost.Current.Services.Catalogue.Entries.Where(static e => e.Extension == ".scene" && e.Name is not ("Root" or "GameStartup")))
        {
            // Loading without activation lets the camera be looked for before the scene wakes, so
            // a skipped scene never runs.
            var load = EngineHost.Current.Assets.LoadScene(entry.Id, SceneMode.Single, activateOnLoad: false);
            game.RunUntil(() => load.IsDone);
            // A scene without a camera is loaded additively and may depend on others.
            if (Find.FirstIn<Camera>(load.Result!, includeInactive: true) is null) continue;
            load.Result!.Wake();
            game.Run(30);
            Assert.True(!game.Log.Errors.Any(), $"{entry}: {string.Join("\n", game.Log.Errors)}");
        }
    }
}
