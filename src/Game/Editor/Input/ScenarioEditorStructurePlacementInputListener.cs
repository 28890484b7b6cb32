/*
 * Turns the three phases of a pointer drag into calls on the structure service: a press announces
 * a possible placement, a move starts it and carries the structure along, and the release tries to
 * place it. Without a selected kind the service is not called.
 */
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;

/// <summary>Carries the selected kind of structure under the pointer and places it on release. There is no drag threshold.</summary>
public sealed class ScenarioEditorStructurePlacementInputListener(IStructureService service, IStructuresDataReader reader, IViewReferenceContainer views)
    : BaseInputListener(views)
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorStructurePlacementInputListener>();

    public override InputListenerType InputListenerType => InputListenerType.ScenarioEditorStructureBuilding;

    public override InputTypes ListensTo => InputTypes.World;

    protected override InputEventResult OnFingerDown(InputEvent inputEvent)
    {
        if (reader.IsStructureSelected) service.BeginPotentialPlacement();
        return InputEventResult.NotConsumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!reader.IsStructureSelected) return InputEventResult.NotConsumed;

        // Runs for every move event, not just the first, so the service must accept repeated calls
        // within one drag.
        service.BeginStructurePlacement();
        DragStructureToWorldSpace(inputEvent.ScreenPosition);
        // Only a move with a selected kind is consumed. Presses and releases are reported as not
        // consumed even when the service was called.
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (reader.IsStructureSelected) service.TryPlaceBeingPlacedStructure();
        return InputEventResult.NotConsumed;
    }

    private void DragStructureToWorldSpace(Vector2 screenPixelPosition)
    {
        // If the ray misses the ground, no position is sent, but the move still counts as
        // consumed.
        if (TouchUtils.RayCastScreenToGroundPosition(screenPixelPosition, RaycastCamera, out var ground)) service.MoveBeingPlacedStructure(ground);
        else _logger.Warn("Raycast to the ground was not a success in the Structure placement input handler when trying to move a building");
    }
}
