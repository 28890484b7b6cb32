/*
 * Checks the rules by which InputRouter and InputRouterBase pass touch events to listeners. The
 * nested Router asks a given function for a decision on each finger event, and either that
 * decision or a call of ActivateRoute selects the listener. Events are made by hand and sent in
 * the order of a touch, because the router remembers how the touch began. The listeners record
 * what reaches them, with x telling the events apart.
 */
using System.Numerics;
using Korvex.Vantor.Core.Inputs;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class RouterTests
{
    private readonly Listener _drawing = new(InputListenerType.RoadBuildingDrawMode, InputTypes.World);
    private readonly Listener _editing = new(InputListenerType.RoadEdit, InputTypes.World);

    /// <summary>
    /// The finger-down at 5 finds no route and is not consumed. The move at 9 selects the drawing
    /// listener, which first gets the remembered event at 5 and then the move.
    /// </summary>
    [Fact]
    public void A_listener_selected_mid_touch_receives_the_finger_down_event()
    {
        var router = new Router(e => e.EventType == InputEventType.FingerMove
            ? RouterDecision.NewRoute(InputListenerType.RoadBuildingDrawMode)
            : RouterDecision.PropagateEvent, _drawing, _editing);

        Assert.Equal(InputEventResult.NotConsumed, router.HandleInputEvent(Event(InputEventType.FingerDown, 5)));
        Assert.Equal(InputEventResult.Consumed, router.HandleInputEvent(Event(InputEventType.FingerMove, 9)));

        Assert.Equal([(InputEventType.FingerDown, 5f), (InputEventType.FingerMove, 9f)], _drawing.Received);
        Assert.Empty(_editing.Received);
    }

    /// <summary>
    /// The route is cleared while the event is being decided, yet the event still goes to the
    /// listener that was active when it arrived, and exactly once.
    /// </summary>
    [Fact]
    public void A_listener_deactivated_by_an_event_still_receives_it()
    {
        // Declared before it is assigned because the function below refers to the router itself;
        // it runs only when an event arrives.
        Router router = null!;
        router = new Router(
            e =>
            {
                if (e.EventType == InputEventType.FingerUp) router.ClearActiveRoute();
                return RouterDecision.PropagateEvent;
            },
            _drawing);
        router.ActivateRoute(InputListenerType.RoadBuildingDrawMode);

        Assert.Equal(InputEventResult.Consumed, router.HandleInputEvent(Event(InputEventType.FingerUp, 1)));
        Assert.Equal([(InputEventType.FingerUp, 1f)], _drawing.Received);
    }

    /// <summary>
    /// A listener hears a touch only if it wants the kind of place where the touch began, and one
    /// with two fingers only if it also asks for MultiFinger.
    /// </summary>
    [Theory]
    [InlineData(InputTypes.World, false, 1, true)]
    [InlineData(InputTypes.World, true, 1, false)]         // began on a button
    [InlineData(InputTypes.Ui, true, 1, true)]
    [InlineData(InputTypes.World, false, 2, false)]
    [InlineData(InputTypes.World | InputTypes.MultiFinger, false, 2, true)]
    public void The_start_of_a_touch_decides_which_listener_receives_it(InputTypes wanted, bool beganOnUi, int fingers, bool hears)
    {
        var listener = new Listener(InputListenerType.RoadEdit, wanted);
        var router = new InputRouterBase([listener]);
        router.HandleInputEvent(Event(InputEventType.FingerDown, 0, beganOnUi));

        // The move carries the opposite interface flag, so the expected answer can come only from
        // the finger-down event.
        Assert.Equal(hears, router.CanRouteEventTo(listener, Event(InputEventType.FingerMove, 0, !beganOnUi, fingers)));
    }

    /// <summary>
    /// The destination is the last listener in the chain. While the inner router has no active
    /// route the result is null and not the inner router itself.
    /// </summary>
    [Fact]
    public void The_destination_is_resolved_through_nested_routers()
    {
        var inner = new Router(static _ => RouterDecision.PropagateEvent, _drawing);
        var outer = new InputRouterBase([inner]);
        Assert.Null(outer.GetRouteDestination());
        outer.ActivateRoute(InputListenerType.RoadModeRouter);
        Assert.Null(outer.GetRouteDestination());
        inner.ActivateRoute(InputListenerType.RoadBuildingDrawMode);
        Assert.Same(_drawing, outer.GetRouteDestination());
        // The inner router was built without this listener, and the exception names the type it
        // could not find.
        Assert.Contains("RoadEdit", Assert.Throws<ArgumentException>(() => inner.ActivateRoute(InputListenerType.RoadEdit)).Message);
    }

    private static InputEvent Event(InputEventType type, float x, bool isOnGui = false, int fingers = 1) =>
        new(type, new Vector3(x, 0, 0), Vector2.Zero, 0, Vector2.Zero, isOnGui, fingers, false);

    /// <summary>
    /// Reports RoadModeRouter as its type, the name under which an outer router activates it.
    /// </summary>
    private sealed class Router(Func<InputEvent, RouterDecision> decide, params IInputListener[] listeners) : InputRouter(listeners)
    {
        public override InputTypes ListensTo => InputTypes.World;

        public override InputListenerType InputListenerType => InputListenerType.RoadModeRouter;

        protected override RouterDecision OnFingerDown(InputEvent inputEvent) => decide(inputEvent);

        protected override RouterDecision OnFingerMove(InputEvent inputEvent) => decide(inputEvent);

        protected override RouterDecision OnFingerUp(InputEvent inputEvent) => decide(inputEvent);
    }

    private sealed class Listener(InputListenerType type, InputTypes wanted) : IInputListener
    {
        public List<(InputEventType Type, float X)> Received { get; } = [];

        public InputTypes ListensTo => wanted;

        public InputListenerType InputListenerType => type;

        public void ResetListener()
        {
        }

        /// <summary>
        /// Consumes whatever it gets, so NotConsumed from a router means that no listener was
        /// reached.
        /// </summary>
        public InputEventResult HandleInputEvent(InputEvent inputEvent)
        {
            Received.Add((inputEvent.EventType, inputEvent.ScreenPosition.X));
            return InputEventResult.Consumed;
        }
    }
}
