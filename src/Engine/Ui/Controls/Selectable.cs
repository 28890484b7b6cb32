namespace Korvex.Engine.Ui;

/// <summary>
/// Base class of controls: tracks the interactable, hover, press and focus states. It draws nothing; subclasses are notified of
/// every change.
/// </summary>
public abstract class Selectable : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler,
    ISelectHandler, IDeselectHandler
{
    private static readonly HostValue<Action<Selectable>?> _operated = new(static () => null);

    [Authored] private bool _interactable = true;

    /// <summary>Raised when the player clicks a button or flips a toggle, before the control's own event; not for changes by code.</summary>
    public static event Action<Selectable> Operated
    {
        add => _operated.Value += value;
        remove => _operated.Value -= value;
    }

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (Change(ref _interactable, value)) OnStateChanged();
        }
    }

    /// <summary>True while the pointer is over the control.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>True during a press that began on the control.</summary>
    public bool IsPressed { get; private set; }

    public bool HasFocus { get; private set; }

    public bool IsInteractable() => _interactable;

    public void Select() => EventSystem.Current.Select(Owner);

    public virtual void OnPointerEnter(PointerEvent e)
    {
        IsHovered = true;
        OnStateChanged();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        IsHovered = false;
        OnStateChanged();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        IsPressed = true;
        OnStateChanged();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        IsPressed = false;
        OnStateChanged();
    }

    public virtual void OnSelect()
    {
        HasFocus = true;
        OnStateChanged();
    }

    public virtual void OnDeselect()
    {
        HasFocus = false;
        OnStateChanged();
    }

    /// <summary>Overwrites the pointer state; for controls that defer pointer events during a drag.</summary>
    public void SetPointerState(bool hovered, bool pressed) => (IsHovered, IsPressed) = (hovered, pressed);

    protected void RaiseOperated() => _operated.Value?.Invoke(this);

    /// <summary>Called when the interactable, pointer or focus state changes.</summary>
    protected virtual void OnStateChanged()
    {
    }

    protected override void OnEnabled() => OnStateChanged();

    /// <summary>A control disabled during a press must not still be pressed when it is enabled again.</summary>
    protected override void OnDisabled()
    {
        IsHovered = IsPressed = false;
        if (HasFocus && ReferenceEquals(EventSystem.Current.Selected, Owner)) EventSystem.Current.Select(null);
        HasFocus = false;
    }

    protected internal override void OnValuesAnimated() => OnStateChanged();
}
