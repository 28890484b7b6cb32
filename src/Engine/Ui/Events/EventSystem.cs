using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// Brings pointer and keys to the controls. It exists from the first frame on, without being authored. What lies under the
/// pointer is found once a frame, before any handler runs, and serves canvas and touch alike.
/// </summary>
public sealed class EventSystem
{
    private static readonly HostValue<EventSystem> _current = new(static () => new EventSystem());

    private readonly PointerEvent _event = new();
    private readonly PointerPress _press;
    private readonly PointerHover _hover;
    private readonly List<UiHit> _hits = [];
    private readonly List<UiHit> _asked = [];
    private SceneObject? _selected;

    private EventSystem() => (_press, _hover) = (new PointerPress(_event), new PointerHover(_event));

    public static EventSystem Current => _current.Value;

    /// <summary>Off: no control learns anything; the interface still covers the world.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>What lies under the pointer in this frame, front to back, covered graphics included.</summary>
    public IReadOnlyList<UiHit> Hits => _hits;

    /// <summary>Set while screens change: the whole window counts as interface, so that no press reaches the world.</summary>
    public bool CoversWorld { get; set; }

    /// <summary>The pointer is over the interface, locked elements included.</summary>
    public bool IsPointerOverUi => CoversWorld || _hits.Count > 0;

    /// <summary>The object with the focus.</summary>
    public SceneObject? Selected => EngineObject.IsMissing(_selected) ? null : _selected;

    /// <summary>True while the handlers of a change of focus run.</summary>
    public bool IsChangingSelection { get; private set; }

    /// <summary>The object in which the running press began.</summary>
    internal SceneObject? PressTarget => _press.Target;

    /// <summary>Everything under a pixel, front to back.</summary>
    public void CollectHits(Vector2 pixel, List<UiHit> into) => HitTest.Collect(pixel, into);

    public bool IsOverUi(Vector2 pixel)
    {
        if (CoversWorld) return true;
        HitTest.Collect(pixel, _asked);
        return _asked.Count > 0;
    }

    /// <summary>What a press at a pixel would go to; null when nothing there takes events.</summary>
    public SceneObject? TargetAt(Vector2 pixel)
    {
        HitTest.Collect(pixel, _asked);
        return TopOf(_asked);
    }

    /// <summary>Gives the focus, or takes it away with null.</summary>
    public void Select(SceneObject? target)
    {
        if (IsChangingSelection || ReferenceEquals(Selected, target)) return;
        IsChangingSelection = true;
        var before = Selected;
        _selected = target;
        Handlers.Call<IDeselectHandler>(before, _event, static (h, _) => h.OnDeselect(), alsoIdle: true);
        Handlers.Call<ISelectHandler>(target, _event, static (h, _) => h.OnSelect());
        IsChangingSelection = false;
    }

    /// <summary>The frame's pointer step.</summary>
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
        RunPress(target);
        if (PlayerInput.Wheel != 0 && target is not null) Scroll(target, PlayerInput.Wheel);
        if (Enabled && (Keyboard.WentDown(Key.Enter) || Keyboard.WentDown(Key.KeypadEnter))) Submit();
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
        }
    }

    private static SceneObject? TopOf(List<UiHit> hits)
    {
        foreach (var hit in hits)
            if (!hit.IsLocked) return hit.Object;
        return null;
    }

    /// <summary>The nearest vertical scroll view above, else the nearest horizontal one.</summary>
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

    /// <summary>Only a control that could be clicked now, or Enter would press the button behind a popup.</summary>
    private void Submit()
    {
        if (Selected is not { IsActiveInHierarchy: true, Transform: RectTransform rect } selected) return;
        var middle = rect.Point(new Vector3(rect.Rect.Center, 0));
        if (TargetAt(new Vector2(middle.X, middle.Y)) is { } target && target.IsWithin(selected))
            Handlers.Call<ISubmitHandler>(selected, _event, static (h, _) => h.OnSubmit());
    }
}
