/*
 * Opens, replaces and closes states, and changes their substates. The public overloads fill in
 * defaults and hand the work to Run. Opening loads a state, puts it into the stack, populates it
 * and only then shows it. Closing hides a state, unloads it, takes it out of the stack and lets
 * the elements it shared follow their new highest user. A switch combines both in an order set by
 * the timing; the new state is loaded before an old one is hidden, so that elements used by both
 * count as shared and stay.
 */
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem;

// States: opening, switching, closing, and their substates.
public sealed partial class UiDirector
{
    /// <summary>
    /// Lies outside every list of substates, so the transition handler falls back to the state's
    /// own default.
    /// </summary>
    private const int DefaultSubstate = -1;

    public Task<TState> AddState<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new() =>
        AddState<TState>(populationParams, null);

    public Task<TState> AddState<TState>(UiPopulationParams? populationParams, UiAnimation? animation)
        where TState : class, IUiState, new() =>
        AddState<TState>(populationParams, DefaultSubstate, animation);

    public Task<TState> AddState<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new() =>
        AddState<TState>(populationParams, substate, null);

    /// <summary>
    /// The other AddState overloads end here. States that are already open stay open beneath the
    /// new one.
    /// </summary>
    public Task<TState> AddState<TState>(UiPopulationParams? populationParams, int substate, UiAnimation? animation)
        where TState : class, IUiState, new() =>
        Run("AddState", typeof(TState).FullName, async inputLock =>
        {
            QuendelLogger.Instance.Info("UI: Opening state '{0}' additively...", typeof(TState).FullName);
            var state = await StateFactory.LoadState<TState>();
            // Must precede the setup, whose layer update reads the stack.
            StateStack.Add(state);
            DoInitialStateSetup(state, populationParams);
            var transitions = await _transitionHandler.ShowState(state, substate, animation);
            // Releases input as soon as the state counts as shown. Elements may still be
            // animating, and the returned task waits for them.
            inputLock.Dispose();
            await Task.WhenAll(transitions);
            QuendelLogger.Instance.Info("UI: Opened state '{0}'.", typeof(TState).FullName);
            return state;
        });

    public Task<TState> SwitchActiveState<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new() =>
        SwitchActiveState<TState>(populationParams, DefaultSubstate);

    public Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        UiAnimation? animation)
        where TState : class, IUiState, new() =>
        SwitchActiveState<TState>(populationParams, transitionTiming, transitionSorting, DefaultSubstate, animation);

    /// <summary>
    /// By default the new state is shown on top before the old one is closed, so the old one stays
    /// up until the new one counts as shown.
    /// </summary>
    public Task<TState> SwitchActiveState<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new() =>
        SwitchActiveState<TState>(
            populationParams, UiTransitionTiming.ReversedSuccessively, UiTransitionSorting.Above, substate, null);

    public Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate)
        where TState : class, IUiState, new() =>
        SwitchActiveState<TState>(populationParams, transitionTiming, transitionSorting, substate, null);

    /// <summary>
    /// Replaces only the topmost state; those beneath it stay open. On an empty stack, Above simply
    /// opens the new state.
    /// </summary>
    public Task<TState> SwitchActiveState<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate,
        UiAnimation? animation)
        where TState : class, IUiState, new() =>
        Run("SwitchActiveState", typeof(TState).FullName, inputLock => SwitchToState<TState>(
            false, populationParams, transitionTiming, transitionSorting, substate, animation, inputLock));

    public Task<TState> SwitchAllStates<TState>(UiPopulationParams? populationParams)
        where TState : class, IUiState, new() =>
        SwitchAllStates<TState>(populationParams, DefaultSubstate);

    public Task<TState> SwitchAllStates<TState>(UiPopulationParams? populationParams, int substate)
        where TState : class, IUiState, new() =>
        SwitchAllStates<TState>(populationParams, UiTransitionTiming.ReversedSuccessively, UiTransitionSorting.Above, substate, null);

    public Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting)
        where TState : class, IUiState, new() =>
        SwitchAllStates<TState>(populationParams, transitionTiming, transitionSorting, DefaultSubstate, null);

    public Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate)
        where TState : class, IUiState, new() =>
        SwitchAllStates<TState>(populationParams, transitionTiming, transitionSorting, substate, null);

    /// <summary>
    /// Closes every state that was open before, which leaves the new one alone in the stack.
    /// </summary>
    public Task<TState> SwitchAllStates<TState>(
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate,
        UiAnimation? animation)
        where TState : class, IUiState, new() =>
        Run("SwitchAllStates", typeof(TState).FullName, inputLock => SwitchToState<TState>(
            true, populationParams, transitionTiming, transitionSorting, substate, animation, inputLock));

    public Task RemoveActiveState(UiAnimation? animation = null) =>
        Run("RemoveActiveState", null, () => Remove(StateStack.ActiveState, animation));

    /// <summary>
    /// Fails if no such state is open; RemoveStateIfOpen accepts that case.
    /// </summary>
    public Task RemoveState<TState>(UiAnimation? animation = null)
        where TState : class, IUiState =>
        Run("RemoveState", typeof(TState).FullName, () => Remove(StateStack.Get<TState>(), animation));

    /// <summary>
    /// Looks twice: the first check avoids starting an action for nothing, and the second covers a
    /// state that was closed before the delegate runs.
    /// </summary>
    public Task RemoveStateIfOpen<TState>(UiAnimation? animation = null)
        where TState : class, IUiState =>
        StateStack.Get<TState>() is null
            ? Task.CompletedTask
            : Run("RemoveState", typeof(TState).FullName, () => StateStack.Get<TState>() is { } state ? Remove(state, animation) : Task.CompletedTask);

    /// <summary>
    /// Returns the substate now in effect, which is the state's default if newSubstate is out of
    /// range. The result is null if the state is no longer open.
    /// </summary>
    public async Task<UiSubstate?> ChangeSubstate<TState>(int newSubstate, UiAnimation? animation)
        where TState : class, IUiState
    {
        await Run("ChangeSubstate", typeof(TState).FullName, () => _transitionHandler.ChangeSubstate(
            StateStack.Get<TState>() ?? throw NoState(), newSubstate, animation));
        return StateStack.Get<TState>()?.CurrentSubstate;
    }

    public Task<UiSubstate?> ChangeSubstate<TState>(int newSubstate)
        where TState : class, IUiState =>
        ChangeSubstate<TState>(newSubstate, null);

    /// <summary>
    /// Works on the given instance instead of searching the stack, and reads the result from it as
    /// well.
    /// </summary>
    public async Task<UiSubstate?> ChangeSubstate(IUiState uiState, int newSubstate, UiAnimation? animation)
    {
        ArgumentNullException.ThrowIfNull(uiState);
        await Run("ChangeSubstate", uiState.GetType().FullName, () => _transitionHandler.ChangeSubstate(uiState, newSubstate, animation));
        return uiState.CurrentSubstate;
    }

    public Task<UiSubstate?> ChangeSubstate(IUiState uiState, int newSubstate) => ChangeSubstate(uiState, newSubstate, null);

    // The methods below run inside an action and do not take the lock themselves.

    private async Task<TState> SwitchToState<TState>(
        bool switchAll,
        UiPopulationParams? populationParams,
        UiTransitionTiming transitionTiming,
        UiTransitionSorting transitionSorting,
        int substate,
        UiAnimation? animation,
        InputLock inputLock)
        where TState : class, IUiState, new()
    {
        // Validate first: an invalid argument must not leave a half-opened screen.
        if (!Enum.IsDefined(transitionTiming)) throw new ArgumentOutOfRangeException(nameof(transitionTiming), transitionTiming, null);
        // The old states are gone before the new one is shown, so a place below them would have no
        // visible effect and the argument is overridden.
        if (transitionTiming == UiTransitionTiming.Successively) transitionSorting = UiTransitionSorting.Above;
        // Also rejects an undefined sorting, and does so before anything is loaded.
        var index = GetNewStateInsertionIndex(switchAll, transitionSorting);

        QuendelLogger.Instance.Info("UI: Switching to state '{0}'...", typeof(TState).FullName);
        var state = await StateFactory.LoadState<TState>();
        StateStack.Insert(state, index);
        IReadOnlyCollection<Task> transitions;
        switch (transitionTiming)
        {
            case UiTransitionTiming.Simultaneously:
                DoInitialStateSetup(state, populationParams);
                // Hiding and showing are both started before either is awaited, so they overlap.
                var removal = RemoveStatesDuringSwitch(switchAll, transitionSorting, animation);
                var show = _transitionHandler.ShowState(state, substate, animation);
                await removal;
                transitions = await show;
                // The layers assigned during the setup still counted the old states. These have
                // now left the stack, so the layers are assigned again.
                LayerManager.UpdateLayers();
                break;
            case UiTransitionTiming.Successively:
                await RemoveStatesDuringSwitch(switchAll, transitionSorting, animation);
                // Runs after the removal, so its layer update already sees the final stack and no
                // further one is needed in this case.
                DoInitialStateSetup(state, populationParams);
                transitions = await _transitionHandler.ShowState(state, substate, animation);
                break;
            default:
                DoInitialStateSetup(state, populationParams);
                transitions = await _transitionHandler.ShowState(state, substate, animation);
                // On top, the new state can be used while the old ones close. Below, they still
                // cover it, so input stays locked until they are gone.
                if (transitionSorting == UiTransitionSorting.Above) inputLock.Dispose();
                await RemoveStatesDuringSwitch(switchAll, transitionSorting, animation);
                LayerManager.UpdateLayers();
                break;
        }

        // This can be the second release, after the one for a state shown on top, so Dispose has
        // to tolerate repeated calls.
        inputLock.Dispose();
        await Task.WhenAll(transitions);
        QuendelLogger.Instance.Info("UI: Switched to state '{0}'.", typeof(TState).FullName);
        return state;
    }

    /// <summary>
    /// With A and B open and N as the new state, Above gives A B N. Below gives N A B if all are
    /// switched, and A N B for a single switch, which needs an open state to go under.
    /// </summary>
    private int GetNewStateInsertionIndex(bool switchAll, UiTransitionSorting transitionSorting) => transitionSorting switch
    {
        UiTransitionSorting.Above => StateStack.Count,
        UiTransitionSorting.Below when switchAll => 0,
        UiTransitionSorting.Below when StateStack.Count > 0 => StateStack.Count - 1,
        _ => throw Unknown(transitionSorting),
    };

    /// <summary>
    /// The state must be in the stack already, or the layer update would leave it out. That update
    /// comes last so that it includes canvases which Populate adds to the elements.
    /// </summary>
    private void DoInitialStateSetup(IUiState state, UiPopulationParams? populationParams)
    {
        InputLockHandler.UpdateLockStateOfUiState(state);
        foreach (var element in state.ElementReference.Elements) element.Owner.SetActive(true);
        state.Populate(populationParams);
        LayerManager.UpdateLayers();
    }

    /// <summary>The new state is in the stack already.</summary>
    private async Task RemoveStatesDuringSwitch(bool switchAll, UiTransitionSorting transitionSorting, UiAnimation? animation)
    {
        // A count below 2 means that the new state is alone and there is nothing to close.
        var count = StateStack.Count;
        if (count < 2) return;
        var isBelow = transitionSorting == UiTransitionSorting.Below;
        // If all are switched, the old states are 0 and 1 in A B N, and 1 and 2 in N A B. A single
        // switch closes B, which is at count - 2 = 1 in A B N and at count - 1 = 2 in A N B.
        if (switchAll) await RemoveStates(isBelow ? 1 : 0, count - 1, animation);
        else await RemoveState(StateStack.Item(isBelow ? count - 1 : count - 2), animation);
    }

    /// <summary>
    /// Serves removals outside a switch. SwitchToState calls the methods below instead and updates
    /// the layers at the point that suits its timing.
    /// </summary>
    private async Task Remove(IUiState? state, UiAnimation? animation)
    {
        await RemoveState(state, animation);
        LayerManager.UpdateLayers();
    }

    private async Task RemoveState(IUiState? state, UiAnimation? animation)
    {
        if (state is null) throw NoState();
        var transitions = await _transitionHandler.HideState(state, animation);
        // The state leaves the stack as soon as it counts as hidden, but it is unloaded only after
        // its last transition, which still works on its elements.
        StateStack.Remove(state);
        await Task.WhenAll(transitions);
        // UnloadState returns the elements to hand over. They take the visibility set by their new
        // highest user, and the animation of the closed state is not passed on to them.
        await _transitionHandler.FollowHighestUsers(StateFactory.UnloadState(state), null);
    }

    /// <summary>All states are hidden in parallel and stay in the stack until the last one has finished.</summary>
    private async Task RemoveStates(int index, int count, UiAnimation? animation)
    {
        // Clips the range to the stack: with 3 states, index 1 and count 5 leave 2. A negative
        // index or an empty range does nothing.
        count = Math.Min(count, StateStack.Count - index);
        if (index < 0 || count < 1) return;

        var states = Enumerable.Range(index, count).Select(i => StateStack.Item(i)!).ToArray();
        var hides = states.Select(state => _transitionHandler.HideState(state, animation)).ToArray();
        // The inner wait ends when all the states count as hidden, the outer ones when their
        // remaining element transitions are done.
        foreach (var transitions in await Task.WhenAll(hides)) await Task.WhenAll(transitions);
        // ToArray completes every unload before an element looks for its new highest user.
        // Distinct keeps an element that several closed states hand over from being transitioned
        // more than once.
        var handedOver = states.SelectMany(StateFactory.UnloadState).Distinct().ToArray();
        // The index and count still fit, because the closed states have kept their places in the
        // stack until now.
        StateStack.RemoveRange(index, count);
        await _transitionHandler.FollowHighestUsers(handedOver, null);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression after the ?? operator.
    /// </summary>
    private static NullReferenceException NoState() => new("State can't be null");
}
