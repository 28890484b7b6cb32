using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Turns the value changes of the toggle on its object into one event for "on" and one for "off".</summary>
[SingleOnObject]
public class ToggleEventHandler : Component
{
    [Authored] private AuthoredEvent _onActive = new();
    [Authored] private AuthoredEvent _onInactive = new();
    private Toggle? _toggle;

    public AuthoredEvent OnActive => _onActive;

    public AuthoredEvent OnInactive => _onInactive;

    protected override void OnCreated()
    {
        _toggle = GetComponent<Toggle>();
        _toggle?.OnValueChanged.AddListener(OnToggleValueChanged);
    }

    private void OnToggleValueChanged(bool value)
    {
        if (value) _onActive.Invoke();
        else _onInactive.Invoke();
    }
}
