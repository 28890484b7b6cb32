/*
 * Loads a template asset, makes a copy under the UI root and hands out the copy's element,
 * inactive. UnloadElement destroys that copy alone, so the template can serve further loads.
 */
using Korvex.Engine;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Instantiates elements from a template, which stays loaded.</summary>
public sealed class AddressableTemplateUiElementLoader : UiElementLoader<AddressableTemplateSource>
{
    private IAddressableAssetsProvider? _assetProvider;

    private IAddressableAssetsProvider AssetProvider => _assetProvider ??= QuendelContainer.Get<IAddressableAssetsProvider>();

    protected override async Task<UiElement> LoadElement(UiElementDefinition element, Transform root, AddressableTemplateSource source)
    {
        QuendelLogger.Instance.Debug("UI: Loading element with '{0}'...", GetType().Name);
        var template = await AssetProvider.LoadAssetAsync<SceneObject>(source.AssetReference) ??
                       throw new InvalidOperationException($"The template '{source.AssetReference}' of a UI element could not be loaded.");
        // The root may have been destroyed during the await, so this has to come before the copy
        // is made with its owner.
        CancelIfClosed(root);
        var made = Templates.Instantiate(template, root.Owner);
        QuendelLogger.Instance.Debug("UI: Loaded element with '{0}'.", GetType().Name);
        var loaded = made.GetComponent<UiElement>();
        // Done before returning, so that the base class finds the element already inactive and
        // logs no warning.
        made.SetActive(false);
        if (loaded is not null) return loaded;
        // Without an element, the caller gets nothing through which it could unload the copy, so
        // it is destroyed before the exception leaves.
        EngineObject.Destroy(made);
        throw new InvalidOperationException($"The template '{source.AssetReference}' has no UI element on its root.");
    }

    protected override void UnloadElement(UiElement element, AddressableTemplateSource source) => EngineObject.Destroy(element.Owner);
}
