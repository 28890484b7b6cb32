using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.Core.Utilities;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Extracts the element from a scene and unloads the rest of the scene.</summary>
public sealed class SceneUiElementLoader : UiElementLoader<SceneUiElementSource>
{
    private ISceneLoader? _sceneLoader;

    private ISceneLoader SceneLoader => _sceneLoader ??= QuendelContainer.Get<ISceneLoader>();

    protected override async Task<UiElement> LoadElement(UiElementDefinition element, Transform root, SceneUiElementSource source)
    {
        QuendelLogger.Instance.Debug("UI: Loading element with '{0}'...", GetType().Name);

        // Use the scene that this load returns: several scenes with that name may be loading.
        var scene = await SceneLoader.LoadSceneAsync(source.SceneName);
        QuendelLogger.Instance.Debug("UI: Loaded element with '{0}'.", GetType().Name);
        var loaded = FindIn(scene);
        AttachInactive(loaded, root);
        await SceneLoader.UnloadSceneAsync(scene);
        return loaded;
    }

    protected override void UnloadElement(UiElement element, SceneUiElementSource source) => EngineObject.Destroy(element.Owner);
}
