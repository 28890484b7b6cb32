/*
 * Packs the details of a touch into one InputEvent and hands it to the Dispatched callback;
 * subclasses read the touches and call Dispatch.
 */
namespace Korvex.Vantor.Core.Inputs;

/// <summary>Base of the dispatchers that turn raw touches into input events.</summary>
public abstract class BaseInputEventDispatcher : IInputEventDispatcher, IGlobalService
{
    public virtual Action<InputEvent>? Dispatched { get; set; }

    public abstract void Dispose();

    /// <summary>
    /// Without a callback no event is created. The last two values swap places on the way: the
    /// event takes fingerCount before isLongTapping.
    /// </summary>
    protected void Dispatch(
        InputEventType eventType, Vector2 screenPosition, Vector2 prevScreenPosition, float pinchTwistAmount, Vector2 swipeDelta,
        bool isFingerOnGui, bool isLongTapping, int fingerCount) =>
        Dispatched?.Invoke(new InputEvent(
            eventType, new Vector3(screenPosition, 0f), prevScreenPosition, pinchTwistAmount, swipeDelta, isFingerOnGui, fingerCount,
            isLongTapping));
}
