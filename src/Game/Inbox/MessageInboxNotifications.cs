using Korvex.Vantor.Meta.MessageInbox.Data;

namespace Korvex.Vantor.Meta.MessageInbox.Notifications;

/// <summary>A message was added to the inbox. Published without data.</summary>
public sealed class NewMessageCreatedNotification : INotification;

/// <summary>A message was marked as read. Published without data.</summary>
public readonly record struct ReadInboxMessageNotification : INotification;

/// <summary>A message was deleted. Published without data.</summary>
public readonly record struct InboxMessageDeletedNotification : INotification;

/// <summary>A new daily reward is in the inbox. Published on the Application bus, without data.</summary>
public readonly record struct DailyRewardReceivedNotification : INotification;

/// <summary>The backend accepted the claim of a message's rewards.</summary>
public readonly record struct RewardsClaimedMessageInboxNotification(MessageId MessageId) : INotification;

/// <summary>A claim failed and the message is unclaimed again.</summary>
public readonly record struct RewardsClaimFailedNotification(MessageId MessageId) : INotification;

/// <summary>A fetch of the inbox started or ended. Published without data.</summary>
public readonly record struct InboxFetchStateChangedNotification : INotification;

/// <summary>Reserved for changes of a challenge's top submissions; nothing publishes it.</summary>
public sealed class TopSubmissionsUpdatedNotification : INotification;
