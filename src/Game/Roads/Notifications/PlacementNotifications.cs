namespace Korvex.Vantor.Core.Roads.Notifications;

/// <summary>The player cancelled the placement.</summary>
public readonly record struct PlacementCancelledNotification : INotification;

/// <summary>The player confirmed the placement.</summary>
public readonly record struct PlacementConfirmationNotification : INotification;

/// <summary>The player wants to retry the placement.</summary>
public readonly record struct RetryPlacementNotification : INotification;
