/*
 * Defines how InputLockHandler switches input off and on for elements; the handler picks the
 * strategy whose ConfigType equals its config's runtime type.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>A way of blocking input to UI elements.</summary>
public interface IInputLockStrategy
{
    Type ConfigType { get; }

    void Lock(UiElement[] uiElements, IInputLockStrategyConfig config);

    void Unlock(UiElement[] uiElements, IInputLockStrategyConfig config);

    void Lock(UiElement uiElement, IInputLockStrategyConfig config);

    void Unlock(UiElement uiElement, IInputLockStrategyConfig config);
}
