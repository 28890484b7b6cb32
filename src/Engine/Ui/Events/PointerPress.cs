using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>One press of the left button on the interface, from down to up, with the drag that may come out of it.</summary>
internal sealed class PointerPress(PointerEvent e)
{
    private const float DragThreshold = 10;

    /// <summary>The drag handlers above the press, nearest first: when one is destroyed the next goes on.</summary>
    private readonly List<SceneObject> _draggers = [];
    private SceneObject? _pressed;
    private SceneObject? _clickable;
    private int _dragger;

    public bool IsRunning { get; private set; }

    /// <summary>The object whose view must not be given to another item before the release.</summary>
    public SceneObject? Target { get; private set; }

    public void Begin(SceneObject? target)
    {
        IsRunning = true;
        Target = target;
        e.PressPosition = e.Position;
        e.IsDragging = false;
        _clickable = Handlers.Nearest<IPointerClickHandler>(target);
        _pressed = Handlers.Nearest<IPointerDownHandler>(target) ?? _clickable;
        e.Pressed = _pressed;
        _draggers.Clear();
        _dragger = 0;
        for (var at = Handlers.Nearest<IDragHandler>(target); at is not null; at = Handlers.Nearest<IDragHandler>(at.Parent)) _draggers.Add(at);
        Handlers.Call<IPointerDownHandler>(_pressed, e, static (h, e) => h.OnPointerDown(e));
        if (_draggers.Count > 0)
            Handlers.Call<IInitializePotentialDragHandler>(_draggers[0], e, static (h, e) => h.OnInitializePotentialDrag(e));
    }

    public void Move()
    {
        if (!e.IsDragging)
        {
            if (_draggers.Count == 0 || Vector2.Distance(e.Position, e.PressPosition) < DragThreshold) return;
            BeginDrag();
        }

        if (e.IsDragging && e.Delta != Vector2.Zero)
            Handlers.Call<IDragHandler>(Dragger, e, static (h, e) => h.OnDrag(e), alsoIdle: true);
    }

    /// <summary>Up, click, end of the drag. Without a click when the window lost its focus.</summary>
    public void End(SceneObject? target, bool mayClick)
    {
        Handlers.Call<IPointerUpHandler>(_pressed, e, static (h, e) => h.OnPointerUp(e));
        if (mayClick && _pressed is not null && _clickable is not null &&
            ReferenceEquals(Handlers.Nearest<IPointerClickHandler>(target), _clickable))
            Handlers.Call<IPointerClickHandler>(_clickable, e, static (h, e) => h.OnPointerClick(e));
        if (e.IsDragging) Handlers.Call<IEndDragHandler>(Dragger, e, static (h, e) => h.OnEndDrag(e), alsoIdle: true);
        IsRunning = false;
        e.IsDragging = false;
        e.Pressed = null;
        Target = null;
        _pressed = _clickable = null;
        _draggers.Clear();
    }

    private SceneObject? Dragger
    {
        get
        {
            var before = _dragger;
            while (_dragger < _draggers.Count && _draggers[_dragger].IsDestroyed) _dragger++;
            if (_dragger >= _draggers.Count) return null;
            // The new one has not seen this drag begin.
            if (_dragger != before) Handlers.Call<IBeginDragHandler>(_draggers[_dragger], e, static (h, e) => h.OnBeginDrag(e), alsoIdle: true);
            return _draggers[_dragger];
        }
    }

    private void BeginDrag()
    {
        if (Dragger is not { } dragger) return;
        e.IsDragging = true;
        if (!ReferenceEquals(dragger, _pressed) && _pressed is not null)
        {
            Handlers.Call<IPointerUpHandler>(_pressed, e, static (h, e) => h.OnPointerUp(e));
            _pressed = null;
            e.Pressed = null;
        }

        Handlers.Call<IBeginDragHandler>(dragger, e, static (h, e) => h.OnBeginDrag(e), alsoIdle: true);
    }
}
