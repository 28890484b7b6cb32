/*
 * Keeps a set of global lock reasons plus a set of lock names on each element, and turns both into
 * calls to one strategy. Lock and Unlock edit the global set; when it changes between empty and
 * filled, UpdateGlobalLock revisits the elements of the open states and the stateless ones.
 * LockElement and UnlockElement edit one element's names and refresh that element alone.
 */
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Input;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// Blocks all input while any lock is held, for example during a screen transition, and locks individual elements by name.
/// </summary>
public sealed class InputLockHandler
{
    private readonly HashSet<string> _locks = [];
    private readonly UiStateStack _stateStack;
    private readonly UiStatelessElementsStack _elementsStack;
    private readonly IInputLockStrategyConfig _config;
    private readonly IInputLockStrategy _strategy;
    /// <summary>
    /// The global state last applied to the elements; UpdateGlobalLock alone writes it.
    /// </summary>
    private bool _isLocked;

    public InputLockHandler(
        UiStateStack stateStack,
        UiStatelessElementsStack elementsStack,
        IInputLockStrategyConfig currentInputLockStrategyConfig,
        IReadOnlyList<IInputLockStrategy> inputLockStrategies)
    {
        _stateStack = stateStack;
        _elementsStack = elementsStack;
        _config = currentInputLockStrategyConfig;
        // Looks the strategy up by the config's runtime type. Two strategies with the same
        // ConfigType, or none for this config, throw here, so a wrong setup fails at construction.
        _strategy = inputLockStrategies.ToDictionary(static strategy => strategy.ConfigType)[_config.GetType()];
    }

    public void Lock(string reason)
    {
        // Reasons form a set, not a count: after two calls with the same reason, one Unlock
        // releases it.
        if (!_locks.Add(reason))
        {
            QuendelLogger.Instance.Debug("Tried to add duplicate Lock: '{0}'", reason);
            return;
        }

        QuendelLogger.Instance.Debug("Added Lock: '{0}'", reason);
        UpdateGlobalLock();
    }

    public void Unlock(string lockReason)
    {
        if (!_locks.Remove(lockReason))
        {
            QuendelLogger.Instance.Debug("Tried to remove non-existent Lock: '{0}'", lockReason);
            return;
        }

        QuendelLogger.Instance.Debug("Removed Lock: '{0}'", lockReason);
        UpdateGlobalLock();
    }

    public void LockElement(UiElement element, string lockName)
    {
        if (!element.InputLocks.Add(lockName))
        {
            QuendelLogger.Instance.Debug("Tried to add duplicate lock with name {0} to element {1}", lockName, element.Name);
            return;
        }

        QuendelLogger.Instance.Debug("Added lock with name '{0}' to element {1}", lockName, element.Name);
        UpdateLockStateOfUiElement(element);
    }

    public void UnlockElement(UiElement element, string lockName)
    {
        if (!element.InputLocks.Remove(lockName))
        {
            QuendelLogger.Instance.Debug("Tried to remove non-existent lock with name {0} from element {1}", lockName, element.Name);
            return;
        }

        QuendelLogger.Instance.Debug("Removed lock with name '{0}' from element {1}", lockName, element.Name);
        UpdateLockStateOfUiElement(element);
    }

    public List<string> GetLockReasons() => [.. _locks];

    internal void UpdateLockStateOfUiState(IUiState state)
    {
        foreach (var element in state.ElementReference.Elements) UpdateLockStateOfUiElement(element);
    }

    internal void UpdateLockStateOfUiElement(UiElement element)
    {
        // The global lock comes first, so removing an element's last lock name while a global lock
        // is held leaves the element locked.
        if (_isLocked || IsLocked(element)) _strategy.Lock(element, _config);
        else _strategy.Unlock(element, _config);
    }

    private void UpdateGlobalLock()
    {
        // Goes on only when the set turns empty or stops being empty. With "a" and "b" held,
        // releasing "a" leaves a count of 1, so true equals true and nothing is touched.
        if (_isLocked == _locks.Count > 0) return;
        _isLocked = _locks.Count > 0;

        // Otherwise a press outside all elements would reach the world during a transition.
        EventSystem.Current.CoversWorld = _isLocked;
        for (var i = 0; i < _stateStack.Count; i++) Apply(_stateStack.Item(i)!.ElementReference.Elements);
        var stateless = new UiElement[_elementsStack.Count];
        for (var i = 0; i < stateless.Length; i++) stateless[i] = _elementsStack.Item(i)!;
        Apply(stateless);
    }

    private void Apply(UiElement[] elements)
    {
        // On release, elements that still hold lock names of their own are filtered out and stay
        // locked.
        if (_isLocked) _strategy.Lock(elements, _config);
        else _strategy.Unlock(Array.FindAll(elements, element => !IsLocked(element)), _config);
    }

    /// <summary>
    /// The event system strategy would block everything for one element's sake, so under it lock
    /// names are recorded but not applied.
    /// </summary>
    private bool IsLocked(UiElement element) => element.InputLocks.Count > 0 && _strategy is not InputLockEventSystem;
}
