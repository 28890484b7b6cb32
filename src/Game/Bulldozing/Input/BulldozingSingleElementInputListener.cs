using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Bulldozing.InputHandling;

/// <summary>Bulldozes what is under the finger when it lifts.</summary>
public sealed class BulldozingSingleElementInputListener(IBulldozingService service, IViewReferenceContainer viewReferenceContainer)
    : BaseInputListener(viewReferenceContainer)
{
    public override InputListenerType InputListenerType => InputListenerType.BulldozingSingleElement;

    public override InputTypes ListensTo => InputTypes.World;

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerMove(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        if (TryBulldozeAt(inputEvent.ScreenPosition)) EventSystem.Current.SpendClick();
        return InputEventResult.Consumed;
    }

    private bool TryBulldozeAt(Vector2 pixel)
    {
        if (StructurePicking.TryFindPinAt(pixel, RaycastCamera, out var id) && service.TryBulldoze(id)) return true;
        return TouchUtils.RayCastScreenToGroundPosition(pixel, RaycastCamera, out var ground) &&
               service.TryBulldoze(RaycastCamera.ScreenRay(pixel).Origin, ground);
    }
}
