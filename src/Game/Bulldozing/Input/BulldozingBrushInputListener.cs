using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Bulldozing.InputHandling;

/// <summary>Sweeps the bulldozer's brush along the finger's path.</summary>
public sealed class BulldozingBrushInputListener(IBulldozingService service, IViewReferenceContainer viewReferenceContainer)
    : BaseInputListener(viewReferenceContainer)
{
    /// <summary>Metres between two sweeps; less than the brush's radius, so that a fast pointer skips nothing.</summary>
    private const float SweepStep = 3f;

    private bool _beganBrushing;
    private Vector3 _lastPosition;

    public override InputListenerType InputListenerType => InputListenerType.BulldozingBrush;

    public override InputTypes ListensTo => InputTypes.World;

    /// <summary>Ends a stroke that is interrupted, for example by a tool change; its disc would stay otherwise.</summary>
    public override void ResetListener()
    {
        if (!_beganBrushing) return;
        _beganBrushing = false;
        service.EndBulldozeAround();
    }

    protected override InputEventResult OnFingerDown(InputEvent inputEvent) => InputEventResult.Consumed;

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground)) return InputEventResult.Consumed;
        if (_beganBrushing) SweepTo(ground);
        else service.BeginBulldozeAround(ground);
        _lastPosition = ground;
        _beganBrushing = true;
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        ResetListener();
        return InputEventResult.Consumed;
    }

    private void SweepTo(Vector3 ground)
    {
        var steps = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(_lastPosition, ground) / SweepStep));
        for (var i = 1; i <= steps; i++) service.UpdateBulldozeAround(Vector3.Lerp(_lastPosition, ground, (float)i / steps));
    }
}
