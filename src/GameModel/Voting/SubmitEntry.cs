using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Vantor.Common.Voting;

/// <summary>Not used by the game, which submits a design with a <c>ChallengeSubmissionRequest</c>.</summary>
[ProtoContract]
public sealed class SubmitEntryRequest
{
    [ProtoMember(1), Required] public byte[] Screenshot { get; set; } = null!;
    [ProtoMember(2)] public byte[]? ClientData { get; set; }
    [ProtoMember(3)] public List<ResourceQuantity>? UsedStructures { get; set; }
}

/// <summary>Not used by the game; the answer to a <see cref="SubmitEntryRequest"/>.</summary>
[ProtoContract]
public sealed class SubmitEntryResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public SubmissionEntryDTO? Submission { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
