using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>The game's drawing listener: a finished stroke waits for the confirmation panel.</summary>
public sealed class Draw2StepInputListener(RoadToolDependencies dependencies) : RoadDrawInputListener(dependencies), IConfirmationListener
{
    protected override void OnPlacementEndTouch(Vector3 position)
    {
        PlacementService.SetInputInactive();
        ConfirmationPanel?.SetOkButtonEnabled(CurrentSegment.IsValid);
        ConfirmationPanel?.SetVisible(true);
        CurrentMode = EditMode.Confirmation;
    }
}
