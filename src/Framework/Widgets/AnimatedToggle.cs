using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Animation;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>
/// The standard toggle. It sets the same animator parameters as <see cref="AnimatedButton"/>, plus its on state. If code
/// also sets the value, bind commands to the click instead of the value change.
/// </summary>
public class AnimatedToggle : Toggle, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public const string HIGHLIGHTED_PARAMETER = "Highlighted";
    public const string PRESSED_PARAMETER = "Pressed";
    public const string DISABLED_PARAMETER = "Disabled";
    public const string DRAGGED_PARAMETER = "Dragged";
    public const string ACTIVE_PARAMETER = "Active";

    private static readonly HostValue<Action<SceneObject>?> _pointerClickInterceptor = new(static () => null);

    [Authored] private AuthoredEvent _onClick = new();
    [Authored] private AbstractAnimator? _customAnimator;

    /// <summary>For tools and list rows: the second click of a double click does not undo the first one's selection.</summary>
    [Authored] private bool _staysOnAfterDoubleClick;

    private readonly ControlAnimation _animation;

    public AnimatedToggle() => _animation = new ControlAnimation(this);

    /// <summary>Receives every click, even on non-interactable toggles.</summary>
    public static Action<SceneObject>? PointerClickInterceptor
    {
        get => _pointerClickInterceptor.Value;
        set => _pointerClickInterceptor.Value = value;
    }

    /// <summary>Raised on a click, or on Enter while focused, while interactable and before the value flips.</summary>
    public AuthoredEvent OnClick
    {
        get => _onClick;
        set => _onClick = value;
    }

    public void Initialize()
    {
        if (!_animation.TryInitialize(_customAnimator)) return;
        OnValueChanged.AddListener(OnToggleValueChanged);
        UpdateState();
    }

    public void PrepareAnimator() => _animation.Parameters.Prepare(this, _customAnimator);

    /// <summary>Call after changing the value or the interactable flag directly.</summary>
    public void UpdateState()
    {
        SetBoolDisable(!IsInteractable());
        SetBoolActive(IsOn);
    }

    public bool GetBool(string parameter) => _animation.Parameters.GetBool(parameter);

    public void SetBool(string parameter, bool value) => _animation.Parameters.SetBool(parameter, value);

    public bool DoesAnimatorHasParameter(string parameter) => _animation.Parameters.Has(parameter);

    public void SetBoolDisable(bool disabled) => SetBool(DISABLED_PARAMETER, disabled);

    public void SetBoolActive(bool active) => SetBool(ACTIVE_PARAMETER, active);

    public void OnToggleValueChanged(bool value) => SetBoolActive(value);

    /// <summary>For animation events and authored bindings.</summary>
    public void ResetPressedButtonState() => SetBool(PRESSED_PARAMETER, false);

    public override void OnPointerEnter(PointerEvent e)
    {
        _animation.Enter();
        base.OnPointerEnter(e);
        _animation.Show(HIGHLIGHTED_PARAMETER, true);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        if (!_animation.TryLeave()) return;
        base.OnPointerExit(e);
        _animation.Show(HIGHLIGHTED_PARAMETER, false);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        _animation.Show(PRESSED_PARAMETER, true);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        if (_animation.InDrag) return;
        base.OnPointerUp(e);
        _animation.Show(PRESSED_PARAMETER, false);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (_animation.InDrag) return;
        if (_staysOnAfterDoubleClick && IsOn && e.IsDoubleClick) return;
        RaiseClick();
        base.OnPointerClick(e);
        PointerClickInterceptor?.Invoke(Owner);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        _animation.Show(HIGHLIGHTED_PARAMETER, true);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        _animation.Show(HIGHLIGHTED_PARAMETER, false);
    }

    public override void OnSubmit()
    {
        RaiseClick();
        base.OnSubmit();
        _animation.Submit();
    }

    public void OnInitializePotentialDrag(PointerEvent e) => _animation.InitializeDrag(e);

    public void OnBeginDrag(PointerEvent e) => _animation.BeginDrag(e);

    public void OnDrag(PointerEvent e) => _animation.Drag(e);

    public void OnEndDrag(PointerEvent e) => _animation.EndDrag(e);

    protected override void OnCreated()
    {
        base.OnCreated();
        Initialize();
    }

    protected override void OnStateChanged() => UpdateState();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _animation.ResetState();
    }

    private void RaiseClick()
    {
        if (IsInteractable()) _onClick.Invoke();
    }
}
