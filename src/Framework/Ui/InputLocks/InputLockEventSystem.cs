using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Switches the whole event system off; single elements cannot be locked this way.</summary>
public class InputLockEventSystem : InputLockStrategy<InputLockEventSystemConfig>
{
    /// <summary>Also when the last screen has closed meanwhile, or nothing could be pressed ever again.</summary>
    public override void Unlock(UiElement[] uiElements, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = true;

    public override void Lock(UiElement uiElement, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = false;

    public override void Unlock(UiElement uiElement, IInputLockStrategyConfig config) => EventSystem.Current.Enabled = true;
}
