namespace Korvex.Engine.Ui;

/// <summary>Raises its click event when clicked, or when Enter is pressed while it has the focus.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored] private AuthoredEvent _onClick = new();
    [Authored] private bool _cancels;
    [Authored] private bool _confirms;

    /// <summary>Code may raise it at any time, also while the button is not interactable.</summary>
    public AuthoredEvent OnClick => _onClick;

    /// <summary>Escape presses this button whenever it could be clicked. Set it on the one that closes a popup.</summary>
    public bool Cancels
    {
        get => _cancels;
        set => _cancels = value;
    }

    /// <summary>Enter presses this button whenever it could be clicked. Set it on a popup's main button.</summary>
    public bool Confirms => _confirms;

    public virtual void OnPointerClick(PointerEvent e) => Click();

    public virtual void OnSubmit() => Click();

    private void Click()
    {
        if (!IsActiveAndEnabled || !Interactable) return;
        RaiseOperated();
        _onClick.Invoke();
    }
}
