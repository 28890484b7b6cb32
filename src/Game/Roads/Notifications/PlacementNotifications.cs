using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Core.Roads.Notifications;

/// <summary>The player dropped what was being placed.</summary>
public readonly record struct PlacementCancelledNotification : INotification;

/// <summary>The player accepted what was being placed.</summary>
public readonly record struct PlacementConfirmationNotification : INotification;

/// <summary>The player wants to place it anew.</summary>
public readonly record struct RetryPlacementNotification : INotification;
