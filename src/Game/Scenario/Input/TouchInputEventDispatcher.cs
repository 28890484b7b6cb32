/*
 * Turns the per-finger callbacks of Fingers into input events. With fewer than two free fingers,
 * each frame gives a FingerMove and a check for a long touch; with more, it gives a parallel swipe
 * or else a twist, a pinch or both. The touch timer links the callbacks: the first finger down
 * starts it, and movement, a long touch or a gesture sets it to NaN, which rules out a later tap.
 * Dispose must run to detach the handlers.
 */
using Korvex.Engine.Input;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Inputs;

/// <summary>
/// Recognises taps, long touches and two-finger gestures. Every finger reports each frame, so a gesture is dispatched once
/// per participating finger.
/// </summary>
public sealed class TouchInputEventDispatcher : BaseInputEventDispatcher
{
    private readonly GlobalCameraConfig _globalCameraConfig;

    /// <summary>Start time of the single touch; NaN once it can no longer be a tap or a long touch.</summary>
    private float _touchTimer;

    /// <summary>
    /// Copied into each dispatched event. Once set it survives further movement, since the NaN
    /// timer makes OnSingleFinger return before the tremor check; a gesture or the next first
    /// finger clears it.
    /// </summary>
    private bool _isLongTapping;
    private Vector2 _longTouchStart;
    private bool _isPinching;
    private bool _isTwisting;

    public TouchInputEventDispatcher(IViewReferenceContainer viewReferenceContainer)
    {
        _globalCameraConfig = viewReferenceContainer.GlobalCameraConfig!;
        Fingers.Down += OnFingerDown;
        Fingers.Set += OnFingerSet;
        Fingers.Up += OnFingerUp;
    }

    public override void Dispose()
    {
        Fingers.Down -= OnFingerDown;
        Fingers.Set -= OnFingerSet;
        Fingers.Up -= OnFingerUp;
    }

    /// <summary>
    /// When a second finger lands, the FingerUp is sent with a count of 1, so that a listener
    /// without InputTypes.MultiFinger still passes CanRouteEventTo and can end its touch. The
    /// FingerDown after it carries the real count.
    /// </summary>
    private void OnFingerDown(Finger finger)
    {
        // End the single-finger interaction before handling the second finger.
        if (Fingers.All.Count > 1) Dispatch(InputEventType.FingerUp, finger, fingerCount: 1);
        Dispatch(InputEventType.FingerDown, finger);
        if (Fingers.All.Count != 1) return;
        _touchTimer = Time.Seconds;
        _isLongTapping = false;
        _longTouchStart = finger.Position;
    }

    private void OnFingerSet(Finger finger)
    {
        if (Fingers.Free.Count < 2) OnSingleFinger(finger);
        else OnGesture(finger, Fingers.Free);
    }

    private void OnFingerUp(Finger finger)
    {
        // Comparing with a NaN timer is false, so a moved or long touch gives no Tap. Tap goes out
        // before FingerUp because MainInputRouter resets the tool on FingerUp.
        if (Time.Seconds - _touchTimer < _globalCameraConfig.TapThreshold) Dispatch(InputEventType.Tap, finger);
        Dispatch(InputEventType.FingerUp, finger);
    }

    private void OnSingleFinger(Finger finger)
    {
        Dispatch(InputEventType.FingerMove, finger);
        if (float.IsNaN(_touchTimer)) return;
        if (!_globalCameraConfig.IsTremor(finger.Position - _longTouchStart))
        {
            StopRecognition();
            return;
        }

        if (Time.Seconds - _touchTimer < _globalCameraConfig.LongTouchThreshold) return;
        // Ends the timing, so LongTouch is sent once per touch and the release is no Tap. The flag
        // is set before dispatching so that the LongTouch event itself carries it.
        _touchTimer = float.NaN;
        _isLongTapping = true;
        Dispatch(InputEventType.LongTouch, finger);
    }

    private void OnGesture(Finger finger, IReadOnlyList<Finger> fingers)
    {
        StopRecognition();
        if (IsParallelSwipe(finger, fingers))
        {
            Dispatch(InputEventType.SwipeParallel, finger, swipeDelta: finger.Delta);
            return;
        }

        var angle = Gestures.TwistDegrees(fingers);
        // _isPinching still holds the result of the preceding call, which may be the other
        // finger's in the same frame; a pinch in progress thus selects the swap threshold for
        // twists.
        var smallestTwist = _isPinching ? _globalCameraConfig.TwistSwapAngleThreshold : _globalCameraConfig.TwistDegreeAngleThreshold;
        _isTwisting = MathF.Abs(angle) > smallestTwist;
        if (_isTwisting)
        {
            _isPinching = false;
            Dispatch(InputEventType.Twist, finger, angle);
        }

        // Uses the twist result from just above, so one call can dispatch both a Twist and a
        // Pinch.
        var smallestScale = _isTwisting ? _globalCameraConfig.PinchSwapThreshold : _globalCameraConfig.PinchScaleThreshold;
        _isPinching = Gestures.PinchScale(fingers) > smallestScale;
        if (!_isPinching) return;
        _isTwisting = false;
        var center = Gestures.Center(fingers);
        // Positive when the fingers move apart: a distance of 120 after 100 gives 20.
        Dispatch(InputEventType.Pinch, finger, Gestures.Distance(fingers, center) - Gestures.PreviousDistance(fingers, center));
    }

    /// <summary>Whether the fingers move up or down together. The first finger of the list decides.</summary>
    private bool IsParallelSwipe(Finger finger, IReadOnlyList<Finger> fingers)
    {
        var isParallel = false;
        for (var i = fingers.Count - 1; i >= 0; i--)
        {
            if (ReferenceEquals(fingers[i], finger)) continue;
            var delta = fingers[i].Delta;
            // Taking the absolute value treats up and down alike: a delta of (0, 5) gives 90 and
            // (0, -5) gives -90, hence 90, both exactly vertical. A level delta of (5, 0) gives 0,
            // which is 90 away.
            var fromLevel = MathF.Abs(float.RadiansToDegrees(MathF.Atan2(delta.Y, delta.X)));
            if (Vectors.Angle(finger.Delta, delta) > _globalCameraConfig.ParallelAngleThreshold) isParallel = false;
            else if (MathF.Abs(fromLevel - 90f) <= _globalCameraConfig.VerticalSwipeAngleThreshold) isParallel = true;
        }

        return isParallel;
    }

    private void StopRecognition()
    {
        _touchTimer = float.NaN;
        _isLongTapping = false;
    }

    private void Dispatch(InputEventType eventType, Finger finger, float amount = 0f, Vector2 swipeDelta = default, int? fingerCount = null) =>
        Dispatch(
            eventType, finger.Position, finger.PreviousPosition, amount, swipeDelta, finger.IsOverUi, _isLongTapping,
            fingerCount ?? Fingers.All.Count);
}
