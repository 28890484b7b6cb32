/*
 * Feeds scripted mouse input to the touch dispatcher and checks the finger events that come out.
 * The dispatcher's callback appends to one event list. Each test changes the input, runs host
 * frames so that the change is noticed, and then reads the list through Kinds for the order of
 * events or Amount for summed pinch and twist.
 */
using System.Numerics;
using Korvex.Engine.Input;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>The input events produced by scripted mouse input.</summary>
public sealed class TouchTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly List<InputEvent> _events = [];
    private readonly TouchInputEventDispatcher _dispatcher;

    public TouchTests()
    {
        var views = new ViewReferenceContainer(null!, null!);
        views.SetGlobalCameraConfig(new GlobalCameraConfig());
        _dispatcher = new TouchInputEventDispatcher(views) { Dispatched = _events.Add };
        _test.Host.Services.Device.DotsPerInch = 254; // 100 pixels are a centimetre
        _test.Input.Pointer = new Vector2(400, 300);
        _test.Run();
    }

    public void Dispose()
    {
        _dispatcher.Dispose();
        _test.Dispose();
    }

    [Theory]
    [InlineData(0.2f, 0, "FingerDown FingerMove Tap FingerUp")]
    [InlineData(0.7f, 0, "FingerDown FingerMove FingerUp")]
    [InlineData(1.6f, 0, "FingerDown FingerMove LongTouch FingerMove FingerUp")]
    [InlineData(0.2f, 30, "FingerDown FingerMove FingerUp")]              // moved three millimetres
    [InlineData(1.6f, 30, "FingerDown FingerMove FingerUp")]
    public void One_finger(float seconds, float moved, string expected)
    {
        _test.Input.Hold(MouseButton.Left);
        _test.Run();
        // The pointer goes out and comes back, so it is released where it was pressed. A 30 pixel
        // detour must still rule out both Tap and LongTouch, which shows that net displacement is
        // not what counts.
        _test.Input.Pointer += new Vector2(moved, 0);
        _test.Run();
        _test.Input.Pointer -= new Vector2(moved, 0);
        // Converts seconds to frames of 0.02 s: 0.2 s is 10 frames and 1.6 s is 80.
        _test.Run((int)(seconds / 0.02f));
        _test.Input.Release(MouseButton.Left);
        _test.Run();

        Assert.Equal(expected, Kinds());
        // The last event is the FingerUp, and it carries the long tap flag just in the row that
        // expects a LongTouch.
        Assert.Equal(expected.Contains("LongTouch"), _events[^1].IsLongTapping);
        Assert.All(_events, static e => Assert.Equal(1, e.FingersCount));
    }

    [Fact]
    public void The_wheel_pinches_out_and_in()
    {
        _test.Input.Scroll(1);
        _test.Run(40);
        Assert.True(Amount(InputEventType.Pinch) > 40);
        Assert.Equal(0, Amount(InputEventType.Twist));

        // Without this the positive amounts of the first scroll would cancel out the negative ones
        // summed below.
        _events.Clear();
        _test.Input.Scroll(-1);
        _test.Run(40);
        Assert.True(Amount(InputEventType.Pinch) < -40);
    }

    [Fact]
    public void The_right_button_twists()
    {
        _test.Input.Hold(MouseButton.Right);
        _test.Run();
        // 20 steps of 10 pixels make 200 pixels, or 50 degrees, so the two fingers together report
        // about 100.
        for (var i = 0; i < 20; i++)
        {
            _test.Input.Pointer += new Vector2(10, 0);
            _test.Run();
        }

        Assert.InRange(Amount(InputEventType.Twist), 2 * 48, 2 * 52); // a quarter of a degree per pixel, reported by both fingers
        Assert.InRange(Amount(InputEventType.Pinch), -1, 1);
    }

    [Fact]
    public void A_second_finger_ends_the_single_finger_interaction()
    {
        _test.Input.Hold(MouseButton.Right);
        _test.Run();

        // Pressing the right button stands for two fingers, so the one-finger interaction is
        // closed with a count of 1 before the two-finger one opens with a count of 2.
        Assert.Equal([(InputEventType.FingerUp, 1), (InputEventType.FingerDown, 2)], _events.Take(2).Select(static e => (e.EventType, e.FingersCount)));
    }

    /// <summary>Consecutive moves count as one.</summary>
    private string Kinds()
    {
        // Any run of equal types collapses, not just moves: Move, Move, LongTouch, Move becomes
        // "FingerMove LongTouch FingerMove". Expected strings therefore do not depend on the
        // number of frames.
        var kinds = new List<InputEventType>();
        foreach (var one in _events)
            if (kinds.Count == 0 || kinds[^1] != one.EventType) kinds.Add(one.EventType);
        return string.Join(' ', kinds);
    }

    private float Amount(InputEventType type) => _events.Where(e => e.EventType == type).Sum(static e => e.PinchTwistAmount);
}
