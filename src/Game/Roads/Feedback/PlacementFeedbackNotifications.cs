namespace Korvex.Vantor.Core.PlacementFeedback.Notifications;

/// <summary>A placement touch began or ended.</summary>
public sealed class InputActiveChangedNotification : INotification;

/// <summary>The placement touch moved.</summary>
public sealed class ActiveInputPositionChangedNotification : INotification;

/// <summary>The road router chose the input mode of the current touch.</summary>
public sealed class SecondaryPlacementInputModeActiveNotification : INotification;

/// <summary>The road point that follows the pointer was added or moved.</summary>
public readonly record struct InputFeedbackPositionChanged(Vector3 WorldPosition) : INotification;
