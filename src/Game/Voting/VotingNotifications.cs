namespace Korvex.Vantor.Meta.Voting.Notifications;

/// <summary>The session's state has changed. Like all voting notifications, it is published on the Meta bus.</summary>
public readonly record struct VotingStateChangedNotification : INotification;

/// <summary>The player has opened a session.</summary>
public readonly record struct VotingStartedNotification : INotification;

/// <summary>The backend is being asked for a challenge to vote on.</summary>
public readonly record struct VotingChallengeRequestedNotification : INotification;

/// <summary>The challenge to vote on is known.</summary>
public readonly record struct VotingChallengeReceivedNotification : INotification;

/// <summary>The pairs are built; their images are not loaded yet.</summary>
public readonly record struct VotingChoicesReceivedNotification : INotification;

/// <summary>The images and the authors' profiles of one pair are loaded. Published with data.</summary>
public readonly record struct VotingChoiceImagesLoadedNotification(int LoadedChoiceIndex) : INotification;

/// <summary>The session has moved to the next pair.</summary>
public readonly record struct VotingCurrentChoiceChangedNotification : INotification;

/// <summary>The session has moved past its last pair.</summary>
public readonly record struct VotingCompletedNotification : INotification;

/// <summary>The backend has accepted the votes of the current session.</summary>
public readonly record struct VotingSubmittedNotification : INotification;
