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

    /// <summary>In metres. A shorter movement is the tremor of a click.</summary>
    private const float ShortestStroke = 0.5f;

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
        if (_lastPosition is { } start && _defaultStructureRotation is null)
        {
            if (Vector3.Distance(start, ground) <= _globalConfig.DirectionCheckDistance) return InputEventResult.Consumed;
            SetDirection(ground - start);
        }

        PaintTo(ground);
        return InputEventResult.Consumed;
    }

    protected override InputEventResult OnFingerUp(InputEvent inputEvent)
    {
        var isTooShortForDirection = _isPainting && _defaultStructureRotation is null;
        if (isTooShortForDirection && _lastPosition is { } start
            && TouchUtils.RayCastScreenToGroundPosition(inputEvent.ScreenPosition, RaycastCamera, out var ground)
            && Vector3.Distance(start, ground) > ShortestStroke)
        {
            SetDirection(ground - start);
            PaintTo(ground);
        }

        ResetListener();
        return InputEventResult.Consumed;
    }

    private void SetDirection(Vector3 direction) => _defaultStructureRotation = Rotations.Look(direction with { Y = 0 }) * _frontToPlayerRotation;

    private void PaintTo(Vector3 ground)
    {
        if (_lastPosition is not { } last)
        {
            service.Paint(ground, null);
            return;
        }

        var steps = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(last, ground) / PaintStep));
        for (var i = 1; i <= steps; i++) service.Paint(Vector3.Lerp(last, ground, (float)i / steps), _defaultStructureRotation);
        _lastPosition = ground;
    }
}
