using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Vantor.Common.Voting;

/// <summary>One comparison: the preferred author and the other.</summary>
[ProtoContract]
public sealed class VoteDTO
{
    [ProtoMember(1), Required] public string VoteFor { get; set; } = null!;
    [ProtoMember(2), Required] public string VoteAgainst { get; set; } = null!;
}

/// <summary>The comparisons of a voting session.</summary>
[ProtoContract]
public sealed class VoteRequest
{
    [ProtoMember(1), Required] public List<VoteDTO>? Votes { get; set; }
}

/// <summary>The designs to vote on.</summary>
[ProtoContract]
public sealed class VoteOptionsResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public List<SubmissionEntryDTO>? Entries { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}

/// <summary>The reward for voting.</summary>
[ProtoContract]
public sealed class VoteResponse : IInventoryUpdateResponse
{
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
