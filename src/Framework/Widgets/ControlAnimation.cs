using System.Collections;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Animation;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>
/// Shared logic of animated buttons and toggles: maps pointer and focus state to animator parameters, and forwards drags to
/// the enclosing list.
/// </summary>
internal sealed class ControlAnimation(Selectable control)
{
    private readonly AnimatorParameters _parameters = new();
    private readonly DragForwarding _parent = new();
    private bool _isInitialized;
    private bool _overElement;

    /// <summary>True during a drag that began on the control; the control then ignores the release and the click.</summary>
    public bool InDrag { get; private set; }

    public AnimatorParameters Parameters => _parameters;

    /// <summary>False if already initialized.</summary>
    public bool TryInitialize(AbstractAnimator? customAnimator)
    {
        if (_isInitialized) return false;
        _isInitialized = true;
        _parameters.Prepare(control, customAnimator);
        _parent.Find(control.Owner);
        return true;
    }

    /// <summary>
    /// Only an interactable control starts to show feedback. Any control ends it, or one that is disabled under the pointer would
    /// come back highlighted.
    /// </summary>
    public void Show(string parameter, bool value)
    {
        if (!value || control.IsInteractable()) _parameters.SetBool(parameter, value);
    }

    public void Enter() => _overElement = true;

    /// <summary>False during a drag, when the control keeps its current appearance.</summary>
    public bool TryLeave()
    {
        _overElement = false;
        return !InDrag;
    }

    public void Submit()
    {
        if (!control.IsInteractable()) return;
        _parameters.SetBool(AnimatedButton.PRESSED_PARAMETER, true);
        control.StartRoutine(OnSubmitFinished());
    }

    public void InitializeDrag(PointerEvent e) => _parent.Initialize(e);

    public void BeginDrag(PointerEvent e)
    {
        InDrag = true;
        _parameters.SetBool(AnimatedButton.DRAGGED_PARAMETER, true);
        _parent.Begin(e);
    }

    public void Drag(PointerEvent e) => _parent.Drag(e);

    public void EndDrag(PointerEvent e)
    {
        ClearDrag();
        _parent.End(e);
    }

    /// <summary>A list item that is recycled during its drag must not come back pressed or dragged.</summary>
    public void ResetState()
    {
        _overElement = false;
        if (InDrag) ClearDrag();
    }

    private void ClearDrag()
    {
        InDrag = false;
        control.SetPointerState(_overElement, pressed: false);
        _parameters.SetBool(AnimatedButton.HIGHLIGHTED_PARAMETER, _overElement);
        _parameters.SetBool(AnimatedButton.PRESSED_PARAMETER, false);
        _parameters.Apply();
        _parameters.SetBool(AnimatedButton.DRAGGED_PARAMETER, false);
    }

    private IEnumerator OnSubmitFinished()
    {
        yield return null;
        _parameters.SetBool(AnimatedButton.PRESSED_PARAMETER, false);
    }
}
