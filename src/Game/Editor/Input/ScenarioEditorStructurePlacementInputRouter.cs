/*
 * Chooses on each press between editing a structure, placing a new one and leaving the event to
 * the camera. The chosen listener then receives the moves and the release through PropagateEvent.
 * Escape during a move cancels the placement in the service, and a flag withholds the rest of that
 * drag from the listener.
 */
using Korvex.Engine.Input;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>A press on a structure edits it; a press on free ground places the selected kind. Escape cancels the drag.</summary>
public sealed class ScenarioEditorStructurePlacementInputRouter(IStructureService service, IStructuresDataReader reader, IViewReferenceContainer views)
    : InputRouter(new ScenarioEditorStructurePlacementInputListener(service, reader, views), new StructureEditInputListener(service, reader, views))
{
    /// <summary>
    /// Lives from the Escape press until the release that ends the same drag.
    /// </summary>
    private bool _structurePlacementWasCancelled;

    public override InputTypes ListensTo => InputTypes.Ui | InputTypes.World;

    public override InputListenerType InputListenerType => InputListenerType.StructurePlacementRouter;

    private static RouterDecision ToCamera => RouterDecision.HandledEvent(InputEventResult.NotConsumed);

    protected override RouterDecision OnFingerDown(InputEvent inputEvent)
    {
        var camera = views.RaycastCamera!;
        if (PlayerInput.WentDown(MouseButton.Right) || !TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, camera, out var ground))
            return ToCamera;
        // Tested before the selection, so a structure in the line from the camera to the ground
        // point is edited even while a kind is selected for placing.
        if (reader.TrySimpleRayCast(camera.Transform.Position, ground, out _)) return RouterDecision.NewRoute(InputListenerType.StructureEdit);

        return reader.IsStructureSelected ? RouterDecision.NewRoute(InputListenerType.ScenarioEditorStructureBuilding) : ToCamera;
    }

    protected override RouterDecision OnFingerMove(InputEvent inputEvent)
    {
        // The flag is checked first so that the service is told to cancel at most once per drag.
        if (!_structurePlacementWasCancelled && PlayerInput.WentDown(Key.Escape))
        {
            _structurePlacementWasCancelled = true;
            service.CancelCurrentStructurePlacement();
        }

        return _structurePlacementWasCancelled ? ToCamera : RouterDecision.PropagateEvent;
    }

    protected override RouterDecision OnFingerUp(InputEvent inputEvent)
    {
        if (!_structurePlacementWasCancelled) return RouterDecision.PropagateEvent;

        // Cleared for the next drag. The release itself is not passed on, so the listener does not
        // try to place the cancelled structure.
        _structurePlacementWasCancelled = false;
        return ToCamera;
    }
}
