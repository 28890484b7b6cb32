using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Bulldozing.Data;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Bulldozing.InputHandling;

/// <summary>Bulldozes what is under the finger when it lifts.</summary>
public sealed class BulldozingSingleElementInputListener(IBulldozingService service, IViewReferenceContainer viewReferenceContainer)
    : BaseInputListener(viewReferenceContainer)
{
    /// <summary>In metres: above every roof.</summary>
    private const float DropHeight = 100;

    private readonly BulldozingDataReader _bulldozing = DataReaders.Cache.Require<BulldozingDataReader>();

    public override InputListenerType InputListenerType => InputListenerType.BulldozingSingleElement;

    public override InputTypes ListensTo => InputTypes.World;

    private bool TakesStructures =>
        Assets.GetFromCache<BulldozerConfig>(_bulldozing.ActiveBulldozer.AssetId!)?.Bulldoze.HasFlag(BulldozingTypes.Structures) == true;

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerMove(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        var pixel = inputEvent.ScreenPosition;
        if (TakesStructures && StructurePicking.TryFindPinAt(pixel, RaycastCamera, out var id))
            BulldozeFromAbove(DataReaders.Cache.Require<IStructuresDataReader>().GetStructure(id).Position);
        else if (TouchUtils.RayCastScreenToGroundPosition(pixel, RaycastCamera, out var ground))
            service.TryBulldoze(RaycastCamera.ScreenRay(pixel).Origin, ground);
        EventSystem.Current.SpendClick();
        return InputEventResult.Consumed;
    }

    private void BulldozeFromAbove(Vector3 position) => service.TryBulldoze(position + Vectors.Up * DropHeight, position);
}
