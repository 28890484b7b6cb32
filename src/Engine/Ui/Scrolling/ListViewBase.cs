using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A virtualized list in which only the visible items have views. Subclasses create and bind the views; item sizes are known
/// without them. The content keeps the viewport's size and the views move inside it.
/// </summary>
public abstract class ListViewBase<TParams, THolder> : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler,
    IEndDragHandler, IWheelHandler
    where TParams : ListViewParams, new()
    where THolder : ItemViewsHolder
{
    [Authored] private TParams _params = new();
    private readonly ItemSizes _sizes = new();
    private readonly List<THolder> _visible = [];
    private readonly List<THolder> _recycled = [];
    private readonly DragForwarder _forwarder;
    private int _pendingCount;
    private bool _isResetPending;
    private bool _viewsDirty;
    private bool _secondPass;
    private bool _secondPassEndStays;
    private double _scroll;
    private float _velocity;
    private float _remainingWheel;
    private bool _isDragging;
    private float _pointerStart;
    private double _scrollStart;
    private double _lastScroll;
    private Vector2 _viewportSize;

    protected ListViewBase() => _forwarder = new DragForwarder(this);

    /// <summary>Raised once, after the list is initialized.</summary>
    public event Action? Initialized;

    /// <summary>Raised when the viewport is resized.</summary>
    public event Action? ViewportSizeChanged;

    public TParams Parameters => _params;

    public bool IsInitialized { get; private set; }

    public RectTransform Content => _params.Content ?? (RectTransform)Transform;

    public RectTransform Viewport => _params.Viewport ?? (RectTransform)Transform;

    /// <summary>Must be set before the list is initialized.</summary>
    public bool IsHorizontal
    {
        get => _params.Horizontal;
        set => _params.Horizontal = value;
    }

    public int ItemCount => _isResetPending ? _pendingCount : _sizes.Count;

    /// <summary>The views in use, in item order.</summary>
    public IReadOnlyList<THolder> VisibleViews => _visible;

    /// <summary>0 at the left or bottom, 1 at the right or top; outside that range during overscroll.</summary>
    public double NormalizedPosition
    {
        get
        {
            ApplyPendingReset();
            var fraction = MaxScroll > 0 ? _scroll / MaxScroll : 0;
            return IsHorizontal ? fraction : 1 - fraction;
        }
        set
        {
            ApplyPendingReset();
            MoveTo((IsHorizontal ? value : 1 - value) * MaxScroll);
            _velocity = 0;
        }
    }

    bool IWheelHandler.ScrollsVertically => !IsHorizontal;

    bool IWheelHandler.ScrollsHorizontally => IsHorizontal;

    private float ViewportLength => IsHorizontal ? Viewport.Size.X : Viewport.Size.Y;

    private double MaxScroll => Math.Max(0, _sizes.Total - ViewportLength);

    /// <summary>Sets the item count and rebinds all views.</summary>
    public void ResetItems(int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _isResetPending)
        {
            (_isResetPending, _pendingCount) = (true, count);
            return;
        }

        Change(ListChange.Reset, 0, count, endEdgeStays, keepVelocity);
    }

    public void InsertItems(int index, int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _isResetPending) ResetItems(ItemCount + count);
        else Change(ListChange.Insert, index, count, endEdgeStays, keepVelocity);
    }

    public void RemoveItems(int index, int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _isResetPending) ResetItems(Math.Max(0, ItemCount - count));
        else Change(ListChange.Remove, index, count, endEdgeStays, keepVelocity);
    }

    /// <summary>
    /// Scrolls so that the item's pivot (a fraction of its size) is at a fraction of the viewport. Clamped to the list's ends.
    /// </summary>
    public void ScrollTo(int itemIndex, float offsetFromViewportStart = 0, float itemPivot = 0)
    {
        ApplyPendingReset();
        if (itemIndex < 0 || itemIndex >= _sizes.Count) return;
        var position = _sizes.StartOf(itemIndex) + _sizes[itemIndex] * itemPivot - ViewportLength * offsetFromViewportStart;
        MoveTo(Math.Clamp(position, 0, MaxScroll));
        StopMovement();
    }

    public void StopMovement() => _velocity = _remainingWheel = 0;

    public virtual void OnInitializePotentialDrag(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!IsActiveAndEnabled || _forwarder.TryBegin(e, IsHorizontal, !IsHorizontal)) return;
        StopMovement();
        _isDragging = true;
        _pointerStart = Along(e);
        _scrollStart = _lastScroll = _scroll;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (_forwarder.IsActive) _forwarder.Drag(e);
        if (!_isDragging) return;
        var target = _scrollStart - (Along(e) - _pointerStart);
        var inside = Math.Clamp(target, 0, MaxScroll);
        MoveTo(_params.Movement == ScrollMovement.Clamped ? inside : inside + ScrollMotion.Overscroll((float)(target - inside)));
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (_forwarder.IsActive) _forwarder.End(e);
        _isDragging = false;
    }

    public virtual void OnWheel(float notches)
    {
        _remainingWheel -= notches * ScrollMotion.WheelUnits(IsHorizontal);
        _velocity = 0;
    }

    /// <summary>Creates an active view for an item; it is bound immediately afterwards.</summary>
    protected abstract THolder CreateViewsHolder(int itemIndex);

    /// <summary>Binds a view to the item at its index. May be called again at any time.</summary>
    protected abstract void UpdateViewsHolder(THolder newOrRecycled);

    protected abstract bool IsRecyclable(THolder view, int itemIndex, double itemSize);

    /// <summary>Gives new items the default size; subclasses then set the real sizes.</summary>
    protected virtual void CollectItemsSizes(ListChange change, int count, int index, ItemSizes sizes)
    {
        switch (change)
        {
            case ListChange.Reset:
                sizes.Remove(0, sizes.Count);
                sizes.Insert(0, count, _params.DefaultItemSize);
                break;
            case ListChange.Insert:
                sizes.Insert(index, count, _params.DefaultItemSize);
                break;
            case ListChange.Remove:
                sizes.Remove(index, count);
                break;
            default:
                throw new NotSupportedException(change.ToString());
        }
    }

    /// <summary>Requests that the views be laid out and measured after this frame's binding, and the item sizes updated to match.</summary>
    protected void RequestSecondPass(bool endEdgeStays = false)
    {
        _secondPass = true;
        _secondPassEndStays = endEdgeStays;
    }

    /// <summary>Called when the list is destroyed.</summary>
    protected virtual void OnDisposed()
    {
    }

    protected override void OnStarted()
    {
        _params.InitIfNeeded(this);
        _sizes.Spacing = _params.Spacing;
        // If the content is the list's own rectangle, keep its authored placement.
        if (!ReferenceEquals(Content, Transform))
        {
            Content.Stretch();
            Content.Pivot = IsHorizontal ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
        }

        _viewportSize = Viewport.Size;
        IsInitialized = true;
        Initialized?.Invoke();
    }

    protected override void OnDestroyed() => OnDisposed();

    protected override void OnDisabled()
    {
        _isDragging = false;
        StopMovement();
    }

    protected override void OnLateUpdate()
    {
        if (!IsInitialized) return;
        ApplyPendingReset();
        if (_viewportSize != Viewport.Size)
        {
            _viewportSize = Viewport.Size;
            _viewsDirty = true;
            if (!_isDragging) _scroll = Math.Clamp(_scroll, 0, MaxScroll);
            ViewportSizeChanged?.Invoke();
        }

        if (_isDragging) _velocity = ScrollMotion.Track(_velocity, (float)(_scroll - _lastScroll), Time.UnscaledDelta);
        else ApplyInertia();
        _lastScroll = _scroll;
        if (_viewsDirty) ShowViews();
    }

    private float Along(PointerEvent e)
    {
        Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out var local);
        return IsHorizontal ? local.X : -local.Y;
    }

    private void ApplyInertia()
    {
        var seconds = Time.UnscaledDelta;
        var past = _scroll - Math.Clamp(_scroll, 0, MaxScroll);
        if (past != 0)
        {
            StopMovement();
            MoveTo(Math.Abs(past) < 0.5 ? _scroll - past : _scroll - past * ScrollMotion.SpringFraction(seconds));
            return;
        }

        if (_velocity == 0 && _remainingWheel == 0) return;
        var wheel = MathF.Abs(_remainingWheel) < 1 ? _remainingWheel : _remainingWheel * ScrollMotion.WheelFraction(seconds);
        _remainingWheel -= wheel;
        var target = _scroll + _velocity * seconds + wheel;
        _velocity = ScrollMotion.Decelerate(_velocity, seconds);
        var inside = Math.Clamp(target, 0, MaxScroll);
        if (inside != target) StopMovement();
        MoveTo(inside);
    }

    private void MoveTo(double scroll)
    {
        if (_scroll == scroll) return;
        _scroll = scroll;
        _viewsDirty = true;
    }

    private void ApplyPendingReset()
    {
        if (!_isResetPending || !IsInitialized) return;
        _isResetPending = false;
        Change(ListChange.Reset, 0, _pendingCount, endEdgeStays: false, keepVelocity: false);
    }

    private void Change(ListChange change, int index, int count, bool endEdgeStays, bool keepVelocity)
    {
        var before = _sizes.Total;
        CollectItemsSizes(change, count, index, _sizes);
        if (endEdgeStays) _scroll += _sizes.Total - before;
        if (!_isDragging) _scroll = Math.Clamp(_scroll, 0, MaxScroll);
        if (!keepVelocity) StopMovement();
        // Views whose items only shifted keep their binding; views of removed or reset items are recycled.
        for (var i = _visible.Count - 1; i >= 0; i--)
        {
            var view = _visible[i];
            if (change != ListChange.Reset && view.ItemIndex < index) continue;
            if (change == ListChange.Insert) view.ItemIndex += count;
            else if (change == ListChange.Remove && view.ItemIndex >= index + count) view.ItemIndex -= count;
            else Recycle(i);
        }

        _viewsDirty = true;
    }

    private void Recycle(int visible)
    {
        _recycled.Add(_visible[visible]);
        _visible.RemoveAt(visible);
    }

    private void ShowViews()
    {
        _viewsDirty = false;
        FillViewport();
        if (_secondPass)
        {
            _secondPass = false;
            MeasureViews();
            FillViewport();
            // Smaller items have made room for views that are not measured yet.
            _viewsDirty = _secondPass;
        }

        ScrollMotion.FadeCover(_params.Start, _scroll, IsHorizontal);
        ScrollMotion.FadeCover(_params.End, MaxScroll - _scroll, IsHorizontal);
    }

    private void FillViewport()
    {
        var first = _sizes.IndexAt(_scroll);
        var last = _sizes.IndexAt(_scroll + ViewportLength - 0.01);
        for (var i = _visible.Count - 1; i >= 0; i--)
            if (_visible[i].ItemIndex < first || _visible[i].ItemIndex > last) Recycle(i);
        for (var index = Math.Max(0, first); index <= last; index++)
        {
            var at = index - Math.Max(0, first);
            if (at >= _visible.Count || _visible[at].ItemIndex != index) _visible.Insert(at, Bind(index));
        }

        for (var i = 0; i < _visible.Count; i++) Place(_visible[i]);
        for (var i = 0; i < _recycled.Count; i++) _recycled[i].Root.Owner.SetActive(false);
    }

    private THolder Bind(int index)
    {
        // Do not recycle the pressed view before the release: it forwards the current drag.
        var pressed = EventSystem.Current.PressTarget;
        THolder? view = null;
        for (var i = _recycled.Count - 1; i >= 0 && view is null; i--)
        {
            if (pressed is not null && pressed.IsWithin(_recycled[i].Root.Owner) || !IsRecyclable(_recycled[i], index, _sizes[index])) continue;
            view = _recycled[i];
            _recycled.RemoveAt(i);
        }

        view ??= CreateViewsHolder(index);
        view.ItemIndex = index;
        view.Root.Owner.SetActive(true);
        UpdateViewsHolder(view);
        return view;
    }

    /// <summary>Positions a view along the list's axis; on the other axis it keeps the template's placement.</summary>
    private void Place(THolder view)
    {
        var (root, start) = (view.Root, (float)(_sizes.StartOf(view.ItemIndex) - _scroll));
        var position = root.LocalPosition;
        if (IsHorizontal)
        {
            if (root.AnchorMin.X != root.AnchorMax.X)
                (root.AnchorMin, root.AnchorMax) = (root.AnchorMin with { X = 0 }, root.AnchorMax with { X = 0 });
            position.X = Content.Rect.XMin + start + root.Pivot.X * root.Size.X;
        }
        else
        {
            if (root.AnchorMin.Y != root.AnchorMax.Y)
                (root.AnchorMin, root.AnchorMax) = (root.AnchorMin with { Y = 1 }, root.AnchorMax with { Y = 1 });
            position.Y = Content.Rect.YMax - start - (1 - root.Pivot.Y) * root.Size.Y;
        }

        if (root.LocalPosition != position) root.LocalPosition = position;
    }

    /// <summary>Updates the item sizes to the visible views.</summary>
    private void MeasureViews()
    {
        LayoutQueue.Run();
        var changed = false;
        for (var i = 0; i < _visible.Count; i++)
        {
            var size = IsHorizontal ? _visible[i].Root.Size.X : _visible[i].Root.Size.Y;
            var index = _visible[i].ItemIndex;
            var difference = size - _sizes[index];
            if (Math.Abs(difference) < 0.01) continue;
            changed = true;
            // Compensate for resized items above the viewport's start, or the visible content would jump.
            if (_secondPassEndStays || _sizes.StartOf(index) < _scroll) _scroll += difference;
            _sizes[index] = size;
        }

        if (changed && !_isDragging) _scroll = Math.Clamp(_scroll, 0, MaxScroll);
    }
}
