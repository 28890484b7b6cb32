using Korvex.Vantor.Core.Inputs;

namespace Korvex.Vantor.Core.PlacementFeedback.Services;

/// <summary>Lets the build tools report their touch, so that markers can follow it.</summary>
public interface IPlacementService : IService
{
    /// <summary>Also hides the bulldozer's marker.</summary>
    void SetInputInactive();

    /// <summary>Activates the input if necessary.</summary>
    void SetActiveInputPosition(Vector3 screenPosition, Vector3 worldPosition);

    void SetTargetInputHandlerType(InputListenerType type);

    void SetTargetBulldozeInputHandlerType(InputListenerType type);

    /// <summary>Shows the bulldozer's marker at the world position.</summary>
    void SetBulldozeMarkerPosition(Vector3 screenPosition, Vector3 worldPosition);
}
