/*
 * Turns an element's graphic raycaster off to lock it and on to unlock it.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Disables an element's graphic raycaster.</summary>
public class InputLockGraphicsRaycaster : InputLockStrategy<InputLockGraphicsRaycasterConfig>
{
    public override void Lock(UiElement uiElement, IInputLockStrategyConfig config) => Set(uiElement, isOn: false);

    public override void Unlock(UiElement uiElement, IInputLockStrategyConfig config) => Set(uiElement, isOn: true);

    private static void Set(UiElement element, bool isOn)
    {
        // An element with no raycaster, or with one the engine reports as missing, is skipped and
        // stays as it was.
        if (element.GraphicRaycaster is { } raycaster && !EngineObject.IsMissing(raycaster)) raycaster.Enabled = isOn;
    }
}
