/*
 * Checks how MainInputRouter shares a mouse drag between the active build tool and the camera. The
 * constructor puts a router over two fake tools and the stage's cameras in place of the stage's
 * own. A test chooses a tool through the shared BuildToolsModel and a change notification, sets
 * the fake's answer and calls Drag. The fakes record events and resets, while the pivot's position
 * shows whether the camera has moved.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Engine.Input;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Notifications;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>Input routing order: the tool first, then the camera.</summary>
public sealed class MainRouterTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly ScenarioStage _stage = new();
    private readonly BuildToolsModel _tools = new();
    private readonly Tool _roads = new(InputListenerType.RoadModeRouter);
    private readonly Tool _structures = new(InputListenerType.StructurePlacementRouter);
    private readonly MainInputRouter _router;

    public MainRouterTests()
    {
        // Disposed first, so that it does not handle the same input beside the router created
        // below.
        _stage.Router.Dispose();
        DataReaders.Cache.Add(new BuildToolsDataReader(_tools));
        DataReaders.Cache.Add(DispatchProxy.Create<IStructuresDataReader, Houses>());
        _router = new MainInputRouter(GlobalServices.Require<IViewReferenceContainer>(), _stage.Dispatcher, [_roads, _structures, _stage.Cameras]);
        _stage.Views.SetViewMode(CameraViewMode.Build, false);
        _stage.Test.Run(2);
    }

    private static NotificationHandlerFactory Buses => GlobalServices.Require<NotificationHandlerFactory>();

    /// <summary>
    /// The router goes before the stage, whose dispatcher and cameras it was given.
    /// </summary>
    public void Dispose()
    {
        _router.Dispose();
        _stage.Dispose();
        _log.Dispose();
    }

    /// <summary>
    /// Without a tool the prepared answer is never asked for and the camera moves. With the road
    /// tool, Consumed stops the event and NotConsumed lets it through to the camera.
    /// </summary>
    [Theory]
    [InlineData(BuildToolType.None, InputEventResult.Consumed, true)]
    [InlineData(BuildToolType.RoadNetwork, InputEventResult.Consumed, false)]
    [InlineData(BuildToolType.RoadNetwork, InputEventResult.NotConsumed, true)]
    public void The_camera_moves_unless_the_tool_consumes_the_touch(BuildToolType tool, InputEventResult answer, bool moves)
    {
        Take(tool);
        _roads.Answer = _ => answer;

        Drag();

        Assert.Equal(moves, _stage.Pivot.Position != Vector3.Zero);
        // Counts over taking the tool and the whole drag together: the change of tool costs one
        // reset and the touch adds none.
        Assert.Equal(tool == BuildToolType.None ? 0 : 1, _roads.Resets);
    }

    /// <summary>
    /// A tool that throws is treated like one that did not consume the event, so the drag still
    /// reaches the camera.
    /// </summary>
    [Fact]
    public void A_tool_exception_is_logged_and_the_camera_still_moves()
    {
        Take(BuildToolType.RoadNetwork);
        _roads.Answer = static _ => throw new InvalidOperationException("broken");

        Drag();

        Assert.NotEqual(Vector3.Zero, _stage.Pivot.Position);
        Assert.Contains(_log.Lines, static line => line.StartsWith("Error Exception on handling input event FingerDown", StringComparison.Ordinal));
    }

    /// <summary>
    /// A listener that also implements IConfirmationListener is not reset by a change of tool or by
    /// a touch, only once its placement is confirmed or cancelled.
    /// </summary>
    [Fact]
    public void A_tool_awaiting_confirmation_keeps_its_state()
    {
        var waiting = new Waiting();
        using var router = new MainInputRouter(GlobalServices.Require<IViewReferenceContainer>(), _stage.Dispatcher, [waiting, _stage.Cameras]);
        _tools.ActiveTool = BuildToolType.Brushes;
        // Leaves the second router alone to hear the notification and the drag.
        _router.Dispose();
        Buses.GetNotificationHandler(VantorServiceScope.Core)!.GetPublishAction<ActiveBuildToolChangedNotification>()();

        Drag();
        Assert.Equal(0, waiting.Resets);
        router.OnPlacementConfirmed();
        Buses.GetNotificationHandler(VantorServiceScope.Core)!.GetPublishAction<PlacementCancelledNotification>()();

        // Confirming by direct call and cancelling by notification bring one reset each, hence two
        // from the zero asserted above.
        Assert.Equal((1, 1, 2), (waiting.Confirmed, waiting.Cancelled, waiting.Resets));
    }

    /// <summary>
    /// The first drag finds no house and passes the structures by. The second finds one everywhere,
    /// so the structure listener gets the touch from its first event and stays the active route
    /// after the release.
    /// </summary>
    [Fact]
    public void Without_a_tool_a_touch_on_a_house_selects_it()
    {
        Drag();
        Assert.Empty(_structures.Received);

        ((Houses)DataReaders.Cache.Require<IStructuresDataReader>()).AreEverywhere = true;
        Drag();

        Assert.Equal(InputEventType.FingerDown, _structures.Received[0]);
        Assert.Same(_structures, _router.ActiveRoute);
    }

    /// <summary>
    /// The model is set first, because the notification carries no tool and its handlers can only
    /// read it from the model.
    /// </summary>
    private void Take(BuildToolType tool)
    {
        _tools.ActiveTool = tool;
        Buses.GetNotificationHandler(VantorServiceScope.Core)!.GetPublishAction<ActiveBuildToolChangedNotification>()();
    }

    /// <summary>
    /// Presses, moves 100 to the right and releases, with the host run between the steps so that
    /// down, move and up are seen one after the other.
    /// </summary>
    private void Drag()
    {
        var input = _stage.Test.Input;
        input.Pointer = new Vector2(800, 450);
        input.Hold(MouseButton.Left);
        _stage.Test.Run();
        input.Pointer += new Vector2(100, 0);
        _stage.Test.Run(3);
        input.Release(MouseButton.Left);
        _stage.Test.Run();
    }

    private class Tool(InputListenerType type) : IInputListener
    {
        public Func<InputEvent, InputEventResult> Answer { get; set; } = static _ => InputEventResult.Consumed;

        public List<InputEventType> Received { get; } = [];

        public int Resets { get; private set; }

        public InputTypes ListensTo => InputTypes.World;

        public InputListenerType InputListenerType => type;

        public void ResetListener() => Resets++;

        public InputEventResult HandleInputEvent(InputEvent inputEvent)
        {
            // Recorded before the answer, so an event whose answer throws is listed too.
            Received.Add(inputEvent.EventType);
            return Answer(inputEvent);
        }
    }

    private sealed class Waiting() : Tool(InputListenerType.Brush), IConfirmationListener
    {
        public int Confirmed { get; private set; }

        public int Cancelled { get; private set; }

        public void OnPlacementConfirmed() => Confirmed++;

        public void OnPlacementCancelled() => Cancelled++;
    }

    public class Houses : DispatchProxy
    {
        public bool AreEverywhere { get; set; }

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            // Answers any method as the raycast: the third argument is its result parameter, which
            // the proxy copies back to the caller, and the return value says whether a house was
            // hit.
            args![2] = default(StructureRaycastResult);
            return AreEverywhere;
        }
    }
}
