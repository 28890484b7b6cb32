/*
 * Supplies what concrete strategies share: ConfigType comes from the type argument, and the array
 * overloads call the single-element methods a subclass must provide.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Base of the strategies: several elements are locked one by one.</summary>
public abstract class InputLockStrategy<T> : IInputLockStrategy
    where T : class, IInputLockStrategyConfig
{
    public Type ConfigType => typeof(T);

    /// <summary>
    /// An empty array does nothing here; a strategy that acts globally has to override the array
    /// overload if that matters to it.
    /// </summary>
    public virtual void Lock(UiElement[] uiElements, IInputLockStrategyConfig config)
    {
        foreach (var element in uiElements) Lock(element, config);
    }

    public virtual void Unlock(UiElement[] uiElements, IInputLockStrategyConfig config)
    {
        foreach (var element in uiElements) Unlock(element, config);
    }

    public abstract void Lock(UiElement uiElement, IInputLockStrategyConfig config);

    public abstract void Unlock(UiElement uiElement, IInputLockStrategyConfig config);
}
