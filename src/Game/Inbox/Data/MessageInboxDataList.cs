namespace Korvex.Vantor.Meta.MessageInbox.Data;

/// <summary>The outcome of the latest inbox fetch.</summary>
public enum InboxFetchState
{
    Loaded,
    Loading,
    Failed,
}

/// <summary>The inbox model. It is refilled from the backend on every visit to the main menu and never persisted.</summary>
public sealed class MessageInboxDataList
{
    /// <summary>In insertion order. The screen sorts them by time.</summary>
    public OrderedDictionary<MessageId, MessageInboxData> InboxMessages { get; } = [];

    /// <summary>Messages whose claim animation has not been shown yet.</summary>
    public List<MessageId> RewardsJustClaimedMessages { get; } = [];

    /// <summary>Messages that count as claimed although the backend has not answered yet.</summary>
    public HashSet<MessageId> UnconfirmedClaims { get; } = [];

    public InboxFetchState FetchState { get; set; }
}
