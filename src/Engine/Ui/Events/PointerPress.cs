using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>Tracks one left-button press on the UI from down to up, including any resulting drag.</summary>
internal sealed class PointerPress(PointerEvent e)
{
    private const float OrdinaryDotsPerInch = 96;

    /// <summary>Also the time for which a control that has changed its meaning cannot be clicked.</summary>
    public const float DoubleClickSeconds = 0.4f;

    /// <summary>The drag handlers above the press, nearest first. If one is destroyed, the next takes over.</summary>
    private readonly List<SceneObject> _dragHandlers = [];
    private SceneObject? _pressed;
    private SceneObject? _clickable;
    private int _dragHandlerIndex;
    private double _pressTime = double.NegativeInfinity;
    private SceneObject? _hovered;
    private Vector2 _hoverPosition;
    private double _appearedAt = double.NegativeInfinity;
    private double _changeTime = double.NegativeInfinity;
    private bool _isUnaimed;
    private bool _isClickSpent;

    public bool IsRunning { get; private set; }

    /// <summary>The pressed object. Lists must not recycle its view before the release.</summary>
    public SceneObject? Target { get; private set; }

    /// <summary>
    /// True during a press on the world that is the rest of a double click, whose first half has closed or changed what was under the
    /// pointer. Once it becomes a drag, it counts.
    /// </summary>
    public bool IsRestOfDoubleClick { get; private set; }

    /// <summary>In pixels: what a hand may tremble by during a click.</summary>
    private static float DragThreshold => 10 * PixelScale;

    /// <summary>In pixels: what a hand may shift by between two clicks.</summary>
    private static float DoubleClickRadius => 14 * PixelScale;

    private static float PixelScale => MathF.Max(1, Machine.Device.DotsPerInch / OrdinaryDotsPerInch);

    private bool IsNearLastPress => Vector2.Distance(e.Position, e.PressPosition) < DoubleClickRadius;

    /// <summary>Called every frame, to notice when another control appears under the resting pointer.</summary>
    public void Track(SceneObject? target)
    {
        var clickable = Handlers.Nearest<IPointerClickHandler>(target);
        var hasMoved = Vector2.Distance(e.Position, _hoverPosition) >= DoubleClickRadius;
        _hoverPosition = e.Position;
        IsRestOfDoubleClick &= PlayerInput.IsHeld(MouseButton.Left) && IsNearLastPress;
        if (ReferenceEquals(clickable, _hovered)) return;
        _hovered = clickable;
        _appearedAt = hasMoved ? double.NegativeInfinity : Time.ExactRealSeconds;
    }

    /// <summary>Also drops the click of a press that is still held.</summary>
    public void RequireNewClick()
    {
        _changeTime = Time.ExactRealSeconds;
        _isUnaimed = true;
    }

    /// <summary>Keeps the rest of a double click from the world, which its first half has uncovered or changed.</summary>
    public void SpendClick() => _isClickSpent = true;

    /// <param name="isCovered">The press may close what covers the world.</param>
    public void BeginOnWorld(bool isCovered)
    {
        Note();
        IsRestOfDoubleClick = e.IsDoubleClick && _isClickSpent;
        _isClickSpent = isCovered;
    }

    public void Begin(SceneObject target)
    {
        Note();
        SpendClick();
        IsRunning = true;
        Target = target;
        var hasAppearedSince = Time.ExactRealSeconds - _appearedAt < DoubleClickSeconds;
        var hasChanged = Time.ExactRealSeconds - _changeTime < DoubleClickSeconds;
        _isUnaimed = hasChanged || (e.IsDoubleClick && hasAppearedSince);
        e.IsDragging = false;
        _clickable = Handlers.Nearest<IPointerClickHandler>(target);
        _pressed = Handlers.Nearest<IPointerDownHandler>(target) ?? _clickable;
        e.Pressed = _pressed;
        _dragHandlers.Clear();
        _dragHandlerIndex = 0;
        for (var at = Handlers.Nearest<IDragHandler>(target); at is not null; at = Handlers.Nearest<IDragHandler>(at.Parent)) _dragHandlers.Add(at);
        Handlers.Call<IPointerDownHandler>(_pressed, e, static (h, e) => h.OnPointerDown(e));
        if (_dragHandlers.Count > 0)
            Handlers.Call<IInitializePotentialDragHandler>(_dragHandlers[0], e, static (h, e) => h.OnInitializePotentialDrag(e));
    }

    public void Move()
    {
        if (!e.IsDragging)
        {
            if (_dragHandlers.Count == 0 || Vector2.Distance(e.Position, e.PressPosition) < DragThreshold) return;
            BeginDrag();
        }

        if (e.IsDragging && e.Delta != Vector2.Zero)
            Handlers.Call<IDragHandler>(DragHandler, e, static (h, e) => h.OnDrag(e), includeDisabled: true);
    }

    /// <summary>Sends up, click and end-drag. There is no click if the window lost the focus, or on a control that the player cannot have aimed at.</summary>
    public void End(SceneObject? target, bool mayClick)
    {
        Handlers.Call<IPointerUpHandler>(_pressed, e, static (h, e) => h.OnPointerUp(e));
        if (mayClick && !_isUnaimed && _pressed is not null && _clickable is not null &&
            ReferenceEquals(Handlers.Nearest<IPointerClickHandler>(target), _clickable))
            Handlers.Call<IPointerClickHandler>(_clickable, e, static (h, e) => h.OnPointerClick(e));
        if (e.IsDragging) Handlers.Call<IEndDragHandler>(DragHandler, e, static (h, e) => h.OnEndDrag(e), includeDisabled: true);
        IsRunning = false;
        e.IsDragging = false;
        e.Pressed = null;
        Target = null;
        _pressed = _clickable = null;
        _dragHandlers.Clear();
    }

    private SceneObject? DragHandler
    {
        get
        {
            var before = _dragHandlerIndex;
            while (_dragHandlerIndex < _dragHandlers.Count && _dragHandlers[_dragHandlerIndex].IsDestroyed) _dragHandlerIndex++;
            if (_dragHandlerIndex >= _dragHandlers.Count) return null;
            // The new handler has not received the begin event yet.
            if (_dragHandlerIndex != before)
                Handlers.Call<IBeginDragHandler>(_dragHandlers[_dragHandlerIndex], e, static (h, e) => h.OnBeginDrag(e), includeDisabled: true);
            return _dragHandlers[_dragHandlerIndex];
        }
    }

    private void Note()
    {
        var isQuick = Time.ExactRealSeconds - _pressTime < DoubleClickSeconds;
        e.IsDoubleClick = isQuick && IsNearLastPress;
        _pressTime = Time.ExactRealSeconds;
        e.PressPosition = e.Position;
    }

    private void BeginDrag()
    {
        if (DragHandler is not { } handler) return;
        e.IsDragging = true;
        if (!ReferenceEquals(handler, _pressed) && _pressed is not null)
        {
            Handlers.Call<IPointerUpHandler>(_pressed, e, static (h, e) => h.OnPointerUp(e));
            _pressed = null;
            e.Pressed = null;
        }

        Handlers.Call<IBeginDragHandler>(handler, e, static (h, e) => h.OnBeginDrag(e), includeDisabled: true);
    }
}
