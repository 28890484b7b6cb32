/*
 * Decides for each pointer event whether the road listeners get it or whether it is left to the
 * camera. A press with the right button sets a flag that keeps the following moves away from the
 * base router, and the release clears it. Other events go on to the base class, which is given two
 * listeners and asks StrokeListenerType which one to use.
 */
using Korvex.Engine.Input;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.InputHandling;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>The editor's road tool: free-hand, or straight while Shift is held. A valid stroke is built without confirmation.</summary>
public sealed class ScenarioEditorRoadInputRouter(RoadToolDependencies dependencies) : RoadInputRouter(
    dependencies, new Draw1StepInputListener(dependencies), new ScenarioEditorRoadDragStraight1StepInputListener(dependencies))
{
    private const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    private readonly RoadGraphDataReader _roads = dependencies.RoadGraphDataReader;
    private readonly RoadsGlobalConfig _config = dependencies.RoadsGlobalConfig;
    private bool _wasRightClick;

    protected override InputListenerType StrokeListenerType =>
        PlayerInput.IsHeld(Key.LeftShift) || PlayerInput.IsHeld(Key.RightShift) ? _config.SecondaryInputMode : _config.PrimaryInputMode;

    private static RouterDecision ToCamera => RouterDecision.HandledEvent(InputEventResult.NotConsumed);

    protected override RouterDecision OnFingerDown(InputEvent inputEvent)
    {
        _wasRightClick = PlayerInput.WentDown(MouseButton.Right);
        return _wasRightClick ? ToCamera : base.OnFingerDown(inputEvent);
    }

    protected override RouterDecision OnFingerMove(InputEvent inputEvent) => _wasRightClick ? ToCamera : base.OnFingerMove(inputEvent);

    protected override RouterDecision OnFingerUp(InputEvent inputEvent)
    {
        _wasRightClick = false;
        // A single invalid preview segment is enough to reset the active listener. This has to
        // come before the base class handles the release, which would otherwise still work with
        // the invalid stroke.
        if (_roads.GetAllSegmentsOfGraph(Preview).Any(stroke => !_roads.GetSegment(stroke, Preview).IsValid)) ActiveRoute?.ResetListener();
        return base.OnFingerUp(inputEvent);
    }
}
