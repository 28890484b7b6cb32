namespace Korvex.Vantor.Meta.Challenges.Notifications;

/// <summary>The schedule was fetched. Published on the Meta bus, without data.</summary>
public readonly record struct ViewableChallengesUpdatedNotification : INotification;

/// <summary>The player's submissions were fetched. Published on the Meta bus, without data.</summary>
public readonly record struct UserSubmissionsUpdatedNotification : INotification;

/// <summary>A design of the player received its rating. Published on the Meta bus, without data.</summary>
public readonly record struct SubmissionRatedNotification : INotification;
