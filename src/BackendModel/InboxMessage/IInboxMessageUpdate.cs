using Nimbral.Common.InboxMessage.Entities;

namespace Nimbral.Common.InboxMessage;

/// <summary>A response that carries one changed inbox message.</summary>
public interface IInboxMessageUpdate
{
    InboxMessageDto? UpdatedInboxMessage { get; set; }
}

/// <summary>A response that carries new inbox messages.</summary>
public interface IInboxMessageUpdateListResponse
{
    List<InboxMessageDto>? Messages { get; set; }
}
