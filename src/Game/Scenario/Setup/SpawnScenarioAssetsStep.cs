using Korvex.Engine;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Opens the challenge's scenery beside the scenario. It waits for the land on which it stands.</summary>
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
            // What comes after the area was left finds no land to stand on: it goes without having begun.
            if (InitParams.IsAreaLeft) scene.Roots.ToList().ForEach(static root => root.SetActive(false));
            InitParams.RegisterResponse(() => Assets.UnloadScene(key, static () => { }));
        }

        OnSuccess();
    }
}
