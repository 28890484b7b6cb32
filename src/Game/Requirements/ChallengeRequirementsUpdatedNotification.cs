namespace Korvex.Vantor.Core.ChallengeRequirements.Notifications;

/// <summary>The requirement progress changed; read it from the progress reader. Published on the Core bus.</summary>
public readonly record struct ChallengeRequirementsUpdatedNotification : INotification;
