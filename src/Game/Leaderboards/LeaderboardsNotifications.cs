namespace Korvex.Vantor.Meta.Leaderboards.Notifications;

/// <summary>All leaderboards have been fetched. Published on the Meta bus.</summary>
public readonly record struct LeaderboardsUpdatedNotification : INotification;

/// <summary>An update has ended with at least one failed request; the other leaderboards are filled. Published on the Meta bus.</summary>
public readonly record struct LeaderboardsUpdateFailedNotification : INotification;
