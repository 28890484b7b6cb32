/*
 * Switches BlocksHits on an element's canvas group, false to lock and true to unlock.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Locks an element by making its canvas group ignore the pointer.</summary>
public class InputLockCanvasGroup : InputLockStrategy<InputLockCanvasGroupConfig>
{
    public override void Lock(UiElement uiElement, IInputLockStrategyConfig config) => Set(uiElement, blocksHits: false);

    public override void Unlock(UiElement uiElement, IInputLockStrategyConfig config) => Set(uiElement, blocksHits: true);

    private static void Set(UiElement element, bool blocksHits)
    {
        // An element with no canvas group, or with one the engine reports as missing, is skipped
        // and stays as it was.
        if (element.CanvasGroup is { } group && !EngineObject.IsMissing(group)) group.BlocksHits = blocksHits;
    }
}
