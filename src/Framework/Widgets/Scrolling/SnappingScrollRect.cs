/*
 * Turns drags, wheel notches and GoTo calls into motions that end on a child. StartMotion stores
 * the target and timing, OnLateUpdate moves towards the target each frame, and FinishMotion lands
 * on it, updates CurrentElement and reports the end. Beginning a drag drops a running motion, and
 * ending it starts a new one. The index arithmetic rests on the step between children, so
 * initialization has to come first and UpdateContentCount has to follow a change of children.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Raised with the target element when a motion starts.</summary>
public sealed class ScrollStartedEvent : AuthoredEvent<int>;

/// <summary>Raised with the nearest element whenever it changes during a drag or a motion.</summary>
public sealed class FocusChangedEvent : AuthoredEvent<int>;

/// <summary>Raised with the element on which a motion or a jump ended.</summary>
public sealed class ScrollFinishedEvent : AuthoredEvent<int>;

/// <summary>
/// A scroll view over equally spaced children that always comes to rest on one of them: the nearest after a slow drag, one
/// further after a swipe. It uses the vertical axis if that is enabled, else the horizontal one.
/// </summary>
public class SnappingScrollRect : ScrollView
{
    private const string MissingContent =
        "ScrollRect content reference not set to an instance of an object. The SnappingScrollRect will be disabled.";

    [Authored] private bool _interactable = true;
    [Authored] private MotionSetting _snapMovement = new();
    [Authored] private MotionSetting _goToMovement = new();
    [Authored] private MotionSetting _swipeMovement = new();
    /// <summary>
    /// In content units, as the normalized drag distance is multiplied by the content length before
    /// the comparison. The time threshold below is in seconds.
    /// </summary>
    [Authored] private float _swipeThreshold = 100;
    [Authored] private float _swipeTimeThreshold = 0.2f;
    [Authored] private Transform? _startElement;
    [Authored] private bool _limitOverDrag;
    [Authored] private ScrollStartedEvent _onScrollStarted = new();
    [Authored] private FocusChangedEvent _onFocusChanged = new();
    [Authored] private ScrollFinishedEvent _onScrollFinished = new();
    /// <summary>
    /// Both limits are shares of the content size and take effect only with clamped movement.
    /// </summary>
    [Authored] private float _minRange;
    [Authored] private float _maxRange = 1;
    private bool _isInitialized;
    private bool _isDragged;

    /// <summary>Normalized distance between neighbours: 0 with one child, -1 without any.</summary>
    private float _screenStep;

    /// <summary>
    /// A raw scroll position, not a distance from the first element: in a vertical view the first
    /// element is at 1.
    /// </summary>
    private float _desiredScreenPos;
    private float _dragStartPos;
    private float _swipeStartTimeStamp;
    private float _currentLerpTime;
    private float _duration;
    private SnapMotionType _motionType;
    private Action? _onBeginDragCallback;
    private Action? _onEndDragCallback;
    private Action? _onDragCallback;

    public ScrollStartedEvent OnScrollStarted => _onScrollStarted;

    public FocusChangedEvent OnFocusChanged => _onFocusChanged;

    public ScrollFinishedEvent OnScrollFinished => _onScrollFinished;

    public int CurrentElement { get; private set; }

    public float MinRange
    {
        get => _minRange;
        set => _minRange = MathF.Max(0, value);
    }

    public float MaxRange
    {
        get => _maxRange;
        set => _maxRange = MathF.Max(0, value);
    }

    public float DirectionalNormalizedPosition
    {
        get => Vertical ? VerticalNormalizedPosition : HorizontalNormalizedPosition;
        set
        {
            if (Vertical) VerticalNormalizedPosition = value;
            else HorizontalNormalizedPosition = value;
        }
    }

    private int ElementCount => Content?.Owner.Children.Count ?? 0;

    private float TotalLength => Content is not { } content ? 0 : Vertical ? content.Size.Y : content.Size.X;

    /// <summary>
    /// Without children it returns before the flag is set, so it can be called again once there are
    /// some. After a success further calls do nothing.
    /// </summary>
    public void InitializeSnappingScrollRect()
    {
        if (_isInitialized) return;
        if (Content is not { } content)
        {
            QuendelLogger.Instance.Error(MissingContent);
            Enabled = false;
            return;
        }

        _screenStep = -1;
        UpdateContentCount();
        if ((_startElement?.Owner ?? content.Owner.Children.FirstOrDefault()) is not { } start)
        {
            QuendelLogger.Instance.Warn("No children to snap to in the content of SnappingScrollRect", this);
            return;
        }

        CurrentElement = start.SiblingIndex;
        // Placed directly, so none of the three events of this class is raised for the start
        // element.
        DirectionalNormalizedPosition = PositionOf(CurrentElement);
        _isInitialized = true;
    }

    /// <summary>Call it after adding or removing children.</summary>
    public void UpdateContentCount()
    {
        // Five children have four gaps, which gives a step of 0.25. A single child gets 0, which
        // ElementAt and Snap answer with the first element instead of dividing by it.
        if (ElementCount > 0) _screenStep = ElementCount == 1 ? 0 : 1f / (ElementCount - 1);
    }

    /// <summary>Converts between the normalized position and the distance from the first element.</summary>
    public float CalculateCurrentScreenStep(float raw) => Vertical ? 1 - raw : raw;

    /// <summary>
    /// Replaces all three callbacks at once; passing null removes one.
    /// </summary>
    public void RegisterDragActionCallbacks(Action? onBeginDrag, Action? onEndDrag, Action? onDrag)
    {
        _onBeginDragCallback = onBeginDrag;
        _onEndDragCallback = onEndDrag;
        _onDragCallback = onDrag;
    }

    /// <summary>Jumps without motion, also during a drag.</summary>
    public void SetTo(int index)
    {
        // Ends a running motion as well. The finish event is raised, but neither the start event
        // nor the focus event.
        _desiredScreenPos = PositionOf(index);
        FinishMotion();
    }

    /// <summary>Glides to an element; ignored during a drag.</summary>
    public void GoTo(int index)
    {
        if (_isDragged) return;
        StartMotion(SnapMotionType.GoTo, PositionOf(index));
        _onScrollStarted.Invoke(index);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        if (!_interactable) return;
        base.OnBeginDrag(e);
        // Drops a running motion without a finish event, so that OnLateUpdate does not pull
        // against the pointer.
        _motionType = SnapMotionType.None;
        _isDragged = true;
        _dragStartPos = DirectionalNormalizedPosition;
        _swipeStartTimeStamp = Time.Seconds;
        _onBeginDragCallback?.Invoke();
    }

    public override void OnDrag(PointerEvent e)
    {
        if (!_interactable) return;
        base.OnDrag(e);
        UpdateFocus();
        _onDragCallback?.Invoke();
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (!_interactable) return;
        base.OnEndDrag(e);

        var distance = DirectionalNormalizedPosition - _dragStartPos;
        // A swipe must be both quick and long: with the default thresholds, 0.1 of a 2000 unit
        // content is 200 units and counts if it took less than 0.2 seconds.
        var isSwipe = Time.Seconds - _swipeStartTimeStamp < _swipeTimeThreshold && TotalLength * MathF.Abs(distance) > _swipeThreshold;
        var target = Snap(DirectionalNormalizedPosition);
        // With a step of 0.25, a drag from 0.25 to 0.35 snaps back to 0.25, and as a swipe goes on
        // to 0.5. The clamp keeps a swipe at either end on the last element there.
        if (isSwipe) target = Floats.Clamp01(target + _screenStep * MathF.Sign(distance));
        // A swipe from 0.25 to 0.4 snaps to 0.5 and would go on to 0.75; the limit holds it at
        // 0.5, one step from where the drag began.
        if (_limitOverDrag && _screenStep > 0) target = Math.Clamp(target, Snap(_dragStartPos) - _screenStep, Snap(_dragStartPos) + _screenStep);

        StartMotion(isSwipe ? SnapMotionType.Swipe : SnapMotionType.Snap, target);
        // Cleared before the event and the callback, so that their handlers can already call GoTo.
        _isDragged = false;
        _onScrollStarted.Invoke(ElementAt(target));
        _onEndDragCallback?.Invoke();
    }

    /// <summary>One element per notch, because free scrolling would stop between two.</summary>
    public override void OnWheel(float notches)
    {
        if (!_interactable || ElementCount == 0) return;
        // During a motion the count starts from its target, so quick notches add up: on the way to
        // element 3, another negative notch leads to 4.
        var from = _motionType == SnapMotionType.None ? CurrentElement : ElementAt(_desiredScreenPos);
        var to = Math.Clamp(from - MathF.Sign(notches), 0, ElementCount - 1);
        if (to != from) GoTo(to);
    }

    protected override void OnEnabled()
    {
        if (Content is not null) return;
        QuendelLogger.Instance.Fatal(MissingContent);
        Enabled = false;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // A drag cut short by disabling may get no end call, and GoTo would otherwise stay
        // ignored.
        _isDragged = false;
    }

    protected override void OnStarted() => InitializeSnappingScrollRect();

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (_motionType == SnapMotionType.None || _screenStep < 0) return;
        if (SettingOf(_motionType).Curve is not { } curve)
        {
            QuendelLogger.Instance.Fatal("Animation curve for motion type {0} not set to an instance of an object.", _motionType);
            return;
        }

        _currentLerpTime += Time.Delta;
        // Landing by time puts the content exactly on the target, however much way the curve has
        // left. A duration of zero ends here in the first frame, before the division below.
        if (_currentLerpTime >= _duration)
        {
            FinishMotion();
            return;
        }

        // The curve gives the part of the remaining way for a sixtieth of a second.
        var left = MathF.Max(1 - curve.Evaluate(_currentLerpTime / _duration), 0);
        // The target is the first argument, so the power is the share of the way that remains. If
        // 0.8 remains after a sixtieth of a second, a frame of a thirtieth leaves 0.64, which
        // evens out frame rates. The floor of zero above matters for curves exceeding 1, since a
        // fractional power of a negative number is not a number.
        DirectionalNormalizedPosition = Floats.Lerp(_desiredScreenPos, DirectionalNormalizedPosition, MathF.Pow(left, 60 * Time.Delta));
        UpdateFocus();
    }

    protected override void SetContentAnchoredPosition(Vector2 position)
    {
        if (Movement == ScrollMovement.Clamped)
        {
            var size = ContentBounds.Size;
            position = new Vector2(ClampToRange(position.X, size.X), ClampToRange(position.Y, size.Y));
        }

        base.SetContentAnchoredPosition(position);
    }

    /// <summary>
    /// With a size of 1000 and the default range of 0 to 1 the coordinate stays between -500 and
    /// 500; a maximum of 0.8 raises the lower bound to -300. If the bounds cross, the one from the
    /// minimum range wins.
    /// </summary>
    private float ClampToRange(float coordinate, float size) =>
        MathF.Min(MathF.Max(coordinate, (0.5f - _maxRange) * size), (0.5f - _minRange) * size);

    private MotionSetting SettingOf(SnapMotionType type) => type switch
    {
        SnapMotionType.Swipe => _swipeMovement,
        SnapMotionType.GoTo => _goToMovement,
        _ => _snapMovement,
    };

    /// <summary>
    /// With five children, index 1 lies at 0.25 in a horizontal view and at 0.75 in a vertical one.
    /// </summary>
    private float PositionOf(int index) => CalculateCurrentScreenStep(_screenStep * index);

    /// <summary>
    /// The inverse of PositionOf, rounded to the nearest element. Clamping first makes a position
    /// dragged past an end count as the element at that end.
    /// </summary>
    private int ElementAt(float position) =>
        _screenStep > 0 ? (int)MathF.Round(Floats.Clamp01(CalculateCurrentScreenStep(position)) / _screenStep) : 0;

    /// <summary>
    /// Needs no conversion for vertical views, because the steps divide the range evenly and the
    /// grid is the same from both ends.
    /// </summary>
    private float Snap(float position) =>
        _screenStep > 0 ? _screenStep * MathF.Round(Floats.Clamp01(position) / _screenStep) : PositionOf(0);

    private void StartMotion(SnapMotionType type, float target)
    {
        StopMovement();
        _motionType = type;
        _desiredScreenPos = target;
        _currentLerpTime = 0;
        // Measured from the present position, so a setting with a fixed speed takes less time for
        // a shorter way.
        _duration = SettingOf(type).GetDuration(DirectionalNormalizedPosition, target, TotalLength);
    }

    /// <summary>
    /// The state is settled before the event, so a handler reads the new CurrentElement and can
    /// start the next motion.
    /// </summary>
    private void FinishMotion()
    {
        DirectionalNormalizedPosition = _desiredScreenPos;
        _motionType = SnapMotionType.None;
        CurrentElement = ElementAt(_desiredScreenPos);
        _onScrollFinished.Invoke(CurrentElement);
    }

    private void UpdateFocus()
    {
        var element = ElementAt(DirectionalNormalizedPosition);
        if (element == CurrentElement) return;
        // Raised before CurrentElement changes, so a handler can still read the previous element
        // there.
        _onFocusChanged.Invoke(element);
        CurrentElement = element;
    }
}
