/*
 * Works out which elements of a state have to change their visibility and starts a transition for
 * each of them, using the handler that matches the element's configuration. The transitions of one
 * call overlap and are collected as tasks; for a whole state, a second handler, chosen by the
 * state's configuration, decides how long to wait before the state counts as shown or hidden. The
 * element registry tells how many states use an element and which of them is the highest, so it
 * must still contain a state that is being hidden and must lack it by the time FollowHighestUsers
 * runs.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>
/// Turns a request to show, change or hide a state into element transitions. Elements that another state needs are left
/// unchanged.
/// </summary>
public sealed class UiTransitionHandler
{
    private readonly UiElementRegistry _elementRegistry;
    private readonly Dictionary<Type, IUiStateVisibilityHandler> _stateHandlers;
    private readonly Dictionary<Type, IUiElementVisibilityHandler> _elementHandlers;

    public UiTransitionHandler(
        UiElementRegistry elementRegistry,
        IReadOnlyList<IUiStateVisibilityHandler> stateVisibilityHandlers,
        IReadOnlyList<IUiElementVisibilityHandler> elementVisibilityHandlers)
    {
        _elementRegistry = elementRegistry;
        // ToDictionary throws if two handlers have the same configuration type. Lookups use the
        // exact runtime type, so a derived configuration class needs a handler of its own.
        _stateHandlers = stateVisibilityHandlers.ToDictionary(static handler => handler.ConfigType);
        _elementHandlers = elementVisibilityHandlers.ToDictionary(static handler => handler.ConfigType);
    }

    /// <summary>Raised after an element was shown or hidden.</summary>
    internal event Action<UiElement>? VisibilityChanged;

    /// <returns>The element transitions, which may still be running.</returns>
    public async Task<IReadOnlyCollection<Task>> ShowState(IUiState state, int substate, UiAnimation? animation)
    {
        // Must come first, since TargetOf reads the current substate.
        ChooseSubstate(state, substate);
        var transitions = new List<Task>();
        var elements = state.ElementReference.Elements;
        for (var i = 0; i < elements.Length; i++)
        {
            var element = elements[i];
            var target = TargetOf(state, i);
            if (target == UiVisibility.Visible && element.Visibility != UiVisibility.Visible) transitions.Add(ShowElement(element, animation));
            if (target != UiVisibility.Hidden) continue;
            // The count includes this state. Above 1, another state uses the element too and it
            // may be on screen, so it goes through a hide transition; an element used here alone
            // is hidden at once.
            if (_elementRegistry.GetReferencingStatesCount(element) > 1) transitions.Add(HideElement(element, animation));
            else SetHidden(element);
        }

        var config = ConfigOf(state);
        // The state's handler receives the started tasks and decides when the state counts as
        // shown, which is why some may be unfinished when they are returned.
        await _stateHandlers[config.GetType()].WaitUntilShown(state, transitions, config);
        state.Visibility = UiVisibility.Visible;
        return transitions;
    }

    /// <summary>
    /// OnSubstateChanged is called after the last transition has ended, and not at all if one of
    /// them fails.
    /// </summary>
    public async Task ChangeSubstate(IUiState state, int substate, UiAnimation? animation)
    {
        ChooseSubstate(state, substate);
        var transitions = new List<Task>();
        var elements = state.ElementReference.Elements;
        for (var i = 0; i < elements.Length; i++)
        {
            // Elements marked as passive keep their visibility in a substate change, and a shared
            // element obeys only its highest user.
            if (PassiveUiElementAttribute.IsOn(elements[i].GetType())) continue;
            if (_elementRegistry.IsStateHighestUserOfElement(state, elements[i])) Follow(elements[i], TargetOf(state, i), animation, transitions);
        }

        await Task.WhenAll(transitions);
        state.OnSubstateChanged();
    }

    /// <inheritdoc cref="ShowState"/>
    public async Task<IReadOnlyCollection<Task>> HideState(IUiState state, UiAnimation? animation)
    {
        var transitions = new List<Task>();
        foreach (var element in state.ElementReference.Elements)
        {
            // Shared elements stay as they are until FollowHighestUsers adjusts them, once the
            // state is unloaded.
            if (_elementRegistry.GetReferencingStatesCount(element) == 1) transitions.Add(HideElement(element, animation));
        }

        var config = ConfigOf(state);
        await _stateHandlers[config.GetType()].WaitUntilHidden(state, transitions, config);
        state.Visibility = UiVisibility.Hidden;
        return transitions;
    }

    /// <summary>
    /// The event is raised once the handler's task has completed, and is skipped if the handler
    /// throws.
    /// </summary>
    public async Task ShowElement(UiElement element, UiAnimation? animation)
    {
        var config = element.Definition.VisibilityConfig;
        await _elementHandlers[config.GetType()].Show(element, animation, config);
        VisibilityChanged?.Invoke(element);
    }

    public async Task HideElement(UiElement element, UiAnimation? animation)
    {
        var config = element.Definition.VisibilityConfig;
        await _elementHandlers[config.GetType()].Hide(element, animation, config);
        VisibilityChanged?.Invoke(element);
    }

    /// <summary>
    /// Hides without a transition, so the event is raised before the method returns.
    /// </summary>
    internal void SetHidden(UiElement element)
    {
        var config = element.Definition.VisibilityConfig;
        _elementHandlers[config.GetType()].SetHidden(element, config);
        VisibilityChanged?.Invoke(element);
    }

    /// <summary>Transitions the shared elements of a closed state to the visibility set by their new highest user.</summary>
    internal Task FollowHighestUsers(IEnumerable<UiElement> elements, UiAnimation? animation)
    {
        var transitions = new List<Task>();
        foreach (var element in elements)
        {
            // An element may have lost its last user, for example when all the states that shared
            // it were closed together.
            if (_elementRegistry.GetHighestUser(element) is not { } state) continue;
            // The position is looked up in the new user's own list, because the same element can
            // have another index there.
            Follow(element, TargetOf(state, Array.IndexOf(state.ElementReference.Elements, element)), animation, transitions);
        }

        return Task.WhenAll(transitions);
    }

    /// <summary>
    /// With three substates, 0 to 2 are taken as given, while -1 and 3 fall back to the state's
    /// default.
    /// </summary>
    private static void ChooseSubstate(IUiState state, int substate) =>
        state.CurrentSubstateIndex = substate >= 0 && substate < state.Definition.Substates.Count ? substate : state.DefaultSubstate;

    /// <summary>
    /// With the visibilities Hidden and Visible for four elements, element 0 is hidden and elements
    /// 1 to 3 are visible. Without a current substate all of them are visible.
    /// </summary>
    private static UiVisibility TargetOf(IUiState state, int element) =>
        state.CurrentSubstate is { } substate && element < substate.ElementVisibilities.Count
            ? substate.ElementVisibilities[element]
            : UiVisibility.Visible;

    private static IUiStateVisibilityConfig ConfigOf(IUiState state) => state.Definition.VisibilityConfig ??
        throw new KeyNotFoundException($"The UI state {state.GetType().Name} has no visibility configuration.");

    private void Follow(UiElement element, UiVisibility target, UiAnimation? animation, List<Task> transitions)
    {
        if (target == element.Visibility) return;
        if (target == UiVisibility.Visible) transitions.Add(ShowElement(element, animation));
        else if (target == UiVisibility.Hidden) transitions.Add(HideElement(element, animation));
    }
}
