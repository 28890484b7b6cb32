namespace Korvex.Engine.Ui;

/// <summary>Raises its click event when clicked, or when Enter is pressed while it has the focus.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored] private AuthoredEvent _onClick = new();

    /// <summary>Code may raise it at any time, also while the button is not interactable.</summary>
    public AuthoredEvent OnClick => _onClick;

    public virtual void OnPointerClick(PointerEvent e) => Click();

    public virtual void OnSubmit() => Click();

    private void Click()
    {
        if (!IsActiveAndEnabled || !Interactable) return;
        RaiseOperated();
        _onClick.Invoke();
    }
}
