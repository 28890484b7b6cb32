using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage;

/// <summary>The claimed message, and what claiming it added to the inventory.</summary>
[ProtoContract]
public sealed class ClaimInboxMessageResponse : IInboxMessageUpdate, IInventoryUpdateResponse
{
    [ProtoMember(1)] public InboxMessageDto? UpdatedInboxMessage { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
