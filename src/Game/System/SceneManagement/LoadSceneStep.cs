using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Owns the area's scene: an additive load on entry and an unload on exit.</summary>
public sealed class LoadSceneStep(string sceneName, LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.LoadScene, null, initParams)
{
    protected override void RunLogicInternal()
    {
        Logger.Info("Loading scene '{0}'", sceneName);

        // Registered first: the area may be left while its scene is still loading.
        InitParams.RegisterResponse(() =>
        {
            Logger.Info("Unloading scene '{0}'", sceneName);
            Engine.Scenes.Unload(sceneName);
        });
        if (Engine.Scenes.ByName(sceneName) is not null)
        {
            OnSuccess();
            return;
        }

        GlobalServices.Require<ISceneManager>().LoadAsync(SceneLoadDefinition.LoadActiveScene(sceneName).LoadScenesAdditive()
            .OnLoadFinish(() => OnSuccess())
            .OnLoadFail(() => OnError($"The scene '{sceneName}' cannot be loaded.")));
    }
}
