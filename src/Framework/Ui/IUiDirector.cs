using System.Diagnostics.CodeAnalysis;
using Korvex.Engine.Graphics;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem;

/// <summary>
/// Opens, switches and closes all screens, popups and overlays. Actions run sequentially in call order, and input is locked from
/// the call until the new screen is shown. A substate of -1 means the state's default. A state's Populate and an element's hooks
/// are called during an action, so such code may start another action but must not await it.
/// </summary>
public interface IUiDirector
{
    Camera Camera { get; }

    /// <summary>Raised with a game area's name when its elements have loaded.</summary>
    event Action<string>? OnGameAreaLoaded;

    /// <summary>The topmost state.</summary>
    bool TryGetCurrentActiveState([NotNullWhen(true)] out IUiState? uiState);

    /// <summary>The topmost open state of the class, even while it is still opening.</summary>
    bool TryGetState<TState>([NotNullWhen(true)] out TState? state)
        where TState : class, IUiState, new();

    /// <summary>Pushes a state on top of the stack.</summary>
    Task<TState> AddState<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="AddState{TState}(UiPopulationParams)"/>
    Task<TState> AddState<TState>(UiPopulationParams? populationParams, UiAnimation? animation)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="AddState{TState}(UiPopulationParams)"/>
    Task<TState> AddState<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="AddState{TState}(UiPopulationParams)"/>
    Task<TState> AddState<TState>(UiPopulationParams? populationParams, int substate, UiAnimation? animation)
        where TState : class, IUiState, new();

    /// <summary>Opens a state in place of the topmost one.</summary>
    Task<TState> SwitchActiveState<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchActiveState{TState}(UiPopulationParams)"/>
    Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        UiAnimation? animation)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchActiveState{TState}(UiPopulationParams)"/>
    Task<TState> SwitchActiveState<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchActiveState{TState}(UiPopulationParams)"/>
    Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchActiveState{TState}(UiPopulationParams)"/>
    Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate,
        UiAnimation? animation)
        where TState : class, IUiState, new();

    /// <summary>Opens a state in place of all open ones.</summary>
    Task<TState> SwitchAllStates<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchAllStates{TState}(UiPopulationParams)"/>
    Task<TState> SwitchAllStates<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchAllStates{TState}(UiPopulationParams)"/>
    Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting)
        where TState : class, IUiState, new();

    /// <inheritdoc cref="SwitchAllStates{TState}(UiPopulationParams)"/>
    Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate)
        where TState : class, IUiState, new();

    /// <summary>Changes the topmost open state of the class.</summary>
    Task<UiSubstate?> ChangeSubstate<TState>(int newSubstate, UiAnimation? animation)
        where TState : class, IUiState;

    /// <inheritdoc cref="ChangeSubstate{TState}(int, UiAnimation)"/>
    Task<UiSubstate?> ChangeSubstate<TState>(int newSubstate)
        where TState : class, IUiState;

    Task<UiSubstate?> ChangeSubstate(IUiState uiState, int newSubstate, UiAnimation? animation);

    Task<UiSubstate?> ChangeSubstate(IUiState uiState, int newSubstate);

    /// <inheritdoc cref="SwitchAllStates{TState}(UiPopulationParams)"/>
    Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate,
        UiAnimation? animation)
        where TState : class, IUiState, new();

    /// <summary>Closes the topmost state.</summary>
    Task RemoveActiveState(UiAnimation? animation = null);

    /// <summary>Closes the topmost open state of the class.</summary>
    Task RemoveState<TState>(UiAnimation? animation = null)
        where TState : class, IUiState;

    /// <summary>The same, but does nothing if there is none, or if an earlier action has closed it by the time this one runs.</summary>
    Task RemoveStateIfOpen<TState>(UiAnimation? animation = null)
        where TState : class, IUiState;

    Task ShowElement(UiElement element, UiAnimation? animation = null);

    /// <summary>Shows the topmost element of the class, among those of the states or among the stateless ones.</summary>
    Task ShowElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement;

    Task HideElement(UiElement element, UiAnimation? animation = null);

    /// <inheritdoc cref="ShowElement{TElement}"/>
    Task HideElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement;

    /// <summary>Does nothing when there is no such element.</summary>
    Task ToggleElement<TElement>(UiAnimation? animation = null, bool statelessElement = false)
        where TElement : UiElement;

    /// <summary>Preloads the elements of the area's screens without locking input.</summary>
    Task LoadGameArea(string gameArea);

    InputLockHandler InputLockHandler { get; }

    /// <summary>Shows an element above all states, independently of them.</summary>
    Task<UiElement> AddStatelessElement<TElement>(UiTransitionSorting transitionSorting, UiAnimation? animation = null)
        where TElement : UiElement;

    /// <summary>The element has to come from the element factory.</summary>
    Task AddStatelessElement(UiElement element, UiTransitionSorting transitionSorting, UiAnimation? animation = null);

    /// <summary>Removes the topmost stateless element of the class.</summary>
    Task RemoveStatelessElement<TElement>(UiAnimation? animation = null)
        where TElement : UiElement;

    Task RemoveStatelessElement(UiElement element, UiAnimation? animation = null);
}
