using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// Dispatches pointer and key events to controls. It always exists and is not authored. The hit test runs once per frame, before
/// any handler, and serves both UI and touch input.
/// </summary>
public sealed class EventSystem
{
    private static readonly HostValue<EventSystem> _current = new(static () => new EventSystem());

    private readonly PointerEvent _event = new();
    private readonly PointerPress _press;
    private readonly PointerHover _hover;
    private readonly List<UiHit> _hits = [];
    private readonly List<UiHit> _queryHits = [];
    private SceneObject? _selected;
    private double _confirmTime = double.NegativeInfinity;

    private EventSystem() => (_press, _hover) = (new PointerPress(_event), new PointerHover(_event));

    /// <summary>Raised when Escape is pressed and no control takes it. The game may then put something away.</summary>
    public event Action? Canceled;

    public static EventSystem Current => _current.Value;

    /// <summary>If false, controls receive no events, but the UI still blocks input to the world.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>This frame's hits under the pointer, front to back, including covered graphics.</summary>
    public IReadOnlyList<UiHit> Hits => _hits;

    /// <summary>
    /// Set during screen transitions, and true while a <see cref="WorldCover"/> is enabled: the whole window counts as UI, so that no
    /// press reaches the world.
    /// </summary>
    public bool CoversWorld
    {
        get => field || WorldCovers > 0;
        set;
    }

    /// <summary>True if the pointer is over the UI, including locked elements.</summary>
    public bool IsPointerOverUi => CoversWorld || _hits.Count > 0;

    /// <summary>The object with the focus.</summary>
    public SceneObject? Selected => EngineObject.IsMissing(_selected) ? null : _selected;

    /// <summary>True while select and deselect handlers are running.</summary>
    public bool IsChangingSelection { get; private set; }

    /// <summary>How many instances of <see cref="WorldCover"/> are enabled.</summary>
    internal int WorldCovers { get; set; }

    /// <inheritdoc cref="PointerPress.IsRestOfDoubleClick"/>
    internal bool IsRestOfDoubleClick => _press.IsRestOfDoubleClick;

    /// <summary>The object on which the current press began.</summary>
    internal SceneObject? PressTarget => _press.Target;

    /// <summary>Everything under a pixel, front to back.</summary>
    public void CollectHits(Vector2 pixel, List<UiHit> into) => HitTest.Collect(pixel, into);

    public bool IsOverUi(Vector2 pixel)
    {
        if (CoversWorld) return true;
        HitTest.Collect(pixel, _queryHits);
        return _queryHits.Count > 0;
    }

    /// <summary>The object that would receive a press at a pixel; null if there is none.</summary>
    public SceneObject? TargetAt(Vector2 pixel)
    {
        HitTest.Collect(pixel, _queryHits);
        return TopOf(_queryHits);
    }

    /// <summary>True if a press on the control's middle would reach it: it is visible and no popup covers it.</summary>
    public bool IsReachable(SceneObject control)
    {
        if (control is not { IsActiveInHierarchy: true, Transform: RectTransform rect }) return false;
        var middle = rect.Point(new Vector3(rect.Rect.Center, 0));
        return TargetAt(new Vector2(middle.X, middle.Y)) is { } target && target.IsWithin(control);
    }

    /// <summary>
    /// Call when a control changes its meaning where it is, as when a popup shows its next offer: the rest of a double click then no
    /// longer reaches it. For another control that appears in the same place, this happens by itself.
    /// </summary>
    public void RequireNewClick() => _press.RequireNewClick();

    /// <summary>
    /// Call when a click on the world has changed what is under the pointer, as when it clears a house or moves the camera: the rest of
    /// a double click then does not reach what is there now. After a click on a control, this happens by itself.
    /// </summary>
    public void SpendClick() => _press.SpendClick();

    /// <summary>Sets the focus; null clears it.</summary>
    public void Select(SceneObject? target)
    {
        if (IsChangingSelection || ReferenceEquals(Selected, target)) return;
        IsChangingSelection = true;
        var before = Selected;
        _selected = target;
        Handlers.Call<IDeselectHandler>(before, _event, static (h, _) => h.OnDeselect(), includeDisabled: true);
        Handlers.Call<ISelectHandler>(target, _event, static (h, _) => h.OnSelect());
        IsChangingSelection = false;
    }

    /// <summary>Runs once per frame, in the pointer step.</summary>
    internal static void Step() => Current.Run();

    private void Run()
    {
        var pointer = PlayerInput.Pointer;
        _event.Delta = pointer - _event.Position;
        _event.Position = pointer;
        HitTest.Collect(pointer, _hits);
        var target = Enabled ? TopOf(_hits) : null;
        _event.Target = target;
        _hover.Update(target);
        _press.Track(target);
        RunPress(target);
        if (PlayerInput.Wheel != 0 && target is not null) Scroll(target, PlayerInput.Wheel);
        if (Enabled && (Keyboard.WentDown(Key.Enter) || Keyboard.WentDown(Key.KeypadEnter))) Submit();
        if (Enabled && !_press.IsRunning && Keyboard.WentDown(Key.Escape)) Cancel();
    }

    private void RunPress(SceneObject? target)
    {
        if (_press.IsRunning)
        {
            if (!PlayerInput.HasFocus || !Enabled) _press.End(null, mayClick: false);
            else
            {
                _press.Move();
                if (!PlayerInput.IsHeld(MouseButton.Left)) _press.End(target, mayClick: true);
            }
        }
        else if (Enabled && PlayerInput.WentDown(MouseButton.Left))
        {
            Select(Handlers.Nearest<ISelectHandler>(target));
            if (target is not null) _press.Begin(target);
            else _press.BeginOnWorld(isCovered: IsPointerOverUi);
        }
    }

    private static SceneObject? TopOf(List<UiHit> hits)
    {
        foreach (var hit in hits)
            if (!hit.IsLocked) return hit.Object;
        return null;
    }

    /// <summary>Scrolls the nearest vertical scroll view among the ancestors, or else the nearest horizontal one.</summary>
    private static void Scroll(SceneObject target, float notches)
    {
        IWheelHandler? sideways = null;
        for (var at = target; at is not null; at = at.Parent)
        {
            for (var i = 0; i < at.Components.Count; i++)
            {
                if (at.Components[i] is not (IWheelHandler handler and Component { IsActiveAndEnabled: true })) continue;
                if (handler.ScrollsVertically)
                {
                    handler.OnWheel(notches);
                    return;
                }

                if (handler.ScrollsHorizontally) sideways ??= handler;
            }
        }

        sideways?.OnWheel(notches);
    }

    /// <summary>Keys act only on a control that could be clicked now; otherwise they would press a button behind a popup.</summary>
    private bool TakesKeys(SceneObject control) => (Keyboard.Overlay is not { } overlay || control.IsWithin(overlay)) && IsReachable(control);

    private void Submit()
    {
        var focused = Selected is { } selected && TakesKeys(selected) ? selected : null;
        var main = Find.All<Button>(includePersistent: true, includeInactive: false)
            .Find(button => button is { Confirms: true, Interactable: true } && TakesKeys(button.Owner))?.Owner;

        // A click leaves the focus behind, for example on the tool that opened the popup.
        if (main?.Parent is { } popup && focused?.IsWithin(popup) != true)
        {
            var isRepeated = Time.ExactRealSeconds - _confirmTime < PointerPress.DoubleClickSeconds;
            _confirmTime = Time.ExactRealSeconds;
            if (isRepeated) return;
            focused = main;
        }

        Handlers.Call<ISubmitHandler>(focused, _event, static (h, _) => h.OnSubmit());
    }

    private void Cancel()
    {
        if (Find.All<Dropdown>(includePersistent: true, includeInactive: false).Find(static dropdown => dropdown.IsOpen) is { } open)
        {
            open.Close();
            return;
        }

        var control = Find.All<Selectable>(includePersistent: true, includeInactive: false)
            .Find(candidate => candidate is Button { Cancels: true } or Toggle { Cancels: true, IsOn: true } && TakesKeys(candidate.Owner));
        if (control is not null) Handlers.Call<ISubmitHandler>(control.Owner, _event, static (h, _) => h.OnSubmit());
        else if (!Keyboard.IsCaptured && !PlayerInput.IsHeld(MouseButton.Left)) Listeners.Call(Canceled);
    }
}
