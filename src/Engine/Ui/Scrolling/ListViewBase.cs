using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A list of any length of which only the visible items have views. Subclasses make and fill the views; sizes are known
/// before any view exists. The content keeps the viewport's size and the views move inside it.
/// </summary>
public abstract class ListViewBase<TParams, THolder> : Component, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler,
    IEndDragHandler, IWheelHandler
    where TParams : ListViewParams, new()
    where THolder : ItemViewsHolder
{
    [Authored] private TParams _params = new();
    private readonly ItemSizes _sizes = new();
    private readonly List<THolder> _visible = [];
    private readonly List<THolder> _spare = [];
    private readonly DragHandOver _handOver;
    private int _waitingCount;
    private bool _itemsWait;
    private bool _viewsDirty;
    private bool _secondPass;
    private bool _secondPassEndStays;
    private double _scroll;
    private float _velocity;
    private float _wheelLeft;
    private bool _isDragging;
    private float _pointerStart;
    private double _scrollStart;
    private double _lastScroll;
    private Vector2 _viewportSize;

    protected ListViewBase() => _handOver = new DragHandOver(this);

    /// <summary>Raised once, when the list has set itself up.</summary>
    public event Action? Initialized;

    /// <summary>The viewport has another size.</summary>
    public event Action? ViewportSizeChanged;

    public TParams Parameters => _params;

    public bool IsInitialized { get; private set; }

    public RectTransform Content => _params.Content ?? (RectTransform)Transform;

    public RectTransform Viewport => _params.Viewport ?? (RectTransform)Transform;

    /// <summary>To be chosen before the list sets itself up.</summary>
    public bool IsHorizontal
    {
        get => _params.Horizontal;
        set => _params.Horizontal = value;
    }

    public int ItemCount => _itemsWait ? _waitingCount : _sizes.Count;

    /// <summary>The living views, in the order of their items.</summary>
    public IReadOnlyList<THolder> VisibleViews => _visible;

    /// <summary>0 at the left or bottom, 1 at the right or top; outside while pulled past an end.</summary>
    public double NormalizedPosition
    {
        get
        {
            TakeWaitingItems();
            var share = Hidden > 0 ? _scroll / Hidden : 0;
            return IsHorizontal ? share : 1 - share;
        }
        set
        {
            TakeWaitingItems();
            MoveTo((IsHorizontal ? value : 1 - value) * Hidden);
            _velocity = 0;
        }
    }

    bool IWheelHandler.ScrollsVertically => !IsHorizontal;

    bool IWheelHandler.ScrollsHorizontally => IsHorizontal;

    private float ViewportLength => IsHorizontal ? Viewport.Size.X : Viewport.Size.Y;

    private double Hidden => Math.Max(0, _sizes.Total - ViewportLength);

    /// <summary>The list now has this many items, all of them possibly new.</summary>
    public void ResetItems(int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _itemsWait)
        {
            (_itemsWait, _waitingCount) = (true, count);
            return;
        }

        Change(ListChange.Reset, 0, count, endEdgeStays, keepVelocity);
    }

    public void InsertItems(int index, int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _itemsWait) ResetItems(ItemCount + count);
        else Change(ListChange.Insert, index, count, endEdgeStays, keepVelocity);
    }

    public void RemoveItems(int index, int count, bool endEdgeStays = false, bool keepVelocity = false)
    {
        if (!IsInitialized || _itemsWait) ResetItems(Math.Max(0, ItemCount - count));
        else Change(ListChange.Remove, index, count, endEdgeStays, keepVelocity);
    }

    /// <summary>
    /// Puts an item at a share of the viewport, counted from its start; the pivot tells which point of the item. Held at
    /// the list's ends.
    /// </summary>
    public void ScrollTo(int itemIndex, float offsetFromViewportStart = 0, float itemPivot = 0)
    {
        TakeWaitingItems();
        if (itemIndex < 0 || itemIndex >= _sizes.Count) return;
        var place = _sizes.StartOf(itemIndex) + _sizes[itemIndex] * itemPivot - ViewportLength * offsetFromViewportStart;
        MoveTo(Math.Clamp(place, 0, Hidden));
        StopMovement();
    }

    public void StopMovement() => _velocity = _wheelLeft = 0;

    public virtual void OnInitializePotentialDrag(PointerEvent e) => StopMovement();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!IsActiveAndEnabled || _handOver.TryBegin(e, IsHorizontal, !IsHorizontal)) return;
        StopMovement();
        _isDragging = true;
        _pointerStart = Along(e);
        _scrollStart = _lastScroll = _scroll;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (_handOver.IsActive) _handOver.Drag(e);
        if (!_isDragging) return;
        var wished = _scrollStart - (Along(e) - _pointerStart);
        var inside = Math.Clamp(wished, 0, Hidden);
        MoveTo(_params.Movement == ScrollMovement.Clamped ? inside : inside + ScrollMotion.PastEnd((float)(wished - inside)));
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (_handOver.IsActive) _handOver.End(e);
        _isDragging = false;
    }

    public virtual void OnWheel(float notches)
    {
        _wheelLeft -= notches * ScrollMotion.WheelUnits;
        _velocity = 0;
    }

    /// <summary>A new, awake view for an item; it is filled right after.</summary>
    protected abstract THolder CreateViewsHolder(int itemIndex);

    /// <summary>Fills a view with the item whose index it holds. May happen again at any time.</summary>
    protected abstract void UpdateViewsHolder(THolder newOrRecycled);

    protected abstract bool IsRecyclable(THolder view, int itemIndex, double itemSize);

    /// <summary>New items begin with the default size; subclasses then set their own.</summary>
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

    /// <summary>After the frame's binding the views are laid out and measured, and items take the size of their views.</summary>
    protected void RequestSecondPass(bool endEdgeStays = false)
    {
        _secondPass = true;
        _secondPassEndStays = endEdgeStays;
    }

    /// <summary>The list goes away.</summary>
    protected virtual void OnDisposed()
    {
    }

    protected override void OnStarted()
    {
        _params.InitIfNeeded(this);
        _sizes.Spacing = _params.Spacing;
        // A content that is the list's own rectangle is placed by whoever authored the list.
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
        TakeWaitingItems();
        if (_viewportSize != Viewport.Size)
        {
            _viewportSize = Viewport.Size;
            _viewsDirty = true;
            if (!_isDragging) _scroll = Math.Clamp(_scroll, 0, Hidden);
            ViewportSizeChanged?.Invoke();
        }

        if (_isDragging) _velocity = ScrollMotion.Track(_velocity, (float)(_scroll - _lastScroll), Time.UnscaledDelta);
        else Glide();
        _lastScroll = _scroll;
        if (_viewsDirty) ShowViews();
    }

    private float Along(PointerEvent e)
    {
        Viewport.ScreenPointToLocal(e.Position, Viewport.Canvas?.Camera, out var local);
        return IsHorizontal ? local.X : -local.Y;
    }

    private void Glide()
    {
        var seconds = Time.UnscaledDelta;
        var past = _scroll - Math.Clamp(_scroll, 0, Hidden);
        if (past != 0)
        {
            StopMovement();
            MoveTo(Math.Abs(past) < 0.5 ? _scroll - past : _scroll - past * ScrollMotion.SpringShare(seconds));
            return;
        }

        if (_velocity == 0 && _wheelLeft == 0) return;
        var wheel = MathF.Abs(_wheelLeft) < 1 ? _wheelLeft : _wheelLeft * ScrollMotion.WheelShare(seconds);
        _wheelLeft -= wheel;
        var target = _scroll + _velocity * seconds + wheel;
        _velocity = ScrollMotion.SlowDown(_velocity, seconds);
        var inside = Math.Clamp(target, 0, Hidden);
        if (inside != target) StopMovement();
        MoveTo(inside);
    }

    private void MoveTo(double scroll)
    {
        if (_scroll == scroll) return;
        _scroll = scroll;
        _viewsDirty = true;
    }

    private void TakeWaitingItems()
    {
        if (!_itemsWait || !IsInitialized) return;
        _itemsWait = false;
        Change(ListChange.Reset, 0, _waitingCount, endEdgeStays: false, keepVelocity: false);
    }

    private void Change(ListChange change, int index, int count, bool endEdgeStays, bool keepVelocity)
    {
        var before = _sizes.Total;
        CollectItemsSizes(change, count, index, _sizes);
        if (endEdgeStays) _scroll += _sizes.Total - before;
        if (!_isDragging) _scroll = Math.Clamp(_scroll, 0, Hidden);
        if (!keepVelocity) StopMovement();
        // Views of items that only moved to another index keep showing them; all others are filled anew.
        for (var i = _visible.Count - 1; i >= 0; i--)
        {
            var view = _visible[i];
            if (change != ListChange.Reset && view.ItemIndex < index) continue;
            if (change == ListChange.Insert) view.ItemIndex += count;
            else if (change == ListChange.Remove && view.ItemIndex >= index + count) view.ItemIndex -= count;
            else Spare(i);
        }

        _viewsDirty = true;
    }

    private void Spare(int visible)
    {
        _spare.Add(_visible[visible]);
        _visible.RemoveAt(visible);
    }

    private void ShowViews()
    {
        _viewsDirty = false;
        FillViewport();
        if (!_secondPass) return;
        _secondPass = false;
        if (!Settle()) return;
        FillViewport();
        _secondPass = false;
    }

    private void FillViewport()
    {
        var first = _sizes.IndexAt(_scroll);
        var last = _sizes.IndexAt(_scroll + ViewportLength - 0.01);
        for (var i = _visible.Count - 1; i >= 0; i--)
            if (_visible[i].ItemIndex < first || _visible[i].ItemIndex > last) Spare(i);
        for (var index = Math.Max(0, first); index <= last; index++)
        {
            var at = index - Math.Max(0, first);
            if (at >= _visible.Count || _visible[at].ItemIndex != index) _visible.Insert(at, Bind(index));
        }

        for (var i = 0; i < _visible.Count; i++) Place(_visible[i]);
        for (var i = 0; i < _spare.Count; i++) _spare[i].Root.Owner.SetActive(false);
    }

    private THolder Bind(int index)
    {
        // The view in which a press began forwards the running drag; it waits for the release.
        var pressed = EventSystem.Current.PressTarget;
        THolder? view = null;
        for (var i = _spare.Count - 1; i >= 0 && view is null; i--)
        {
            if (pressed is not null && pressed.IsWithin(_spare[i].Root.Owner) || !IsRecyclable(_spare[i], index, _sizes[index])) continue;
            view = _spare[i];
            _spare.RemoveAt(i);
        }

        view ??= CreateViewsHolder(index);
        view.ItemIndex = index;
        view.Root.Owner.SetActive(true);
        UpdateViewsHolder(view);
        return view;
    }

    /// <summary>Moves a view along the list's axis; across it the template's own placement holds.</summary>
    private void Place(THolder view)
    {
        var (root, start) = (view.Root, (float)(_sizes.StartOf(view.ItemIndex) - _scroll));
        var place = root.LocalPosition;
        if (IsHorizontal)
        {
            if (root.AnchorMin.X != root.AnchorMax.X)
                (root.AnchorMin, root.AnchorMax) = (root.AnchorMin with { X = 0 }, root.AnchorMax with { X = 0 });
            place.X = Content.Rect.XMin + start + root.Pivot.X * root.Size.X;
        }
        else
        {
            if (root.AnchorMin.Y != root.AnchorMax.Y)
                (root.AnchorMin, root.AnchorMax) = (root.AnchorMin with { Y = 1 }, root.AnchorMax with { Y = 1 });
            place.Y = Content.Rect.YMax - start - (1 - root.Pivot.Y) * root.Size.Y;
        }

        if (root.LocalPosition != place) root.LocalPosition = place;
    }

    /// <summary>True when an item's size changed.</summary>
    private bool Settle()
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
            // Items above the viewport's start grow upwards, or what the player reads would jump.
            if (_secondPassEndStays || _sizes.StartOf(index) < _scroll) _scroll += difference;
            _sizes[index] = size;
        }

        if (changed && !_isDragging) _scroll = Math.Clamp(_scroll, 0, Hidden);
        return changed;
    }
}
