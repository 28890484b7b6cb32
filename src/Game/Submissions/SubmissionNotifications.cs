namespace Korvex.Vantor.Core.Submissions.Notifications;

/// <summary>The submission state has changed. Published on the core bus, without data.</summary>
public readonly record struct SubmissionStateChangedNotification : INotification;

/// <summary>The design was accepted. Published on the core bus; both values are experience points within the player's level.</summary>
public readonly record struct SubmissionCompletedNotification(int UserProgressionBeforeSubmission, int UserProgressionGained) : INotification;
