using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Keeps elements from taking input, in its own way.</summary>
public interface IInputLockStrategy
{
    Type ConfigType { get; }

    void Lock(UiElement[] uiElements, IInputLockStrategyConfig config);

    void Unlock(UiElement[] uiElements, IInputLockStrategyConfig config);

    void Lock(UiElement uiElement, IInputLockStrategyConfig config);

    void Unlock(UiElement uiElement, IInputLockStrategyConfig config);
}
