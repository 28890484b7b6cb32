using Korvex.Engine.Input;

namespace Korvex.Vantor.ScenarioEditor.UI.Shortcuts;

/// <summary>
/// Acts in the frame in which its key goes down, while the modifier key, if there is one, is held. It sits on the control that it
/// operates, and is ignored while a popup covers that control.
/// </summary>
public abstract class KeyboardShortcut : Component
{
    [Authored] private Key _modifierKey = Key.None;
    [Authored] private Key _actionKey = Key.None;

    protected abstract void Use();

    protected override void OnUpdate()
    {
        // During a drag a save would store a structure in mid-move, and a change of tool would strand the road marker.
        if (PlayerInput.IsHeld(MouseButton.Left)) return;
        if (_modifierKey != Key.None && !PlayerInput.IsHeld(_modifierKey)) return;
        if (PlayerInput.WentDown(_actionKey) && EventSystem.Current.IsReachable(Owner)) Use();
    }
}

/// <summary>Invokes a button's click event, ignoring its interactable flag.</summary>
public sealed class ButtonKeyboardShortcut : KeyboardShortcut
{
    [Authored] private Button _button = null!;

    protected override void Use()
    {
        _button.Select();
        _button.OnClick.Invoke();
    }
}

/// <summary>Flips a toggle.</summary>
public sealed class ToggleKeyboardShortcut : KeyboardShortcut
{
    [Authored] private Toggle _toggle = null!;

    protected override void Use()
    {
        _toggle.IsOn = !_toggle.IsOn;
        _toggle.Select();
    }
}

/// <summary>Switches a tool's toggle on, with the tool's default entry selected.</summary>
public sealed class ResetToolSelectionToggleKeyboardShortcut : KeyboardShortcut
{
    [Authored] private Toggle _toggle = null!;

    public Action? ResetSelection { get; set; }

    protected override void Use()
    {
        ResetSelection?.Invoke();
        _toggle.IsOn = true;
        _toggle.Select();
    }
}
