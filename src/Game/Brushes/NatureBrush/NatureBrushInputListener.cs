using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.InputHandling;

/// <summary>Turns a touch into a stroke of the selected nature brush.</summary>
public sealed class NatureBrushInputListener(INatureBrushService service, IViewReferenceContainer viewReferenceContainer)
    : BaseInputListener(viewReferenceContainer)
{
    private readonly NatureBrushDataReader _dataReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly GlobalCameraConfig _touchConfig = viewReferenceContainer.GlobalCameraConfig!;
    private readonly OutsideAreaNotice _outsideNotice = new();
    private (Vector2 Screen, Vector3 Ground) _start;
    private bool _isPainting;

    public override InputListenerType InputListenerType => InputListenerType.NatureBrush;

    public override InputTypes ListensTo => InputTypes.World;

    /// <summary>Ends a stroke that is interrupted, for example by a tool change; its disc would stay otherwise.</summary>
    public override void ResetListener()
    {
        if (!_isPainting) return;
        _isPainting = false;
        service.EndPaint();
    }

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => Continue(inputEvent, canPaint: false);

    protected override InputEventResult OnFingerMove(InputEvent inputEvent) => Continue(inputEvent, canPaint: true);

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        ResetListener();
        return _dataReader.IsBrushSelected ? InputEventResult.Consumed : InputEventResult.NotConsumed;
    }

    /// <summary>The stroke begins where the touch first meets the ground.</summary>
    private InputEventResult Continue(InputEvent inputEvent, bool canPaint)
    {
        if (!_dataReader.IsBrushSelected) return InputEventResult.NotConsumed;
        if (!TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground)) return InputEventResult.Consumed;
        if (!_isPainting)
        {
            _start = (inputEvent.ScreenPosition, ground);
            service.BeginPaint(ground);
            _outsideNotice.BeginStroke();
        }

        _isPainting = true;
        _outsideNotice.Check(ground);

        // The editor's brush for single props would place a second one when the hand trembles during a click.
        var isClick = _dataReader.ActiveNatureBrush == BalancingConstants.DefaultBrushBalancingRef &&
                      _touchConfig.IsTremor(inputEvent.ScreenPosition - _start.Screen);
        if (canPaint) service.Paint(isClick ? _start.Ground : ground);
        return InputEventResult.Consumed;
    }
}
