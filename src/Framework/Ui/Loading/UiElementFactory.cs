/*
 * Hands out elements and takes them back. LoadElement tries the cache, then the loader for the
 * definition's source type, and registers the result; UnloadElement unregisters it and then
 * destroys or caches it, depending on the cache strategy. PreloadElement fills the cache ahead of
 * time without registering anything.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Provides elements from the cache or their source, and takes back unused ones.</summary>
public sealed class UiElementFactory
{
    private readonly Transform _uiRoot;
    private readonly UiElementRegistry _registry;
    private readonly Dictionary<Type, IUiElementLoader> _loaders;

    public UiElementFactory(Transform uiRoot, UiElementRegistry registry, IReadOnlyList<IUiElementLoader> elementLoaders)
    {
        _uiRoot = uiRoot;
        _registry = registry;
        // Two loaders with the same SourceType make this throw.
        _loaders = elementLoaders.ToDictionary(static loader => loader.SourceType);
    }

    public UiElementCache ElementCache { get; } = new();

    /// <summary>
    /// Hides an element immediately. Needed when an element is cached while visible: on reuse it would count as visible and
    /// never be shown.
    /// </summary>
    internal Action<UiElement>? Hide { get; set; }

    public async Task<UiElement> LoadElement(UiElementDefinition elementDefinition)
    {
        if (ElementCache.TryGetElement(elementDefinition, out var element))
        {
            QuendelLogger.Instance.Debug("UI: Got element '{0}' from cache.", element!.GetType().Name);
        }
        else
        {
            element = await LoadElementFromSource(elementDefinition);
        }

        // Runs for cached elements too, since UnloadElement unregistered them on their way into
        // the cache.
        _registry.RegisterElement(elementDefinition, element);
        return element;
    }

    public void UnloadElement(UiElement element)
    {
        _registry.UnregisterElement(element);
        if (element.Definition.CacheStrategy == UiCacheStrategy.NotCached)
        {
            DestroyElement(element);
            return;
        }

        // Runs before the object is deactivated. While no Hide is set, this step is skipped.
        if (element.Visibility == UiVisibility.Visible) Hide?.Invoke(element);
        element.Owner.SetActive(false);
        ElementCache.ReturnElement(element);
    }

    public void DestroyElement(UiElement element) => LoaderOf(element.Definition).UnloadElement(element);

    /// <summary>Loads an element into the cache unless one is already available.</summary>
    public async Task PreloadElement(UiElementDefinition elementDefinition)
    {
        // A shared element in use or a live cached one already serves the next request, so a
        // further copy would only take up memory.
        if (_registry.TryGetSharedElement(elementDefinition, out _) || ElementCache.HasLiveElement(elementDefinition)) return;
        ElementCache.ReturnElement(await LoadElementFromSource(elementDefinition));
    }

    public void UnloadElementsCachedForGameArea(ISet<UiElementDefinition> elementsToIgnore)
    {
        foreach (var element in ElementCache.GetElementsWithCacheStrategy(UiCacheStrategy.CachedForGameArea, elementsToIgnore))
        {
            // An element may have been destroyed while it was waiting; it has left the cache by
            // now and has nothing to unload.
            if (!EngineObject.IsMissing(element)) DestroyElement(element);
        }
    }

    public async Task<UiElement> LoadElementFromSource(UiElementDefinition elementDefinition)
    {
        QuendelLogger.Instance.Debug("UI: Loading element...");
        var element = await LoaderOf(elementDefinition).LoadElement(elementDefinition, _uiRoot);
        QuendelLogger.Instance.Debug("UI: Loaded element '{0}'", element.GetType().Name);
        // Set here because unloading reads it later, to find the loader, the cache strategy and
        // the cache queue.
        element.Definition = elementDefinition;
        element.Canvas!.Camera = QuendelContainer.Get<IUiDirector>().Camera;
        return element;
    }

    /// <summary>
    /// A definition without a source and a source type without a loader both end in a
    /// KeyNotFoundException.
    /// </summary>
    private IUiElementLoader LoaderOf(UiElementDefinition definition) =>
        _loaders[definition.Source?.GetType() ?? throw new KeyNotFoundException("A UI element's definition has no source.")];
}
