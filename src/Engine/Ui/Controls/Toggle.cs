namespace Korvex.Engine.Ui;

/// <summary>An on/off switch, alone or in a group. It raises its event synchronously on actual changes, even while inactive.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored] private bool _isOn;
    [Authored] private ToggleGroup? _group;
    [Authored] private AuthoredEvent<bool> _onValueChanged = new();
    [Authored] private bool _cancels;
    private bool _animatedIsOn;

    public AuthoredEvent<bool> OnValueChanged => _onValueChanged;

    /// <summary>Escape switches this toggle off whenever it could be clicked. Set it on one that opens a panel.</summary>
    public bool Cancels => _cancels;

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, notify: true);
    }

    /// <summary>Joining or leaving a group changes no toggle and raises no event.</summary>
    public ToggleGroup? Group
    {
        get => IsMissing(_group) ? null : _group;
        set
        {
            Group?.Remove(this);
            _group = value;
            Group?.Add(this);
        }
    }

    public void SetIsOnWithoutNotify(bool value) => Set(value, notify: false);

    public virtual void OnPointerClick(PointerEvent e) => Flip();

    public virtual void OnSubmit() => Flip();

    /// <summary>Called by the group, so it skips the group's checks.</summary>
    internal void SwitchOff(bool notify)
    {
        if (!_isOn) return;
        _isOn = _animatedIsOn = false;
        if (notify) _onValueChanged.Invoke(false);
    }

    protected override void OnCreated()
    {
        _animatedIsOn = _isOn;
        Group?.Add(this);
    }

    protected override void OnDestroyed() => Group?.Remove(this);

    protected internal override void OnValuesAnimated()
    {
        if (_isOn != _animatedIsOn)
        {
            _animatedIsOn = _isOn;
            _onValueChanged.Invoke(_isOn);
        }

        base.OnValuesAnimated();
    }

    private void Flip()
    {
        if (!IsActiveAndEnabled || !Interactable) return;
        RaiseOperated();
        IsOn = !_isOn;
    }

    private void Set(bool value, bool notify)
    {
        if (_isOn == value) return;
        if (Group is { } group)
        {
            group.Add(this);
            if (!value && !group.MaySwitchOff(this)) return;
            if (value) group.SwitchOthersOff(this, notify);
        }

        _isOn = _animatedIsOn = value;
        if (notify) _onValueChanged.Invoke(value);
    }
}
