using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Moves its content behind a viewport by drag, flick and wheel. Disabled it stays visible and does not react. Subclasses
/// may take part in the drag and decide where the content may stand.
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
    private readonly DragHandOver _handOver;
    private Vector2 _velocity;
    private Vector2 _wheelLeft;
    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    private Vector2 _lastPosition;
    private Vector2 _toldPosition;
    private Vector2 _toldContentSize;
    private Vector2 _toldViewSize;
    private bool _isDragging;
    private bool _isSettled;

    public ScrollView() => _handOver = new DragHandOver(this);

    public RectTransform? Content
    {
        get => IsMissing(_content) ? null : _content;
        set => _content = value;
    }

    /// <summary>Its own rectangle unless another one is named. A mask on it cuts the content.</summary>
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

    /// <summary>It glides on after a flick.</summary>
    public bool Inertia
    {
        get => _inertia;
        set => _inertia = value;
    }

    /// <summary>The content moved or the sizes changed; carries the normalized position.</summary>
    public AuthoredEvent<Vector2> OnValueChanged => _onValueChanged;

    /// <summary>Units a second.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set => (_velocity, _isSettled) = (value, false);
    }

    /// <summary>The content's rectangle as the viewport sees it.</summary>
    public Rect ContentBounds
    {
        get
        {
            if (Content is not { } content || !Matrix4x4.Invert(Viewport.ToWorld, out var toView)) return default;
            var rect = content.Rect;
            var matrix = content.ToWorld * toView;
            var a = Vector3.Transform(new Vector3(rect.Min, 0), matrix);
            var b = Vector3.Transform(new Vector3(rect.Max, 0), matrix);
            return Rect.FromMinMax(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        }
    }

    /// <summary>0 at the left or bottom, 1 at the right or top; outside while pulled past an end.</summary>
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

    public void StopMovement() => _velocity = _wheelLeft = Vector2.Zero;

    public virtual void OnInitializePotentialDrag(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!IsActiveAndEnabled || Content is not { } content || _handOver.TryBegin(e, _horizontal, _vertical)) return;
        StopMovement();
        _isDragging = Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out _pointerStart);
        _contentStart = _lastPosition = content.AnchoredPosition;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (_handOver.IsActive) _handOver.Drag(e);
        if (!_isDragging || Content is not { } content ||
            !Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out var pointer)) return;
        var position = _contentStart + pointer - _pointerStart;
        var back = WayBack(position - content.AnchoredPosition);
        SetContentAnchoredPosition(position + back - (_movement == ScrollMovement.Elastic ? Half(back) : Vector2.Zero));
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (_handOver.IsActive) _handOver.End(e);
        _isDragging = _isSettled = false;
    }

    public virtual void OnWheel(float notches)
    {
        if (_vertical) _wheelLeft.Y -= notches * ScrollMotion.WheelUnits;
        else _wheelLeft.X += notches * ScrollMotion.WheelUnits;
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
        if (_isDragging) Track(content);
        else if (!_isSettled || HasChanged(content)) Glide(content);
        _lastPosition = content.AnchoredPosition;
        if (!HasChanged(content)) return;
        (_toldPosition, _toldContentSize, _toldViewSize) = (content.AnchoredPosition, content.Size, Viewport.Size);
        _onValueChanged.Invoke(NormalizedPosition);
    }

    private static Vector2 Half(Vector2 back) => new(ScrollMotion.PastEnd(back.X), ScrollMotion.PastEnd(back.Y));

    private bool HasChanged(RectTransform content) =>
        content.AnchoredPosition != _toldPosition || content.Size != _toldContentSize || Viewport.Size != _toldViewSize;

    private void Track(RectTransform content)
    {
        var moved = content.AnchoredPosition - _lastPosition;
        _velocity = new Vector2(ScrollMotion.Track(_velocity.X, moved.X, Time.UnscaledDelta),
            ScrollMotion.Track(_velocity.Y, moved.Y, Time.UnscaledDelta));
    }

    private void Glide(RectTransform content)
    {
        var seconds = Time.UnscaledDelta;
        if (!_inertia) _velocity = Vector2.Zero;
        var wheel = _wheelLeft.LengthSquared() < 1 ? _wheelLeft : _wheelLeft * ScrollMotion.WheelShare(seconds);
        _wheelLeft -= wheel;
        var step = _velocity * seconds + wheel;
        _velocity = new Vector2(ScrollMotion.SlowDown(_velocity.X, seconds), ScrollMotion.SlowDown(_velocity.Y, seconds));
        var back = WayBack(step);
        if (back.X != 0) (_velocity.X, _wheelLeft.X) = (0, 0);
        if (back.Y != 0) (_velocity.Y, _wheelLeft.Y) = (0, 0);
        if (_movement == ScrollMovement.Elastic && back != Vector2.Zero)
        {
            var before = WayBack(Vector2.Zero);
            // Gliding past an end is cut short; what was pulled past it comes back in its own time.
            back = new Vector2(Spring(back.X, before.X, step.X, seconds), Spring(back.Y, before.Y, step.Y, seconds));
        }

        var target = content.AnchoredPosition + step + back;
        _isSettled = target == content.AnchoredPosition && _velocity == Vector2.Zero && _wheelLeft == Vector2.Zero;
        if (!_isSettled) SetContentAnchoredPosition(target);
    }

    private static float Spring(float back, float before, float step, float seconds) =>
        before == 0 ? back : MathF.Abs(before) < 0.5f ? before - step : before * ScrollMotion.SpringShare(seconds) - step;

    /// <summary>How far the content would have to move back after a step to leave no gap at an end.</summary>
    private Vector2 WayBack(Vector2 step)
    {
        var (content, view) = (ContentBounds, Viewport.Rect);
        var back = Vector2.Zero;
        if (_horizontal)
        {
            var (min, max) = (content.XMin + step.X, content.XMax + step.X);
            if (min > view.XMin || content.Width <= view.Width) back.X = view.XMin - min;
            else if (max < view.XMax) back.X = view.XMax - max;
        }

        if (_vertical)
        {
            var (min, max) = (content.YMin + step.Y, content.YMax + step.Y);
            if (max < view.YMax || content.Height <= view.Height) back.Y = view.YMax - max;
            else if (min > view.YMin) back.Y = view.YMin - min;
        }

        return new Vector2(MathF.Abs(back.X) < 0.01f ? 0 : back.X, MathF.Abs(back.Y) < 0.01f ? 0 : back.Y);
    }

    private float Normalized(int axis)
    {
        var (content, view) = (ContentBounds, Viewport.Rect);
        var (gap, hidden) = axis == 0
            ? (view.XMin - content.XMin, content.Width - view.Width)
            : (view.YMin - content.YMin, content.Height - view.Height);
        if (hidden > 0.01f) return gap / hidden;
        return axis == 0 ? 0 : 1;
    }

    private void SetNormalized(int axis, float value)
    {
        LayoutQueue.Run();
        if (Content is not { } content) return;
        var (bounds, view) = (ContentBounds, Viewport.Rect);
        var hidden = axis == 0 ? bounds.Width - view.Width : bounds.Height - view.Height;
        if (hidden <= 0.01f) return;
        var now = axis == 0 ? view.XMin - bounds.XMin : view.YMin - bounds.YMin;
        var shift = now - value * hidden;
        content.AnchoredPosition += axis == 0 ? new Vector2(shift, 0) : new Vector2(0, shift);
        _velocity = Vector2.Zero;
    }
}
