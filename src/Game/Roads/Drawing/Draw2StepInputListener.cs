using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Data;

namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>The game's drawing listener: a finished stroke waits for the confirmation panel.</summary>
public sealed class Draw2StepInputListener(RoadToolDependencies dependencies) : RoadDrawInputListener(dependencies), IConfirmationListener
{
    /// <summary>True while the panel shows a road that cannot be built, so that the player can only cancel it.</summary>
    public bool IsStrokeRefused => CurrentMode == EditMode.Confirmation && !CurrentSegment.IsValid;

    /// <summary>Cancels the stroke as the panel's button does.</summary>
    public void DiscardStroke()
    {
        ConfirmationPanel?.SetVisible(false);
        CancelPlacement();
    }

    protected override void OnPlacementEndTouch(Vector3 position)
    {
        PlacementService.SetInputInactive();
        ConfirmationPanel?.SetOkButtonEnabled(CurrentSegment.IsValid);
        ConfirmationPanel?.SetVisible(true);
        CurrentMode = EditMode.Confirmation;
    }
}
