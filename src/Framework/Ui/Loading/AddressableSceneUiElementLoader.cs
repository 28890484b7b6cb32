/*
 * Loads a scene additively, takes its element out to the UI root and leaves a reference component
 * behind in the scene. UnloadElement ends both lifetimes, that of the scene and that of the
 * element.
 */
using Korvex.Engine;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Extracts the element from a scene that stays loaded for the element's lifetime.</summary>
public sealed class AddressableSceneUiElementLoader : UiElementLoader<AddressableSceneSource>
{
    private IAddressableAssetsProvider? _assetProvider;

    private IAddressableAssetsProvider AssetProvider => _assetProvider ??= QuendelContainer.Get<IAddressableAssetsProvider>();

    protected override async Task<UiElement> LoadElement(UiElementDefinition element, Transform root, AddressableSceneSource source)
    {
        QuendelLogger.Instance.Debug("UI: Loading element with '{0}'...", GetType().Name);
        var scene = await AssetProvider.LoadSceneAsync(source.AssetReference, SceneMode.Additive, activateOnLoad: true) ??
                    throw new InvalidOperationException($"The scene '{source.AssetReference}' of a UI element could not be loaded.");
        QuendelLogger.Instance.Debug("UI: Loaded element with '{0}'.", GetType().Name);
        // An element that was moved out can no longer be found by searching the scene, so the
        // reference is tried first.
        if (Find.FirstIn<AddressableSceneUiElementReference>(scene)?.UiElementReference is { } referred) return referred;

        var loaded = FindIn(scene);
        var reference = new SceneObject(loaded.GetType().Name + "SceneReference");
        reference.AddComponent<AddressableSceneUiElementReference>().UiElementReference = loaded;
        // The reference has to live in the loaded scene, because that is where the lookup above
        // searches.
        Engine.Scenes.Move(reference, scene);
        // Comes after FindIn, which finds active elements only.
        AttachInactive(loaded, root);
        return loaded;
    }

    protected override void UnloadElement(UiElement element, AddressableSceneSource source)
    {
        // The unload is started but not awaited, as this method is synchronous. The element now
        // sits under the root, so it needs its own Destroy.
        TaskRunner.Start(AssetProvider.UnloadSceneAsync(source.AssetReference));
        EngineObject.Destroy(element.Owner);
    }
}
