/*
 * Passes lock names from events to the InputLockHandler for the element found beside it. OnCreated
 * finds the element and OnStarted the handler; both are needed before a lock can be applied.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Lets authored events lock and unlock the element on the same object by name. Not used by the game.</summary>
public sealed class UiElementInputLocker : Component
{
    private UiElement? _uiElement;
    private InputLockHandler? _inputLockHandler;

    public void AddInputLock(string lockName)
    {
        // Until OnStarted has run the handler is null, and the call is dropped rather than queued
        // for later.
        if (_uiElement is not null) _inputLockHandler?.LockElement(_uiElement, lockName);
    }

    public void RemoveInputLock(string lockName)
    {
        if (_uiElement is not null) _inputLockHandler?.UnlockElement(_uiElement, lockName);
    }

    protected override void OnCreated()
    {
        _uiElement = GetComponent<UiElement>();
        // Only logged: without an element, both lock methods do nothing.
        if (_uiElement is null) QuendelLogger.Instance.Error("No UiElement found in this game object");
    }

    protected override void OnStarted()
    {
        _inputLockHandler = QuendelContainer.Get<IUiDirector>()?.InputLockHandler;
        if (_inputLockHandler is null) QuendelLogger.Instance.Error("No IUiDirector found in QuendelContainer");
    }
}
