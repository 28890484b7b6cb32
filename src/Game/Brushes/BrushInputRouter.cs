/*
 * Decides, when a finger goes down, which of two brush listeners receives the touch. The base
 * router is given both listeners, and this class only names the route by reading the state of the
 * two brushes. The nature brush is asked first, so it wins if both are active.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.InputHandling;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.StructureBrush.Data;
using Korvex.Vantor.Core.Brushing.StructureBrush.InputHandling;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Brushing.Shared.InputHandling;

/// <summary>Passes the touches of the brush tool to whichever brush is active.</summary>
public sealed class BrushInputRouter(
    INatureBrushService natureBrushService, IStructureBrushService structureBrushService, IViewReferenceContainer viewReferenceContainer)
    : InputRouter(
        new NatureBrushInputListener(natureBrushService, viewReferenceContainer),
        new StructureBrushInputListener(structureBrushService, viewReferenceContainer))
{
    /// <summary>
    /// Both readers are required at construction, so they must be in the cache before the router is
    /// created.
    /// </summary>
    private readonly NatureBrushDataReader _natureBrushDataReader = DataReaders.Cache.Require<NatureBrushDataReader>();
    private readonly StructureBrushDataReader _structureBrushDataReader = DataReaders.Cache.Require<StructureBrushDataReader>();

    public override InputTypes ListensTo => InputTypes.World;

    public override InputListenerType InputListenerType => InputListenerType.Brush;

    protected override RouterDecision OnFingerDown(InputEvent inputEvent)
    {
        // A tool change clears the nature brush's selection but not its flag, which must not shadow the structure brush.
        if (_natureBrushDataReader.IsNatureBrushActive() && _natureBrushDataReader.IsBrushSelected)
            return RouterDecision.NewRoute(InputListenerType.NatureBrush);
        // For the structure brush the active flag alone decides, with no check for a selection.
        // When neither brush qualifies, the event is reported as not consumed and no route is
        // opened.
        return _structureBrushDataReader.IsStructureBrushActive()
            ? RouterDecision.NewRoute(InputListenerType.StructureBrush)
            : RouterDecision.HandledEvent(InputEventResult.NotConsumed);
    }
}
