/*
 * Wraps a subclass's typed load with the checks that apply to all sources. The public LoadElement
 * casts the source, awaits the subclass, cancels if the root is gone, and then corrects parent and
 * active state where needed. Subclasses supply the typed load and unload, and can use the helpers
 * at the end.
 */
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Base of the loaders. Ensures that the element ends up inactive and parented to the root.</summary>
public abstract class UiElementLoader<TSource> : IUiElementLoader
    where TSource : class, IUiElementSource
{
    public Type SourceType => typeof(TSource);

    public async Task<UiElement> LoadElement(UiElementDefinition element, Transform root)
    {
        // The cast holds as long as loaders are chosen by SourceType, as UiElementFactory does;
        // another source type would throw.
        var loaded = await LoadElement(element, root, (TSource)element.Source!);
        // The root can be destroyed while the load is awaited, and its owner is used right below.
        CancelIfClosed(root);
        // This and the next check repair and warn instead of failing; an element that went through
        // AttachInactive passes both silently.
        if (!ReferenceEquals(loaded.Owner.Parent, root.Owner))
        {
            QuendelLogger.Instance.Warn(
                "Element loader {0} didn't properly parent the loaded element. The element will be parented to the root, but the " +
                "custom loader should do this to ensure proper timing.'",
                GetType().Name);
            loaded.Owner.SetParent(root.Owner, keepWorldPlacement: false);
        }

        if (loaded.Owner.IsActive)
        {
            QuendelLogger.Instance.Warn(
                "Element loader {0} didn't deactivate the loaded element's game object. The object will be deactivated, but the " +
                "custom loader should do this to ensure proper timing.'",
                GetType().Name);
            loaded.Owner.SetActive(false);
        }

        return loaded;
    }

    public void UnloadElement(UiElement element) => UnloadElement(element, (TSource)element.Definition.Source!);

    protected abstract Task<UiElement> LoadElement(UiElementDefinition element, Transform root, TSource source);

    protected abstract void UnloadElement(UiElement element, TSource source);

    /// <summary>For loaders to call before they create an element: after a restart it would look for services that are gone.</summary>
    protected static void CancelIfClosed(Transform root)
    {
        // Thrown inside an async load, this exception makes the task end as canceled rather than
        // faulted.
        if (EngineObject.IsMissing(root)) throw new OperationCanceledException("The screens were closed while an element was loading.");
    }

    /// <summary>The first active element of a scene.</summary>
    protected static UiElement FindIn(Scene scene) =>
        Find.FirstIn<UiElement>(scene) ?? throw new InvalidOperationException($"The scene '{scene.Name}' has no active UI element.");

    /// <summary>
    /// Call it after FindIn, which would not find an element that is already inactive.
    /// </summary>
    protected static void AttachInactive(UiElement element, Transform root)
    {
        element.Owner.SetParent(root.Owner, keepWorldPlacement: false);
        element.Owner.SetActive(false);
    }
}
