/*
 * Fetches the current challenge's setup, then loads the scenery scene it refers to, as a loading
 * step that depends on the scene and terrain steps. A missing challenge or setup ends in an error,
 * but missing scenery only logs a warning and the step still succeeds.
 */
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Loads the challenge's scenery scene additively, after the terrain.</summary>
public sealed class SpawnScenarioAssetsStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(
        CoreSteps.SpawnScenarioAssets, [ApplicationSteps.ServiceScope, CoreSteps.LoadScene, CoreSteps.CreateMapTerrain], initParams)
{
    protected override void RunLogicInternal()
    {
        if (CurrentChallenge.Resource is null) OnError("Could not retrieve ChallengeBalancing from current challenge.");
        else CurrentChallenge.LoadSetup(InitParams, OnLoaded);
    }

    private void OnLoaded(ChallengeSetupSettings? setup)
    {
        if (setup is null)
        {
            OnError("Challenge setup settings could not be loaded.");
        }
        else if (!setup.StaticAssetsScene.RuntimeKeyIsValid())
        {
            // No valid key is handled like a scene that did not load. The empty key goes unused,
            // since the null scene skips the unload registration.
            OnSceneLoaded(null, "");
        }
        else
        {
            var key = setup.StaticAssetsScene.RuntimeKey;
            Assets.LoadScene(key, scene => OnSceneLoaded(scene, key), SceneMode.Additive, activateOnLoad: true);
        }
    }

    private void OnSceneLoaded(Scene? scene, object key)
    {
        if (scene is null)
        {
            Logger.Warn("Loading scenario without static assets scene.");
        }
        else
        {
            // A scene that arrives after the area was left has no terrain, so deactivate it before its components start.
            if (InitParams.IsAreaLeft) scene.Roots.ToList().ForEach(static root => root.SetActive(false));
            // Registered even if the area was already left, because the deactivated scene still
            // has to be unloaded.
            InitParams.RegisterResponse(() => Assets.UnloadScene(key, static () => { }));
        }

        OnSuccess();
    }
}
