using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>Routes a touch that starts on the build menu to placing, and one that starts on a structure to editing.</summary>
public sealed class StructurePlacementInputRouter(
    IStructureService service, IStructuresDataReader reader, IViewReferenceContainer views, StructuresGlobalConfig config)
    : InputRouter(new StructurePlacementInputListener(service, views, config), new StructureEditInputListener(service, reader, views))
{
    private readonly BuildMenuHitTest _buildMenu = new();
    private readonly CameraDataReader _camera = DataReaders.Cache.Require<CameraDataReader>();

    public override InputTypes ListensTo => InputTypes.Ui | InputTypes.World;

    public override InputListenerType InputListenerType => InputListenerType.StructurePlacementRouter;

    protected override RouterDecision OnFingerDown(InputEvent inputEvent)
    {
        if (_buildMenu.Contains(inputEvent.ScreenPosition)) return RouterDecision.NewRoute(InputListenerType.StructureBuilding);

        // Rays start at the build camera; in the diorama view they would hit something other than what the player sees.
        var isBuilding = _camera.GetCameraViewMode() == CameraViewMode.Build;
        return isBuilding && reader.TryFindStructureAt(inputEvent.ScreenPosition, views.RaycastCamera!, out _)
            ? RouterDecision.NewRoute(InputListenerType.StructureEdit)
            : RouterDecision.HandledEvent(InputEventResult.NotConsumed);
    }
}
