using Korvex.Engine.Input;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>
/// A tap highlights a placed structure; a long touch picks it up and moves it until the finger is lifted. Over the build menu it goes
/// back to the inventory.
/// </summary>
public sealed class StructureEditInputListener(IStructureService service, IStructuresDataReader reader, IViewReferenceContainer views)
    : BaseInputListener(views)
{
    private readonly BuildMenuHitTest _buildMenu = new();
    private readonly GlobalCameraConfig _touchConfig = views.GlobalCameraConfig!;
    private Vector2 _pickupScreenPosition;
    private bool _hasMovedSincePickup;

    public override InputListenerType InputListenerType => InputListenerType.StructureEdit;

    public override InputTypes ListensTo => InputTypes.World;

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => InputEventResult.NotConsumed;

    protected override InputEventResult OnTap(InputEvent inputEvent)
    {
        if (reader.TryFindStructureAt(inputEvent.ScreenPosition, RaycastCamera, out var id)) service.SetCurrentHighlightedStructureId(id);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnLongTouch(InputEvent inputEvent)
    {
        if (inputEvent.IsFingerOnGui || !reader.TryFindStructureAt(inputEvent.ScreenPosition, RaycastCamera, out var id))
            return InputEventResult.NotConsumed;

        _pickupScreenPosition = inputEvent.ScreenPosition;
        _hasMovedSincePickup = false;
        service.TryPickupStructure(id);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!inputEvent.IsLongTapping) return InputEventResult.NotConsumed;
        if (PlayerInput.WentDown(Key.Escape)) service.CancelCurrentStructurePlacement();

        // The ground point behind a roof is far from the plot, so a slow click with a slight tremor would shift the structure.
        _hasMovedSincePickup |= !_touchConfig.IsTremor(inputEvent.ScreenPosition - _pickupScreenPosition);
        if (_hasMovedSincePickup && TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground))
            service.MoveBeingPlacedStructure(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (!inputEvent.IsLongTapping) return InputEventResult.NotConsumed;

        if (!_hasMovedSincePickup || !PlayerInput.HasFocus)
        {
            // Picking up has snapped the structure again: restore its exact original placement.
            service.CancelCurrentStructurePlacement();
        }
        else if (reader.IsMovingStructure && _buildMenu.Contains(inputEvent.ScreenPosition))
        {
            var returned = reader.MovingStructureId;
            service.CancelCurrentStructurePlacement();
            service.DestroyStructure(returned);
        }
        else
        {
            service.DropBeingPlacedStructure(reader, inputEvent.ScreenPosition, RaycastCamera);
        }

        // Picking up selected the kind. Left selected, the next drag from the menu's background would place a copy.
        service.SetSelectedStructureResourceRef(ResourceRef<StructureResource>.Empty(), immediately: false);
        return InputEventResult.Consumed;
    }
}
