namespace Korvex.Vantor.Global.RoutingData.Notifications;

/// <summary>The level-up flag was set or cleared. Published without data on the application bus.</summary>
public readonly record struct LevelUpFinishedStateUpdatedNotification : INotification;

/// <summary>The details popup has another challenge to show. Published without data on the application bus.</summary>
public readonly record struct ChallengePopupTargetChangedNotification : INotification;
