/*
 * Holds the state of the current touch in a plain model, with one class for reading and one for
 * writing over the same instance. The writer keeps the rule that positions exist only while input
 * is active: activate first, then set positions, and deactivating clears them. The reader turns a
 * missing position into an exception instead of returning a default.
 */
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.PlacementFeedback.Data;

/// <summary>The position and input mode of the touch that is drawing or placing something.</summary>
public sealed class PlacementFeedbackData : ISimpleTransientModel
{
    public bool IsInputActive { get; set; }

    /// <summary>
    /// Null while input is inactive, and also between activation and the first reported position,
    /// so the reader can still throw just after activation.
    /// </summary>
    public Vector3? ActiveInputWorldPosition { get; set; }

    /// <summary>In pixels.</summary>
    public Vector3? ActiveInputScreenPosition { get; set; }

    /// <summary>The listener that the road router activates once the touch moves.</summary>
    public InputListenerType TargetInputListenerType { get; set; }

    public InputListenerType TargetBulldozeInputListenerType { get; set; }

    public void Initialize()
    {
    }
}

/// <summary>Reads <see cref="PlacementFeedbackData"/>. The position queries throw while no input is active.</summary>
public sealed class PlacementFeedbackDataReader(PlacementFeedbackData data) : IDataReader
{
    public bool IsInputActive() => data.IsInputActive;

    public Vector3 GetActiveInputWorldPosition() =>
        data.ActiveInputWorldPosition ?? throw new InvalidOperationException("Trying to get ActiveInputWorldPosition but input is not active");

    public Vector3 GetActiveInputScreenPosition() =>
        data.ActiveInputScreenPosition ?? throw new InvalidOperationException("Trying to get ActiveInputScreenPosition but input is not active");

    public InputListenerType GetTargetInputHandlerType() => data.TargetInputListenerType;

    public InputListenerType GetTargetBulldozeOInputHandlerType() => data.TargetBulldozeInputListenerType;
}

/// <summary>Writes <see cref="PlacementFeedbackData"/>. Held by the placement service.</summary>
public sealed class PlacementFeedbackDataWriter(PlacementFeedbackData data) : IDataWriter
{
    /// <summary>
    /// Activating only sets the flag, and repeating it keeps the present positions. Deactivating
    /// drops both, so a later touch can not start from old ones. The target listener types are kept
    /// either way.
    /// </summary>
    public void SetInputActive(bool isActive)
    {
        data.IsInputActive = isActive;
        if (isActive) return;

        data.ActiveInputScreenPosition = null;
        data.ActiveInputWorldPosition = null;
    }

    /// <summary>
    /// Throws unless SetInputActive(true) came first. Both positions are set together, so neither
    /// is present without the other.
    /// </summary>
    public void SetActiveInputPositions(Vector3 screenPosition, Vector3 worldPosition)
    {
        if (!data.IsInputActive) throw new InvalidOperationException("Trying to set active input positions but input is not active");

        data.ActiveInputScreenPosition = screenPosition;
        data.ActiveInputWorldPosition = worldPosition;
    }

    public void SetTargetInputHandlerType(InputListenerType type) => data.TargetInputListenerType = type;

    public void SetTargetBulldozeInputHandlerType(InputListenerType type) => data.TargetBulldozeInputListenerType = type;
}
