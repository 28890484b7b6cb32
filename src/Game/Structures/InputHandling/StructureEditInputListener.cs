using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>A tap highlights a placed structure; a long touch picks it up and moves it until the finger is lifted.</summary>
public sealed class StructureEditInputListener(IStructureService service, IStructuresDataReader reader, IViewReferenceContainer views)
    : BaseInputListener(views)
{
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

        service.TryPickupStructure(id);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!inputEvent.IsLongTapping) return InputEventResult.NotConsumed;
        if (TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground))
            service.MoveBeingPlacedStructure(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (!inputEvent.IsLongTapping) return InputEventResult.NotConsumed;
        service.TryPlaceBeingPlacedStructure();

        // Picking up selected the kind. Left selected, the next drag from the menu's background would place a copy.
        service.SetSelectedStructureResourceRef(ResourceRef<StructureResource>.Empty(), immediately: false);
        return InputEventResult.Consumed;
    }
}
