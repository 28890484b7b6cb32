using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Disables the whole event system; single elements cannot be locked this way.</summary>
public class InputLockEventSystem : InputLockStrategy<InputLockEventSystemConfig>
{
    /// <summary>Must also run when the last screen has closed, or input would stay disabled forever.</summary>
    public override void Unlock(UiElement[] uiElements, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = true;

    public override void Lock(UiElement uiElement, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = false;

    public override void Unlock(UiElement uiElement, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = true;
}
