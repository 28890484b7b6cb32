/*
 * Answers inbox calls with tasks that are already completed, without a transport and without
 * storing anything. Each answer is built from the arguments alone, so a message that was just
 * marked or deleted comes back in its first state with the next List call.
 */
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Inventory.DTO;
using Vantor.Common.Challenge.InboxMessage;

namespace Korvex.Vantor.Meta.MessageInbox.Services;

/// <summary>The inbox API in offline mode: one message in each state, and claims that grant nothing.</summary>
public sealed class MockInboxMessageApiAsync : IInboxMessageApiAsync
{
    public Task<InboxMessageUpdate> Create(InboxMessageDto inboxMessageDto) => Task.FromResult(new InboxMessageUpdate());

    /// <summary>
    /// Both arguments are ignored, so a second call returns the same three messages again and not a
    /// further page.
    /// </summary>
    public Task<InboxMessageListResponse> List(string? paginationToken, int pageSize) => Task.FromResult(new InboxMessageListResponse
    {
        Messages = [Message("11", InboxMessageState.Read), Message("22", InboxMessageState.Claimed), Message("33", InboxMessageState.Created)],
    });

    public Task Delete(string messageId) => Task.CompletedTask;

    public Task<InboxMessageUpdate> MarkAsRead(string messageId) =>
        Task.FromResult(new InboxMessageUpdate { UpdatedInboxMessage = Message(messageId, InboxMessageState.Read) });

    /// <summary>
    /// The empty Updated and Deleted lists are what keep a claim from changing any item, whichever
    /// message id is passed.
    /// </summary>
    public Task<ClaimInboxMessageResponse> MarkAsClaimed(string messageId) => Task.FromResult(new ClaimInboxMessageResponse
    {
        UpdatedInboxMessage = Message(messageId, InboxMessageState.Claimed),
        InventoryUpdateDTO = new InventoryUpdateDTO { InventoryVersion = -1, Updated = [], Deleted = [] },
    });

    private static InboxMessageDto Message(string id, InboxMessageState state) =>
        new() { MessageId = id, State = state, Content = new ChallengeInboxMessageContent(), Rewards = [] };
}
