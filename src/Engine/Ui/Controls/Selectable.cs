namespace Korvex.Engine.Ui;

/// <summary>
/// What all controls share: whether the player may use them, and how pointer and focus stand. It draws nothing; subclasses
/// learn of every change.
/// </summary>
public abstract class Selectable : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler,
    ISelectHandler, IDeselectHandler
{
    [Authored] private bool _interactable = true;

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (Change(ref _interactable, value)) OnStateChanged();
        }
    }

    /// <summary>The pointer is over it.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>A press that began on it is running.</summary>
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

    /// <summary>For controls that keep releases to themselves during a drag and catch up afterwards.</summary>
    public void TakePointerState(bool hovered, bool pressed) => (IsHovered, IsPressed) = (hovered, pressed);

    /// <summary>Interactable flag, pointer or focus changed.</summary>
    protected virtual void OnStateChanged()
    {
    }

    protected override void OnEnabled() => OnStateChanged();

    /// <summary>A control that went off under the pointer must not wake up pressed.</summary>
    protected override void OnDisabled()
    {
        IsHovered = IsPressed = false;
        if (HasFocus && ReferenceEquals(EventSystem.Current.Selected, Owner)) EventSystem.Current.Select(null);
        HasFocus = false;
    }

    protected internal override void OnValuesAnimated() => OnStateChanged();
}
