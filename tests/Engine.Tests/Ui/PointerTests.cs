/*
 * Drives the pointer through simulated input and checks which UI objects get events and which
 * presses reach the world as fingers. Recorder components and button listeners append words to the
 * shared list _calls, whose order the tests compare; presses on the world are counted through the
 * Fingers events. Boxes placed at 0, 0 are centred on the screen point (800, 450), where most
 * pointer positions are set. Many tests depend on time, which passes only in Run, at 0.02 seconds
 * a frame.
 */
using System.Numerics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class PointerTests
{
    private static readonly List<string> _calls = [];

    /// <summary>
    /// The list is static so that the recorders can reach it. The test class is constructed anew
    /// for each test, so clearing it here keeps calls from leaking between tests.
    /// </summary>
    public PointerTests() => _calls.Clear();

    [Fact]
    public void The_canvas_sees_a_press_before_the_world_and_a_release_is_up_click_end_of_drag()
    {
        using var test = new TestHost(scene => scene.Add<DragRecorder>(scene.Box(scene.Screen(), "Item", 0, 0, 400, 400)));
        Fingers.Down += static f => _calls.Add("finger down" + (f.IsOverUi ? " over ui" : ""));
        Fingers.Up += static _ => _calls.Add("finger up");

        test.Ui.Drag("Item", new Vector2(50, 0), 0.04f);

        // A drag of 0.04 seconds takes two frames, hence two drag calls. The click still comes
        // although the pointer moved, since the object that was pressed also handles the drag.
        Assert.Equal(["down", "finger down over ui", "begin", "drag", "drag", "up", "click", "end", "finger up"], _calls);
    }

    [Fact]
    public void A_drag_captured_by_another_object_ends_the_press_without_a_click()
    {
        using var test = new TestHost(scene =>
        {
            var list = scene.Box(scene.Screen(), "List", 0, 0, 800, 800);
            scene.Add<DragRecorder>(list);
            scene.Add<PressRecorder>(scene.Box(list, "Item", 0, 0, 100, 100));
        });

        test.Ui.Drag("Item", new Vector2(30, 0), 0.02f);

        // The item has no drag handler, so the list around it takes the drag. The item gets its
        // release before the drag begins, and no click.
        Assert.Equal(["item down", "item up", "begin", "drag", "end"], _calls);
    }

    [Fact]
    public void A_drag_outlives_the_object_it_began_on()
    {
        DragRecorder? list = null;
        using var test = new TestHost(scene =>
        {
            var outer = scene.Box(scene.Screen(), "List", 0, 0, 800, 800);
            list = scene.Add<DragRecorder>(outer);
            scene.Add<DragRecorder>(scene.Box(outer, "Item", 0, 0, 100, 100)).Prefix = "item ";
        });
        test.Input.Pointer = new Vector2(800, 450);
        test.Run();
        test.Input.Hold(MouseButton.Left);
        test.Run();
        test.Input.Pointer += new Vector2(40, 0);
        test.Run();
        // A deactivated object still exists and keeps its drag: the next movement must be reported
        // to it.
        Find.Named("Item")!.SetActive(false);
        test.Input.Pointer += new Vector2(40, 0);
        test.Run();
        Assert.Equal("item drag", _calls[^1]);

        // Once the item is destroyed, the drag is left without a receiver and the next movement
        // starts a new one on the list behind it.
        EngineObject.Destroy(list!.Owner.FindChild("Item"));
        test.Run();
        test.Input.Pointer += new Vector2(40, 0);
        test.Run();
        test.Input.Release(MouseButton.Left);
        test.Run();

        // Calls without the prefix come from the outer list: it gets a complete drag of its own,
        // ended by the release.
        Assert.Equal(["begin", "drag", "end"], _calls[^3..]);
    }

    [Fact]
    public void A_lost_focus_ends_the_press_without_a_click()
    {
        using var test = new TestHost(scene => scene.Add<PressRecorder>(scene.Box(scene.Screen(), "Item", 0, 0, 400, 400)));
        test.Input.Pointer = new Vector2(800, 450);
        test.Input.Hold(MouseButton.Left);
        test.Run();

        // The button is still held here. Losing focus alone must end the press, with a release but
        // no click, and leave no finger behind.
        test.Input.HasFocus = false;
        test.Run(2);

        Assert.Equal(["item down", "item up"], _calls);
        Assert.Empty(Fingers.All);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)]    // the hand has shifted
    public void A_double_click_does_not_reach_the_popup_that_its_first_half_opened(float shift)
    {
        using var test = new TestHost(scene =>
        {
            var screen = scene.Screen();
            var next = scene.Box(screen, "Next", 0, 0, 200, 80);
            // Added after Next, so it lies in front of it at the same place, and hiding it
            // uncovers Next under the pointer.
            var first = scene.Box(screen, "First", 0, 0, 200, 80);
            scene.Add<Button>(next).OnClick.AddListener(static () => _calls.Add("next"));
            scene.Add<Button>(first).OnClick.AddListener(() => first.SetActive(false));
        });

        test.Input.Pointer = new Vector2(800, 450);
        Press(test);
        // Without a pause this press lands on Next right after First has gone, and must be
        // swallowed. A shift of 12 still counts as the same place.
        Press(test, pause: 0, shift);
        Assert.Empty(_calls);

        // These 30 frames, 0.6 seconds, separate the double click from what follows. Two quick
        // presses on one control then both count.
        test.Run(30);
        test.Ui.Press("Next");
        test.Ui.Press("Next"); // the same control, as in a stepper
        Assert.Equal(["next", "next"], _calls);
    }

    /// <summary>
    /// With a short pause and a small shift the first press after the popup closes is swallowed and
    /// only the second reaches the world, making 1. A shift of 40 or a pause of 0.5 seconds makes
    /// it a click of its own, and both count.
    /// </summary>
    [Theory]
    [InlineData(0, 0.1f, 1)]
    [InlineData(12, 0.1f, 1)]   // the hand has shifted
    [InlineData(40, 0.1f, 2)]   // another place
    [InlineData(0, 0.5f, 2)]    // another click
    public void The_rest_of_a_double_click_does_not_reach_the_world_that_its_first_half_changed(float shift, float pause, int expected)
    {
        using var test = new TestHost(scene =>
        {
            var popup = scene.Box(scene.Screen(), "Popup", 0, 0, 200, 80);
            scene.Add<Button>(popup).OnClick.AddListener(() => popup.SetActive(false));
        });
        var presses = 0;
        Fingers.Down += finger => presses += finger.StartedOverUi ? 0 : 1;

        test.Ui.Press("Popup");
        Press(test, pause, shift);
        Press(test, pause, shift);
        Assert.Equal(expected, presses);

        test.Run(30);
        presses = 0;
        Press(test);
        // Marks the world press just made as used up, as if it had changed something. That press
        // has already counted once, so the total is again 1 when the next is swallowed and 2 when
        // it is not.
        EventSystem.Current.SpendClick();
        Press(test, pause, shift);
        Assert.Equal(expected, presses);
    }

    [Fact]
    public void A_drag_right_after_a_click_reaches_the_world()
    {
        using var test = new TestHost();
        Press(test);
        EventSystem.Current.SpendClick();
        test.Input.Hold(MouseButton.Left);
        test.Run(5);
        // After a spent click a new press is held back, as it could be the second half of a double
        // click. Only the movement below shows it to be a drag and lets the finger through.
        Assert.Empty(Fingers.All);

        test.Input.Pointer += new Vector2(20, 0);
        test.Run();

        Assert.Single(Fingers.Free);
    }

    [Fact]
    public void A_double_click_on_the_world_does_not_press_what_its_first_half_opened()
    {
        SceneObject? card = null;
        using var test = new TestHost(scene =>
        {
            card = scene.Box(scene.Screen(), "Card", 0, 0, 200, 80);
            scene.Add<Button>(card).OnClick.AddListener(static () => _calls.Add("card"));
            card.SetActive(false);
        });
        test.Input.Pointer = new Vector2(800, 450);
        Press(test);
        card!.SetActive(true);
        test.Run();

        // The card has just appeared under the pointer, so this quick second press must not click
        // it. The later one, after half a second, does.
        Press(test);
        Assert.Empty(_calls);

        Press(test, pause: 0.5f);
        Assert.Equal(["card"], _calls);
    }

    [Fact]
    public void A_cover_keeps_presses_from_the_world_but_not_from_controls()
    {
        using var test = new TestHost(scene =>
        {
            var question = scene.Box(scene.Screen(), "Question", 0, 0, 200, 80);
            scene.Add<WorldCover>(question);
            scene.Add<Button>(question).OnClick.AddListener(() => question.SetActive(false));
        });
        test.Run();
        // The cover counts as UI over the whole screen. Its button still works, and once the click
        // has hidden the object the pointer is free again.
        Assert.True(EventSystem.Current.IsPointerOverUi);

        test.Ui.Press("Question");
        Assert.False(EventSystem.Current.IsPointerOverUi);
    }

    [Fact]
    public void The_rest_of_a_double_click_that_closes_a_cover_does_not_reach_the_world()
    {
        SceneObject? question = null;
        using var test = new TestHost(scene =>
        {
            question = scene.Box(scene.Screen(), "Question", 0, 0, 200, 80);
            scene.Add<WorldCover>(question);
        });
        // Far outside the question box, so only its cover can keep the press from the world.
        test.Input.Pointer = new Vector2(200, 100);
        var presses = 0;
        Fingers.Down += finger => presses += finger.StartedOverUi ? 0 : 1;

        Press(test);
        question!.SetActive(false);
        // The cover is already gone; this press is swallowed only because it follows the first so
        // closely.
        Press(test);
        Assert.Equal(0, presses);

        Press(test, pause: 0.5f);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void Masks_clip_hits_even_for_graphics_that_are_not_maskable()
    {
        using var test = new TestHost(scene =>
        {
            var view = scene.Box(scene.Screen(), "View", 0, 0, 400, 200);
            // With the view itself not hit, a point can find only the row or nothing.
            view.GetComponent<Image>()!.IsHit = false;
            scene.Add<RectMask>(view);
            scene.Box(view, "Row", 0, 100, 400, 100).GetComponent<Image>()!.Maskable = false;
        });

        // The view reaches from 350 to 550 and the row from 500 to 600. At 540 both cover the
        // point; at 560 the row does, but the mask cuts it off.
        Assert.Equal("Row", EventSystem.Current.TargetAt(new Vector2(800, 540))?.Name);
        Assert.Null(EventSystem.Current.TargetAt(new Vector2(800, 560)));
    }

    [Fact]
    public void A_locked_screen_receives_no_events_but_still_blocks_the_world()
    {
        using var test = new TestHost(scene =>
        {
            var screen = scene.Screen();
            var nested = scene.Box(screen, "Nested", 0, 0, 400, 400);
            scene.Add<Canvas>(nested);
            scene.Add<Button>(nested).OnClick.AddListener(static () => _calls.Add("click"));
        });
        // Switching off the raycaster of the outer screen must also lock the button under the
        // nested canvas.
        Find.Named("Screen")!.GetComponent<GraphicRaycaster>()!.Enabled = false;
        Finger? finger = null;
        Fingers.Down += f => finger = f;

        test.Input.Pointer = new Vector2(800, 450);
        test.Input.Hold(MouseButton.Left);
        test.Run(2);
        test.Input.Release(MouseButton.Left);
        test.Run(2);

        Assert.Empty(_calls);
        // The press starts a finger, but one marked as begun over the UI, so the world can ignore
        // it.
        Assert.True(finger!.StartedOverUi);
        Assert.Contains("input lock", Assert.Throws<InvalidOperationException>(() => test.Ui.Press("Nested")).Message);
    }

    [Fact]
    public void Pressing_a_covered_button_fails_and_names_the_cover()
    {
        using var test = new TestHost(scene =>
        {
            scene.Add<Button>(scene.Box(scene.Screen(), "Buy", 0, 0, 200, 80));
            scene.Box(scene.Screen("Popups", "UiLayer_3"), "Popup", 0, 0, 640, 400);
        });

        // The helper refuses to press what a user could not reach, and its message gives the path
        // of the object in the way. The button works once that object is hidden.
        Assert.Contains("Popups/Popup", Assert.Throws<InvalidOperationException>(() => test.Ui.Press("Buy")).Message);

        Find.Named("Popup")!.SetActive(false);
        var clicks = 0;
        Find.Named("Buy")!.GetComponent<Button>()!.OnClick.AddListener(() => clicks++);
        test.Ui.Press("Buy");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_long_wheel_scroll_becomes_repeated_pinches()
    {
        using var test = new TestHost();
        var spread = 0f;
        Fingers.Set += f =>
        {
            // Set is raised for each finger, so only one of the two is used; otherwise every frame
            // would be added twice.
            if (f.Index != 1) return;
            var center = Gestures.Center(Fingers.Free);
            // No single frame may shrink the pinch to half or less, which is why a long scroll has
            // to be spread out.
            Assert.True(Gestures.PinchScale(Fingers.Free) > 0.5f);
            spread += Gestures.Distance(Fingers.Free, center) - Gestures.PreviousDistance(Fingers.Free, center);
        };

        test.Input.Scroll(-20);
        test.Run(80);

        // One wheel step changes the distance by 48, so -20 steps add up to -960, and the emulated
        // fingers are gone afterwards.
        Assert.Equal(-960, spread, 0.5f);
        Assert.Empty(Fingers.All);
    }

    [Fact]
    public void The_wheel_emulates_a_pinch_and_a_right_drag_a_twist()
    {
        using var test = new TestHost();
        var (most, spread, turned) = (0, 0f, 0f);
        Fingers.Down += _ => most = Math.Max(most, Fingers.Free.Count);
        Fingers.Set += f =>
        {
            if (f.Index != 1) return;
            var center = Gestures.Center(Fingers.Free);
            spread += Gestures.Distance(Fingers.Free, center) - Gestures.PreviousDistance(Fingers.Free, center);
            turned += Gestures.TwistDegrees(Fingers.Free);
        };
        test.Input.Pointer = new Vector2(800, 450);
        test.Run();

        test.Input.Scroll(2);
        test.Run(30);
        Assert.Equal(2, most);
        // Two steps of the wheel give 2 * 48 = 96 and must not turn anything.
        Assert.Equal(96, spread, 0.5f);
        Assert.Equal(0, turned, 0.01f);
        Assert.Empty(Fingers.All);

        test.Input.Hold(MouseButton.Right);
        test.Run();
        for (var i = 0; i < 10; i++)
        {
            test.Input.Pointer += new Vector2(10, 0);
            test.Run();
        }

        // Ten moves of 10 pixels give 25 degrees, a quarter of a degree per pixel, while the
        // spread stays at the 96 from the wheel.
        Assert.Equal(25, turned, 0.01f);
        Assert.Equal(96, spread, 0.5f);
    }

    /// <summary>
    /// Waits first and presses afterwards, so the pause is the time since the previous action: 0.1
    /// seconds are 5 frames. The shift moves the pointer from where it was and adds up over calls,
    /// so a test that needs a certain place must set the pointer beforehand.
    /// </summary>
    private static void Press(TestHost test, float pause = 0.1f, float shift = 0)
    {
        test.Run((int)(pause / 0.02f));
        test.Input.Pointer += new Vector2(shift, 0);
        test.Input.Hold(MouseButton.Left);
        test.Run(2);
        test.Input.Release(MouseButton.Left);
        test.Run();
    }

    /// <summary>
    /// Handles presses but no drags, which lets a drag that starts on it pass to an object further
    /// out.
    /// </summary>
    private sealed class PressRecorder : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
    {
        public void OnPointerDown(PointerEvent e) => _calls.Add("item down");

        public void OnPointerUp(PointerEvent e) => _calls.Add("item up");

        public void OnPointerClick(PointerEvent e) => _calls.Add("item click");
    }

    private sealed class DragRecorder : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IBeginDragHandler,
        IDragHandler, IEndDragHandler
    {
        /// <summary>
        /// Tells nested recorders apart in the shared list; the outer one is left without a prefix.
        /// </summary>
        public string Prefix { get; set; } = "";

        public void OnPointerDown(PointerEvent e) => _calls.Add(Prefix + "down");

        public void OnPointerUp(PointerEvent e) => _calls.Add(Prefix + "up");

        public void OnPointerClick(PointerEvent e) => _calls.Add(Prefix + "click");

        public void OnBeginDrag(PointerEvent e) => _calls.Add(Prefix + "begin");

        public void OnDrag(PointerEvent e) => _calls.Add(Prefix + "drag");

        public void OnEndDrag(PointerEvent e) => _calls.Add(Prefix + "end");
    }
}
