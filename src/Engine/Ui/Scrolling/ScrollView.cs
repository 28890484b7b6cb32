/*
 * Moves a content rectangle behind a viewport and keeps it within bounds. Pointer handlers place
 * the content directly during a drag, while the wheel only stores a distance; OnLateUpdate then
 * either samples the drag's velocity or lets ApplyInertia spend velocity, wheel distance and
 * overscroll. BoundsCorrection supplies the limits for both paths. After the movement,
 * OnLateUpdate compares position and sizes with the last notified ones, and on a difference
 * updates the edge covers and raises the event. A drag across the only enabled axis goes to the
 * forwarder instead.
 */
using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Scrolls its content within a viewport by drag, flick and wheel. When disabled it stays visible but ignores input. Subclasses
/// can hook into the drag and constrain the content's position.
/// </summary>
public class ScrollView : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IWheelHandler
{
    [Authored] private RectTransform? _content;
    [Authored] private RectTransform? _viewport;
    [Authored] private bool _horizontal;
    [Authored] private bool _vertical = true;
    [Authored("_movementType")] private ScrollMovement _movement;
    [Authored] private bool _inertia = true;
    [Authored] private AuthoredEvent<Vector2> _onValueChanged = new();
    [Authored] private Graphic? _start;
    [Authored] private Graphic? _end;
    private readonly DragForwarder _forwarder;
    private Vector2 _velocity;
    private Vector2 _remainingWheel;
    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    /// <summary>
    /// Content position at the end of the previous late update, or at the start of the drag; Track
    /// takes the difference as one frame's movement.
    /// </summary>
    private Vector2 _lastPosition;
    /// <summary>
    /// This and the two sizes below are the state last reported to listeners. HasChanged compares
    /// against them, so movement from outside this class is noticed too.
    /// </summary>
    private Vector2 _notifiedPosition;
    private Vector2 _notifiedContentSize;
    private Vector2 _notifiedViewSize;
    private bool _isDragging;
    /// <summary>
    /// Set once ApplyInertia finds nothing left to move, which lets idle frames skip it. Whatever
    /// adds movement without changing the position or a size must clear this, as OnWheel does.
    /// </summary>
    private bool _isSettled;

    public ScrollView() => _forwarder = new DragForwarder(this);

    public RectTransform? Content
    {
        get => IsMissing(_content) ? null : _content;
        set => _content = value;
    }

    /// <summary>Defaults to this object's own rectangle. Add a mask to it to clip the content.</summary>
    public RectTransform Viewport
    {
        get => IsMissing(_viewport) ? (RectTransform)Transform : _viewport;
        set => _viewport = value;
    }

    public bool Horizontal
    {
        get => _horizontal;
        set => _horizontal = value;
    }

    public bool Vertical
    {
        get => _vertical;
        set => _vertical = value;
    }

    public ScrollMovement Movement
    {
        get => _movement;
        set => _movement = value;
    }

    /// <summary>Whether the content keeps moving after a flick.</summary>
    public bool Inertia
    {
        get => _inertia;
        set => _inertia = value;
    }

    /// <summary>Drawn over the upper edge, or the left edge of a horizontal view, while it is scrolled.</summary>
    public Graphic? Start
    {
        get => _start;
        set => _start = value;
    }

    /// <summary>Drawn over the lower edge, or the right edge of a horizontal view, while there is more to scroll to.</summary>
    public Graphic? End
    {
        get => _end;
        set => _end = value;
    }

    /// <summary>Raised with the normalized position when the content moves or a size changes.</summary>
    public AuthoredEvent<Vector2> OnValueChanged => _onValueChanged;

    /// <summary>The content's rectangle in the viewport's local space.</summary>
    public Rect ContentBounds
    {
        get
        {
            // Without content, or with a viewport matrix that can't be inverted, the result is an
            // empty rectangle at zero.
            if (Content is not { } content || !Matrix4x4.Invert(Viewport.ToWorld, out var toView)) return default;
            var rect = content.Rect;
            var matrix = content.ToWorld * toView;
            var a = Vector3.Transform(new Vector3(rect.Min, 0), matrix);
            var b = Vector3.Transform(new Vector3(rect.Max, 0), matrix);
            // Negative scale or rotation can swap the two transformed corners, so they are sorted
            // again for each axis.
            return Rect.FromMinMax(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        }
    }

    /// <summary>0 at the left or bottom, 1 at the right or top; outside that range during overscroll.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set
        {
            HorizontalNormalizedPosition = value.X;
            VerticalNormalizedPosition = value.Y;
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => Normalized(0);
        set => SetNormalized(0, value);
    }

    public float VerticalNormalizedPosition
    {
        get => Normalized(1);
        set => SetNormalized(1, value);
    }

    bool IWheelHandler.ScrollsVertically => _vertical;

    bool IWheelHandler.ScrollsHorizontally => _horizontal;

    public void StopMovement() => _velocity = _remainingWheel = Vector2.Zero;

    public virtual void OnInitializePotentialDrag(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        // When the forwarder takes the drag, _isDragging stays unset, so OnDrag passes events on
        // without moving this content.
        if (!IsActiveAndEnabled || Content is not { } content || _forwarder.TryBegin(e, _horizontal, _vertical)) return;
        StopMovement();
        // The pointer is measured in the viewport's space because the content moves under it
        // during the drag. If the conversion fails, no drag starts.
        _isDragging = Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out _pointerStart);
        _contentStart = _lastPosition = content.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (_forwarder.IsActive) _forwarder.Drag(e);
        if (!_isDragging || Content is not { } content ||
            !Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out var pointer)) return;
        // The position is computed from the drag's start rather than the last event, so the
        // overscroll reduction isn't applied again to an already reduced position.
        var position = _contentStart + pointer - _pointerStart;
        // BoundsCorrection measures from where the content is now, so it gets the difference to
        // the wanted position, not the position itself.
        var correction = BoundsCorrection(position - content.AnchoredPosition);
        // The full correction stops at the edge; elastic movement gives half of it back. Pulled 80
        // past the end, the content shows 40 of overscroll.
        SetContentAnchoredPosition(position + correction - (_movement == ScrollMovement.Elastic ? OverscrollOf(correction) : Vector2.Zero));
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (_forwarder.IsActive) _forwarder.End(e);
        _isDragging = _isSettled = false;
    }

    public virtual void OnWheel(float notches)
    {
        // With both axes enabled the wheel scrolls vertically only. The signs differ because the
        // start is reached by moving content down (negative Y) but right (positive X).
        if (_vertical) _remainingWheel.Y -= notches * ScrollMotion.WheelUnits(isHorizontal: false);
        else _remainingWheel.X += notches * ScrollMotion.WheelUnits(isHorizontal: true);
        _velocity = Vector2.Zero;
        _isSettled = false;
    }

    /// <summary>All movement by drag, flick and wheel goes through here; only enabled axes move.</summary>
    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (Content is not { } content) return;
        var now = content.AnchoredPosition;
        content.AnchoredPosition = new Vector2(_horizontal ? position.X : now.X, _vertical ? position.Y : now.Y);
    }

    protected override void OnDisabled()
    {
        _isDragging = false;
        StopMovement();
    }

    protected override void OnLateUpdate()
    {
        if (Content is not { } content) return;
        // Track runs even in frames without a drag event, so holding the pointer still before
        // release lets the velocity fade and prevents a flick.
        if (_isDragging) Track(content);
        else if (!_isSettled || HasChanged(content)) ApplyInertia(content);
        _lastPosition = content.AnchoredPosition;
        if (!HasChanged(content)) return;
        (_notifiedPosition, _notifiedContentSize, _notifiedViewSize) = (content.AnchoredPosition, content.Size, Viewport.Size);
        var (bounds, view) = (ContentBounds, Viewport.Rect);
        // Each cover gets the length hidden beyond its edge; with both axes enabled the covers
        // follow the vertical one.
        ScrollMotion.FadeCover(Start, _vertical ? bounds.YMax - view.YMax : view.XMin - bounds.XMin, !_vertical);
        ScrollMotion.FadeCover(End, _vertical ? view.YMin - bounds.YMin : bounds.XMax - view.XMax, !_vertical);
        // The reported state is stored before this call, so if a listener moves the content, the
        // next late update sees a new change and reports it.
        _onValueChanged.Invoke(NormalizedPosition);
    }

    private static Vector2 OverscrollOf(Vector2 correction) => new(ScrollMotion.Overscroll(correction.X), ScrollMotion.Overscroll(correction.Y));

    private bool HasChanged(RectTransform content) =>
        content.AnchoredPosition != _notifiedPosition || content.Size != _notifiedContentSize || Viewport.Size != _notifiedViewSize;

    private void Track(RectTransform content)
    {
        var moved = content.AnchoredPosition - _lastPosition;
        _velocity = new Vector2(ScrollMotion.Track(_velocity.X, moved.X, Time.UnscaledDelta),
            ScrollMotion.Track(_velocity.Y, moved.Y, Time.UnscaledDelta));
    }

    private void ApplyInertia(RectTransform content)
    {
        var seconds = Time.UnscaledDelta;
        // Only the flick is dropped here; wheel movement and spring-back still run with inertia
        // off.
        if (!_inertia) _velocity = Vector2.Zero;
        // Taking a fraction would never use up the distance, so a remainder shorter than 1 is
        // taken whole. In a 0.02 s frame, about 72 of 120 units are used.
        var wheel = _remainingWheel.LengthSquared() < 1 ? _remainingWheel : _remainingWheel * ScrollMotion.WheelFraction(seconds);
        _remainingWheel -= wheel;
        var step = _velocity * seconds + wheel;
        _velocity = new Vector2(ScrollMotion.Decelerate(_velocity.X, seconds), ScrollMotion.Decelerate(_velocity.Y, seconds));
        var correction = BoundsCorrection(step);
        // An axis that hits its limit loses its remaining motion, or it would keep pushing against
        // the edge; the other axis continues.
        if (correction.X != 0) (_velocity.X, _remainingWheel.X) = (0, 0);
        if (correction.Y != 0) (_velocity.Y, _remainingWheel.Y) = (0, 0);
        if (_movement == ScrollMovement.Elastic && correction != Vector2.Zero)
        {
            // The correction needed before the step tells overscroll that already existed from
            // overscroll this step would cause.
            var before = BoundsCorrection(Vector2.Zero);
            // Inertia stops at the end; existing overscroll springs back gradually.
            correction = new Vector2(Spring(correction.X, before.X, step.X, seconds), Spring(correction.Y, before.Y, step.Y, seconds));
        }

        var target = content.AnchoredPosition + step + correction;
        // BoundsCorrection leaves disabled axes at zero, which matters here: a correction that
        // SetContentAnchoredPosition ignores would keep the view from ever settling.
        _isSettled = target == content.AnchoredPosition && _velocity == Vector2.Zero && _remainingWheel == Vector2.Zero;
        if (!_isSettled) SetContentAnchoredPosition(target);
    }

    /// <summary>
    /// Subtracting the step cancels it, so only the spring moves overscrolled content. An
    /// overscroll of 40 loses 36 in 0.1 s, and below 0.5 it snaps to the edge. Content that was
    /// inside gets the plain correction and stops at the edge.
    /// </summary>
    private static float Spring(float correction, float before, float step, float seconds) =>
        before == 0 ? correction : MathF.Abs(before) < 0.5f ? before - step : before * ScrollMotion.SpringFraction(seconds) - step;

    /// <summary>The offset needed after a step to bring the content back within its bounds.</summary>
    private Vector2 BoundsCorrection(Vector2 step)
    {
        var (content, view) = (ContentBounds, Viewport.Rect);
        var correction = Vector2.Zero;
        if (_horizontal)
        {
            var (min, max) = (content.XMin + step.X, content.XMax + step.X);
            // Content no wider than the view is pinned to the left edge, and below to the top
            // edge, wherever it lies.
            if (min > view.XMin || content.Width <= view.Width) correction.X = view.XMin - min;
            else if (max < view.XMax) correction.X = view.XMax - max;
        }

        if (_vertical)
        {
            var (min, max) = (content.YMin + step.Y, content.YMax + step.Y);
            // With the view's top at 200 and the content's at 250, a step of -80 would leave it at
            // 170, so the correction is 30.
            if (max < view.YMax || content.Height <= view.Height) correction.Y = view.YMax - max;
            else if (min > view.YMin) correction.Y = view.YMin - min;
        }

        // Callers compare the result with exactly zero, so tiny rounding differences from the
        // matrices must not count as overscroll.
        return new Vector2(MathF.Abs(correction.X) < 0.01f ? 0 : correction.X, MathF.Abs(correction.Y) < 0.01f ? 0 : correction.Y);
    }

    private float Normalized(int axis)
    {
        var (content, view) = (ContentBounds, Viewport.Rect);
        var (gap, hidden) = axis == 0
            ? (view.XMin - content.XMin, content.Width - view.Width)
            : (view.YMin - content.YMin, content.Height - view.Height);
        // Content 1000 high in a view of 400 hides 600; scrolled 150 down from the top, 450 remain
        // below, which gives 0.75.
        if (hidden > 0.01f) return gap / hidden;
        // With nothing to scroll, the result is the start: left is 0, but top is 1.
        return axis == 0 ? 0 : 1;
    }

    private void SetNormalized(int axis, float value)
    {
        // Pending layout must run first, or the bounds could still have the size from before the
        // latest content change.
        LayoutQueue.Run();
        if (Content is not { } content) return;
        var (bounds, view) = (ContentBounds, Viewport.Rect);
        var hidden = axis == 0 ? bounds.Width - view.Width : bounds.Height - view.Height;
        if (hidden <= 0.01f) return;
        var now = axis == 0 ? view.XMin - bounds.XMin : view.YMin - bounds.YMin;
        // In the example of 600 hidden with 450 below, a value of 0.5 wants 300 below, so the
        // content moves up by 150. The value isn't clamped, and the move bypasses
        // SetContentAnchoredPosition, so it also works on a disabled axis.
        var shift = now - value * hidden;
        content.AnchoredPosition += axis == 0 ? new Vector2(shift, 0) : new Vector2(0, shift);
        _velocity = Vector2.Zero;
    }
}
