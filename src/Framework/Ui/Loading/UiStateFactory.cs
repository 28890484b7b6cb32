using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Builds states with their elements, and lets go of what only they used.</summary>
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
        var definition = _stateDefinitions[typeof(TState)];
        state.Definition = definition;

        // All are under way before the first is waited for.
        var loads = definition.Elements.Select(LoadElement).ToArray();
        try
        {
            state.SetElements(await Task.WhenAll(loads));
        }
        catch
        {
            foreach (var load in loads)
            {
                if (load.IsCompletedSuccessfully && _elementRegistry.GetHighestUser(load.Result) is null)
                    ElementFactory.UnloadElement(load.Result);
            }

            throw;
        }

        state.CurrentSubstateIndex = state.DefaultSubstate;
        for (var i = 0; i < loads.Length; i++)
        {
            _elementRegistry.RegisterElementUsages(state.ElementReference.Elements[i], state, definition.Elements[i].ReferenceType);
        }

        return state;
    }

    /// <summary>The element of another open state, if both share it.</summary>
    public Task<UiElement> LoadElement(UiElementReferenceDefinition reference) =>
        reference.ReferenceType == UiElementReferenceType.Shared && _elementRegistry.TryGetSharedElement(reference.Element, out var shared)
            ? Task.FromResult(shared!)
            : ElementFactory.LoadElement(reference.Element);

    /// <returns>Elements that another state decides on from now on.</returns>
    public List<UiElement> UnloadState(IUiState state)
    {
        var handedOver = _elementRegistry.UnregisterElementUsages(state);
        foreach (var element in state.ElementReference.Elements)
        {
            if (_elementRegistry.GetReferencingStatesCount(element) == 0) ElementFactory.UnloadElement(element);
        }

        state.OnStateUnloaded();
        return handedOver;
    }

    /// <summary>Makes the elements of the area's states ready, so that its screens open without loading.</summary>
    public async Task LoadGameArea(GameAreaDefinition gameArea)
    {
        var needed = gameArea.StatesToLoad.SelectMany(static state => state.Elements).Select(static e => e.Element).Distinct().ToList();
        ElementFactory.UnloadElementsCachedForGameArea(needed.ToHashSet());
        await Task.WhenAll(needed.Select(ElementFactory.PreloadElement).ToArray());
    }
}
