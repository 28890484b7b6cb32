/*
 * Mirrors a button's hover, focus, press and interactable state into boolean animator parameters.
 * The event handlers combine the base button's behaviour with calls to one ControlAnimation, which
 * also receives the drag events and reports whether a drag is under way. Initialize runs on start
 * and writes the first Disabled value; OnStateChanged refreshes it afterwards.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Animation;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>
/// The standard button. Its appearance is driven by animator parameters; drags that start on it are forwarded to the
/// enclosing list.
/// </summary>
public class AnimatedButton : Button, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public const string HIGHLIGHTED_PARAMETER = "Highlighted";
    public const string PRESSED_PARAMETER = "Pressed";
    public const string DISABLED_PARAMETER = "Disabled";
    public const string DRAGGED_PARAMETER = "Dragged";

    /// <summary>
    /// One delegate serves the whole class, and assigning replaces the previous one. AnimatedToggle
    /// holds its own, so code that wants clicks from both must set both.
    /// </summary>
    private static readonly HostValue<Action<SceneObject>?> _pointerClickInterceptor = new(static () => null);

    [Authored] private AbstractAnimator? _customAnimator;
    private readonly ControlAnimation _animation;

    public AnimatedButton() => _animation = new ControlAnimation(this);

    /// <summary>Receives every click, even on non-interactable buttons.</summary>
    public static Action<SceneObject>? PointerClickInterceptor
    {
        get => _pointerClickInterceptor.Value;
        set => _pointerClickInterceptor.Value = value;
    }

    public void Initialize()
    {
        if (!_animation.TryInitialize(_customAnimator)) return;
        SetBoolDisable(!IsInteractable());
    }

    /// <summary>
    /// This can add an AnimatorAdapter to the object when a custom animator is found; an adapter
    /// that is already there is reused.
    /// </summary>
    public void PrepareAnimator() => _animation.Parameters.Prepare(this, _customAnimator);

    /// <summary>Call after changing the interactable flag directly.</summary>
    public void UpdateState() => SetBoolDisable(!IsInteractable());

    public bool GetBool(string parameter) => _animation.Parameters.GetBool(parameter);

    /// <summary>
    /// The engine's animator is written only once it is initialized, has a controller and defines
    /// the parameter; otherwise that write is dropped without an error.
    /// </summary>
    public void SetBool(string parameter, bool value) => _animation.Parameters.SetBool(parameter, value);

    public bool DoesAnimatorHasParameter(string parameter) => _animation.Parameters.Has(parameter);

    public void SetBoolDisable(bool disabled) => SetBool(DISABLED_PARAMETER, disabled);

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
        // When TryLeave refuses, the base exit is skipped as well, so the base state and the
        // Highlighted parameter stay in step.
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
        // A release during a drag belongs to the drag, so neither the base button nor the Pressed
        // parameter sees it here.
        if (_animation.InDrag) return;
        base.OnPointerUp(e);
        _animation.Show(PRESSED_PARAMETER, false);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        // Returning before the base call keeps a drag that ends over the button from counting as a
        // click, and the interceptor is not told either.
        if (_animation.InDrag) return;
        base.OnPointerClick(e);
        PointerClickInterceptor?.Invoke(Owner);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        // Focus shares the Highlighted parameter with hover, so both look the same to the
        // animator.
        _animation.Show(HIGHLIGHTED_PARAMETER, true);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        _animation.Show(HIGHLIGHTED_PARAMETER, false);
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        _animation.Submit();
    }

    /// <summary>
    /// The four drag handlers must all forward, because release and click above rely on
    /// ControlAnimation knowing whether a drag is in progress.
    /// </summary>
    public void OnInitializePotentialDrag(PointerEvent e) => _animation.InitializeDrag(e);

    public void OnBeginDrag(PointerEvent e) => _animation.BeginDrag(e);

    public void OnDrag(PointerEvent e) => _animation.Drag(e);

    public void OnEndDrag(PointerEvent e) => _animation.EndDrag(e);

    protected override void OnStarted() => Initialize();

    protected override void OnStateChanged() => UpdateState();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _animation.ResetState();
    }
}
