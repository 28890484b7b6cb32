/*
 * Builds a state by loading its elements together and then recording the state as their user.
 * UnloadState reverses this: it drops the usages first and then releases the elements nobody
 * references. The registry's usage records thus decide how long a shared element lives.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Creates states with their elements, and releases elements that no state uses any more.</summary>
public sealed class UiStateFactory
{
    private readonly IReadOnlyDictionary<Type, UiStateDefinition> _stateDefinitions;
    private readonly UiElementRegistry _elementRegistry;

    public UiStateFactory(
        IReadOnlyDictionary<Type, UiStateDefinition> stateDefinitions,
        UiElementFactory elementFactory,
        UiElementRegistry elementRegistry)
    {
        _stateDefinitions = stateDefinitions;
        ElementFactory = elementFactory;
        _elementRegistry = elementRegistry;
    }

    public UiElementFactory ElementFactory { get; }

    public async Task<TState> LoadState<TState>()
        where TState : class, IUiState, new()
    {
        var state = new TState();
        // A state type without a definition throws here, before any load has started.
        var definition = _stateDefinitions[typeof(TState)];
        state.Definition = definition;

        // Start all loads before awaiting any.
        var loads = definition.Elements.Select(LoadElement).ToArray();
        try
        {
            state.SetElements(await Task.WhenAll(loads));
        }
        catch
        {
            // WhenAll waits for every load even if one fails, so no load is still running when the
            // cleanup begins.
            foreach (var load in loads)
            {
                // This state is not registered as a user yet. If A is shared with an open state, B
                // was newly loaded and C failed, then A has a user and stays, B is unloaded and C
                // is skipped.
                if (load.IsCompletedSuccessfully && _elementRegistry.GetHighestUser(load.Result) is null)
                    ElementFactory.UnloadElement(load.Result);
            }

            throw;
        }

        state.CurrentSubstateIndex = state.DefaultSubstate;
        for (var i = 0; i < loads.Length; i++)
        {
            // Pairs elements with definitions by index. WhenAll returns results in the order of
            // the tasks, not of completion, and SetElements has to keep that order.
            _elementRegistry.RegisterElementUsages(state.ElementReference.Elements[i], state, definition.Elements[i].ReferenceType);
        }

        return state;
    }

    /// <summary>Reuses another open state's element if both states share it.</summary>
    public Task<UiElement> LoadElement(UiElementReferenceDefinition reference) =>
        reference.ReferenceType == UiElementReferenceType.Shared && _elementRegistry.TryGetSharedElement(reference.Element, out var shared)
            ? Task.FromResult(shared!)
            : ElementFactory.LoadElement(reference.Element);

    /// <returns>The elements that another state controls from now on.</returns>
    public List<UiElement> UnloadState(IUiState state)
    {
        // Must precede the loop: with this state's own usages gone, a count of 0 means that no
        // other state needs the element.
        var handedOver = _elementRegistry.UnregisterElementUsages(state);
        foreach (var element in state.ElementReference.Elements)
        {
            if (_elementRegistry.GetReferencingStatesCount(element) == 0) ElementFactory.UnloadElement(element);
        }

        state.OnStateUnloaded();
        return handedOver;
    }

    /// <summary>Preloads the elements of the area's states, so that its screens open immediately.</summary>
    public async Task LoadGameArea(GameAreaDefinition gameArea)
    {
        // Without Distinct, two preloads of one element could both find the cache empty and load
        // it twice.
        var needed = gameArea.StatesToLoad.SelectMany(static state => state.Elements).Select(static e => e.Element).Distinct().ToList();
        // Frees the previous area's elements before loading, but spares those needed again, which
        // the preload then finds in the cache.
        ElementFactory.UnloadElementsCachedForGameArea(needed.ToHashSet());
        await Task.WhenAll(needed.Select(ElementFactory.PreloadElement).ToArray());
    }
}
