using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.InputHandling;

/// <summary>Turns a touch into a stroke of the structure brush. The stroke's first direction sets the structures' rotation.</summary>
public sealed class StructureBrushInputListener(IStructureBrushService service, IViewReferenceContainer viewReferenceContainer)
    : BaseInputListener(viewReferenceContainer)
{
    /// <summary>Metres between two paint calls. Each places one piece at most, so a fast pointer would otherwise leave gaps.</summary>
    private const float PaintStep = 1f;

    private static readonly Quaternion _frontToPlayerRotation = Rotations.Euler(0, 90, 0);

    private readonly StructureBrushGlobalConfig _globalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructureBrushGlobalConfig>();

    private readonly OutsideAreaNotice _outsideNotice = new();

    /// <summary>Where the stroke began, until its direction is fixed; then where it last painted. Null if it began off the ground.</summary>
    private Vector3? _lastPosition;

    private Quaternion? _defaultStructureRotation;
    private bool _isPainting;

    public override InputListenerType InputListenerType => InputListenerType.StructureBrush;

    public override InputTypes ListensTo => InputTypes.World;

    /// <summary>Ends a stroke that is interrupted, for example by a tool change; its disc would stay otherwise.</summary>
    public override void ResetListener()
    {
        if (!_isPainting) return;
        _isPainting = false;
        service.EndPaint();
    }

    protected override InputEventResult OnFingerDown(InputEvent inputEvent)
    {
        var isOnGround = TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground);
        _lastPosition = isOnGround ? ground : null;
        _defaultStructureRotation = null;
        _isPainting = true;
        service.StartPaint(ground);
        _outsideNotice.BeginStroke();
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerMove(InputEvent inputEvent)
    {
        if (!TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground)) return InputEventResult.Consumed;
        _outsideNotice.Check(ground);
        if (_lastPosition is not { } last)
        {
            service.Paint(ground, null);
        }
        else if (_defaultStructureRotation is not null)
        {
            var steps = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(last, ground) / PaintStep));
            for (var i = 1; i <= steps; i++) service.Paint(Vector3.Lerp(last, ground, (float)i / steps), _defaultStructureRotation);
            _lastPosition = ground;
        }
        else if (Vector3.Distance(last, ground) > _globalConfig.DirectionCheckDistance)
        {
            _defaultStructureRotation = Rotations.Look((ground - last) with { Y = 0 }) * _frontToPlayerRotation;
        }

        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        ResetListener();
        return InputEventResult.Consumed;
    }
}
