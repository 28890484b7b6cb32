/*
 * Shows, hides and toggles single elements, and manages the stateless elements, which belong to no
 * state and are drawn above the states. The element methods wrap their work in Run and look up an
 * element by type inside the delegate, so the search sees the stacks as they are when the work
 * starts. Adding puts the element into its stack, updates the input lock and the layers and then
 * shows it; removing hides it before it is unloaded. Preloading a game area takes the mutex
 * directly and reports success through an event.
 */
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem;

// Operations on individual elements, stateless elements and game area preloading.
public sealed partial class UiDirector
{
    public Task ShowElement(UiElement element, UiAnimation? animation = null) =>
        Run("ShowElement", element.Name, () => _transitionHandler.ShowElement(element, animation));

    /// <summary>
    /// Searches the open states, or the stateless elements if statelessElement is set, and throws
    /// an ArgumentException if that yields no element.
    /// </summary>
    public Task ShowElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement =>
        Run<TElement>("ShowElement", () => _transitionHandler.ShowElement(
            Find<TElement>(statelessElement) ?? throw NoElement<TElement>(), animation));

    public Task HideElement(UiElement element, UiAnimation? animation = null) =>
        Run("HideElement", element.Name, () => _transitionHandler.HideElement(element, animation));

    public Task HideElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement =>
        Run<TElement>("HideElement", () => _transitionHandler.HideElement(
            Find<TElement>(statelessElement) ?? throw NoElement<TElement>(), animation));

    /// <summary>
    /// Unlike in ShowElement and HideElement, an element that is not found is no error here and the
    /// call does nothing.
    /// </summary>
    public Task ToggleElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement =>
        Run<TElement>("ToggleElement", () => Find<TElement>(statelessElement) switch
        {
            null => Task.CompletedTask,
            { Visibility: UiVisibility.Hidden } hidden => _transitionHandler.ShowElement(hidden, animation),
            { } visible => _transitionHandler.HideElement(visible, animation),
        });

    public async Task<UiElement> AddStatelessElement<TElement>(UiTransitionSorting transitionSorting, UiAnimation? animation = null)
        where TElement : UiElement
    {
        QuendelLogger.Instance.Info("UI: Adding stateless element '{0}'.", typeof(TElement).FullName);
        var definition = Setup.Elements[typeof(TElement)];
        return await Run<TElement, UiElement>("AddStatelessElement", async () =>
        {
            // Checked before loading, although Add checks again: an invalid value must not leave a
            // loaded element that is in no stack.
            if (!Enum.IsDefined(transitionSorting)) throw Unknown(transitionSorting);
            var element = await ElementFactory.LoadElement(definition);
            await Add(element, transitionSorting, animation);
            return element;
        });
    }

    /// <summary>
    /// Takes over an element that already exists, so nothing is loaded. RemoveStatelessElement
    /// later unloads it just like one that was loaded here.
    /// </summary>
    public Task AddStatelessElement(UiElement element, UiTransitionSorting transitionSorting, UiAnimation? animation = null)
    {
        QuendelLogger.Instance.Info("UI: Adding stateless element '{0}'.", element.GetType().FullName);
        return Run("AddStatelessElement", element.GetType().FullName, () => Add(element, transitionSorting, animation));
    }

    public Task RemoveStatelessElement<TElement>(UiAnimation? animation = null)
        where TElement : UiElement
    {
        QuendelLogger.Instance.Info("UI: Removing stateless element '{0}'.", typeof(TElement).FullName);
        return Run<TElement>("RemoveStatelessElement", () => Remove(
            StatelessElementsStack.Get<TElement>() ?? throw NoElement<TElement>(), animation));
    }

    public Task RemoveStatelessElement(UiElement element, UiAnimation? animation = null)
    {
        QuendelLogger.Instance.Info("UI: Removing stateless element '{0}'.", element.GetType().FullName);
        return Run("RemoveStatelessElement", element.GetType().FullName, () => Remove(element, animation));
    }

    /// <summary>
    /// Failures other than a cancellation reach the caller, and the using block releases the lock
    /// on every way out.
    /// </summary>
    public async Task LoadGameArea(string gameArea)
    {
        using (await _mutex.Lock())
        {
            try
            {
                await StateFactory.LoadGameArea(Setup.GameAreas[gameArea]);
            }
            catch (OperationCanceledException)
            {
                // A restart closed the screens, and with them everything that waits for this area.
                return;
            }

            // Raised while the lock is still held, and not after a cancellation.
            OnGameAreaLoaded?.Invoke(gameArea);
        }
    }

    private static ArgumentException NoElement<TElement>() => new($"There is no element with this type {typeof(TElement).FullName}");

    private async Task Add(UiElement element, UiTransitionSorting transitionSorting, UiAnimation? animation)
    {
        if (!Enum.IsDefined(transitionSorting)) throw Unknown(transitionSorting);
        // The end of the stack is the top, so Above inserts at Count and Below at 0.
        StatelessElementsStack.Insert(element, transitionSorting == UiTransitionSorting.Above ? StatelessElementsStack.Count : 0);
        element.Owner.SetActive(true);
        InputLockHandler.UpdateLockStateOfUiElement(element);
        // Needs the element in the stack, and comes before the transition so that the element has
        // its final depth from the start.
        LayerManager.UpdateLayers();
        await _transitionHandler.ShowElement(element, animation);
    }

    /// <summary>
    /// The element stays loaded and in the stack until its hide transition has ended. The layers
    /// are not updated, as the remaining elements keep their order among themselves.
    /// </summary>
    private async Task Remove(UiElement element, UiAnimation? animation)
    {
        await _transitionHandler.HideElement(element, animation);
        ElementFactory.UnloadElement(element);
        StatelessElementsStack.Remove(element);
    }

    /// <summary>
    /// Both searches return null for no match as well as for an object the engine reports as
    /// missing, so callers need only one null check.
    /// </summary>
    private TElement? Find<TElement>(bool statelessElement)
        where TElement : UiElement =>
        statelessElement ? GetStatelessElement<TElement>() : GetElement<TElement>();

    /// <summary>The topmost match in the topmost state that has one.</summary>
    private TElement? GetElement<TElement>()
        where TElement : UiElement
    {
        for (var i = StateStack.Count - 1; i >= 0; i--)
        {
            var elements = StateStack.Item(i)!.ElementReference.Elements;
            for (var k = elements.Length - 1; k >= 0; k--)
            {
                // The search ends at the first match even if that one is missing, so an element
                // further down is not returned in its place. Subclasses of TElement match too.
                if (elements[k] is TElement wanted) return EngineObject.IsMissing(wanted) ? null : wanted;
            }
        }

        return null;
    }

    private TElement? GetStatelessElement<TElement>()
        where TElement : UiElement =>
        StatelessElementsStack.Get<TElement>() is { } wanted && !EngineObject.IsMissing(wanted) ? wanted : null;
}
