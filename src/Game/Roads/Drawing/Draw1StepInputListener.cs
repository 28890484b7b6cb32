namespace Korvex.Vantor.Core.Roads.InputHandling;

/// <summary>The scenario editor's drawing listener: a valid stroke is built at once; the main router's reset discards any other.</summary>
public sealed class Draw1StepInputListener(RoadToolDependencies dependencies) : RoadDrawInputListener(dependencies)
{
    protected override void OnPlacementEndTouch(Vector3 position)
    {
        PlacementService.SetInputInactive();
        if (CurrentSegment.IsValid) CommitPreviewPlacement();
    }
}
