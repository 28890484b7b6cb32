namespace Korvex.Vantor.Core.Roads.Notifications;

/// <summary>A drawn road was discarded, by its cancel button or by leaving the tool.</summary>
public readonly record struct PlacementCancelledNotification : INotification;

/// <summary>The player accepted a drawn road. Nothing publishes it: the road service reports the new road instead.</summary>
public readonly record struct PlacementConfirmationNotification : INotification;

/// <summary>The player pressed the retry button of a drawn road. Nothing subscribes to it.</summary>
public readonly record struct RetryPlacementNotification : INotification;
